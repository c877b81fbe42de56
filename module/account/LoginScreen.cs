using Q7B3.UI;

namespace Q7B3;

/// <summary>The title picture, over which the account SDK shows its dialogs.</summary>
public class LoginScreen : GameScreen
{
    public static LoginScreen Open() => Current is LoginScreen open ? open : Show<LoginScreen>("UI/Prefabs/Login/GUI_Login");

    protected override void OnCreated()
    {
        OnClick("BtnResume", GameLogin.Resume);
        OnClick("BtnRetry", GameLogin.Start);
    }

    /// <param name="resume">Going on with the account that was used last.</param>
    /// <param name="retry">Another try to reach the server.</param>
    internal void Offer(bool resume, bool retry)
    {
        Parts.Get<B3Button>("BtnResume")!.Owner.Active = resume;
        Parts.Get<B3Button>("BtnRetry")!.Owner.Active = retry;
    }
}
