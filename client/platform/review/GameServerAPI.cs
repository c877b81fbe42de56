namespace VTPublic.AppstoreReview.GameServer;

/// <summary>The way to ask a game server whether a version is under review. Its answer goes to <see cref="AppstoreReviewAction.OnCheckResult"/>.</summary>
public abstract class GameServerAPI
{
    public abstract void InitProtocol();

    public abstract void C2GSAppVersion(string sVersion);
}

public abstract class GameServerFactory
{
    public static GameServerAPI? GameServer { get; set; }

    public abstract GameServerAPI CreateGameServer();
}
