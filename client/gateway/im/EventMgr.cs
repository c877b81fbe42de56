namespace VTPublic.Vuzoz;

public class EventMgr
{
    /// <summary>Gets the friends by their ids.</summary>
    public delegate void GetFriendsDetailHandle(Dictionary<int, YHFriendReturn> dFriendsInfo);
}
