using Engine;

namespace VTPublic.Vuzoz;

/// <summary>The player's friends on the account platform. It connects by itself; what is asked while it is not connected gets no answer.</summary>
public static class VuzozManager
{
    /// <param name="logPath">The native library's log file; empty for its usual one.</param>
    public static void Init(string logPath)
    {
        Net.LogPath = logPath;
        EngineLog.Log($"{Net.LogPath} {logPath}");
        EngineLog.Log("!!!!!!!!!!!!!!!!!!");
        NetVuzoz.Init();
    }

    /// <returns>The player's own id; 0 until the game server has told it.</returns>
    public static int GetYHID() => DataMgr.GetAccountID();

    public static void C2SRequestFriendIdList() => NetDataMgr.Send(NetDataMgr.C2S_GETFRIENDSLIST);

    public static void C2SRequestFriendDetail(List<int> lIdList) => NetDataMgr.Send(NetDataMgr.C2S_GETFRIENDSDETAIL, lIdList.Count, lIdList);

    public static void ConnectGetFriendIdList(EventMgr.GetFriendsListHandle cbFunc) => EventMgr.ConnectGetFriendsList(cbFunc);

    public static void ConnectGetFriendDetail(EventMgr.GetFriendsDetailHandle cbFunc) => EventMgr.ConnectGetFriendsDetail(cbFunc);
}
