using Engine;

namespace StandIns;

/// <summary>A message at the top of the screen, for a while. The game goes on below it; the next one takes its place.</summary>
public sealed class Banner : Component
{
    const float Seconds = 15;    // time to type a code that it shows

    static Banner? _shown;

    double _until;

    internal static bool IsShown => _shown != null;

    /// <summary>For any thread.</summary>
    /// <param name="opened">What a press does, on the main thread. Without it, presses go through to the game.</param>
    public static void Show(string sender, string text, Action? opened = null, bool sound = false) => App.Post(() =>
    {
        if (_shown != null) Destroy(_shown.Owner);

        SceneObject banner = PhoneScreen.Load("Banner");
        Button sheet = banner.Transform.Child<Button>("Sheet");
        sheet.Transform.Child<Label>("Sender").Text = sender;
        sheet.Transform.Child<Label>("Text").Text = text;
        if (opened != null) sheet.Transform.Child<Label>("When").Text = "点按打开";
        sheet.Target!.RaycastTarget = opened != null;
        sheet.Clicked.Add(() =>
        {
            Destroy(banner);
            opened?.Invoke();
        });
        if (sound) sheet.Owner.GetComponent<AudioSource>()!.Play();
        _shown = banner.AddComponent<Banner>();
        _shown._until = Clock.RealTime + Seconds;
    });

    protected override void OnFrame()
    {
        if (Clock.RealTime > _until) Destroy(Owner);
    }
}
