using Engine;
using Q7B3.Res;

/// <summary>Goes on from the login scene to the game's main one.</summary>
public class LoginSceneCtrl : Component
{
    protected override void OnStarted() => ResManager.Instance.sceneLoader.LoadScene("Main");
}
