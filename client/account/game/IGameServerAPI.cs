namespace VTPublic.YhSdk;

/// <summary>Carries account requests to the game server. Each takes its scope as JSON, and an id that comes back in the reply.</summary>
public interface IGameServerAPI
{
    /// <summary>The first runs when a request leaves, the second when it has ended, before its caller learns how.</summary>
    void Init(Action? onRequestAction, Action? onResponseAction);

    void RequestMailInfo(string scope, int requestId);
    void ConvertYunheToMobile(string scope, int requestId);
    void BindYunheToCurMobile(string scope, int requestId);
    void CheckAccountBindState(string scope, int requestId);
    void RecheckYunhePassword(string scope, int requestId);
    void SignUpAndBindMailToCurMobile(string scope, int requestId);
    void QueryRoleInfo(string scope, int requestId);
    void SignUpAndBindMailWithPhoneToCurMobile(string scope, int requestId);
    void RequestChannelAccount(string scope, int requestId);

    /// <summary>The callback gets whether the server has answered, and the version of the terms of service.</summary>
    void RequestClauseVersion(Action<bool, int> callback);
}

public abstract class GameServerFactory
{
    /// <summary>The transport that the next implementation will use.</summary>
    public static IGameServerAPI? GameServer { get; set; }

    public abstract IGameServerAPI CreateGameServer();
}
