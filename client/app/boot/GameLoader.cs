using Engine;

/// <summary>Goes on from the boot scene to the launch screen.</summary>
public class GameLoader : Component
{
    protected override void OnStarted() => Scene.Load("GameStart");
}
