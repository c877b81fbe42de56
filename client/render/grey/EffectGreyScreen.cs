using Engine;
using Q7B3;
using VTPublic;

/// <summary>On a scene's camera: turns it grey if the game server last said so.</summary>
public class EffectGreyScreen : Component
{
    protected override void OnStarted()
    {
        if (GameSettingIni.Instance.GetInt("iGreyStatus") == 1) TurnGrey(Owner.GetComponent<Camera>());
    }

    /// <summary>A camera without a <see cref="GreyScreen"/> gets one, which greys only the interface.</summary>
    internal static void TurnGrey(Camera? camera)
    {
        (GreyScreenMgr.SceneCamera, GreyScreenMgr.IgreyStatus) = (camera, 1);
        GreyScreenMgr.Instance.SetGreyScreen();
    }
}
