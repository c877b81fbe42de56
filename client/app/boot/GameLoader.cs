using Engine;
using VTPublic.LBS;

/// <summary>Goes on from the boot scene to the launch screen.</summary>
public class GameLoader : Component
{
    protected override void OnStarted()
    {
        LBSHelper.AfterSceneLoad();
        Scene.Load("GameStart");
    }
}
