/*
 * Forwards the library's messenger calls to the static VuzozManager and holds no state. Only
 * friend details need work on the way back: the manager's record and the library's share a name
 * but are different types, so each record is copied before the callback sees it.
 */
using VTPublic.Vuzoz;
using Returned = VTHFPublic.Vuzoz.YHFriendReturn;

namespace VTHFPublic;

/// <summary>The client's messenger, for library code that reaches it through the module.</summary>
public static class VuzozHFInvoke
{
    public static void Init(string logPath) => VuzozManager.Init(logPath);
    public static int GetYHID() => VuzozManager.GetYHID();
    public static void C2SRequestFriendIdList() => VuzozManager.C2SRequestFriendIdList();
    public static void C2SRequestFriendDetail(List<int> ids) => VuzozManager.C2SRequestFriendDetail(ids);
    public static void ConnectGetFriendIdList(Action<int, int[]> call) => VuzozManager.ConnectGetFriendIdList((count, ids) => call(count, ids));

    public static void ConnectGetFriendDetail(Action<Dictionary<int, Returned>> call) => VuzozManager.ConnectGetFriendDetail(details =>
    {
        // Keyed by the id inside each record, not by the incoming key; if two share an id, the
        // later one stays.
        var friends = new Dictionary<int, Returned>();
        foreach (YHFriendReturn friend in details.Values) friends[friend.iYHID] = Copy(friend);
        call(friends);
    });

    /// <summary>
    /// Copied by hand, field by field: one added to both types keeps its default until it is listed
    /// here too.
    /// </summary>
    static Returned Copy(YHFriendReturn friend) => new()
    {
        iYHID = friend.iYHID,
        iIcon = friend.iIcon,
        sIconUrl = friend.sIconUrl,
        sNick = friend.sNick,
        sRemark = friend.sRemark,
        iState = friend.iState,
        iCustomstate = friend.iCustomstate,
        sGameName = friend.sGameName,
    };
}
