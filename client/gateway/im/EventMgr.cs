/*
 * Passes the friends' answers that NetDataMgr has unpacked to whoever has subscribed: the Connect
 * methods add a handler, and the Emit methods call the handlers in the order in which they were
 * added. Nothing is kept, so a handler added after an answer does not get it.
 */
namespace VTPublic.Vuzoz;

/// <summary>The answers of the friends' server.</summary>
public static class EventMgr
{
    public delegate void GetFriendsListHandle(int iLength, int[] lIdList);

    /// <summary>Gets the friends by their ids.</summary>
    public delegate void GetFriendsDetailHandle(Dictionary<int, YHFriendReturn> dFriendsInfo);

    public static event GetFriendsListHandle? cbGetFriendsList;
    public static event GetFriendsDetailHandle? cbGetFriendsDetail;

    public static void ConnectGetFriendsList(GetFriendsListHandle cbFunc) => cbGetFriendsList += cbFunc;
    public static void ConnectGetFriendsDetail(GetFriendsDetailHandle cbFunc) => cbGetFriendsDetail += cbFunc;

    public static void EmitGetFriendsList(int iLength, int[] lIdList) => cbGetFriendsList?.Invoke(iLength, lIdList);
    public static void EmitGetFriendsDetail(Dictionary<int, YHFriendReturn> dFriendsInfo) => cbGetFriendsDetail?.Invoke(dFriendsInfo);
}
