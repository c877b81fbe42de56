using VTPublic.Vuzoz;

namespace Q7B3;

/// <param name="Id">On the account platform.</param>
/// <param name="Role">In this game.</param>
public sealed record Friend(int Id, int Role, string Name, bool IsOnline);

/// <summary>The player's friends, as their server has told them last. It tells nothing by itself.</summary>
public class Friends : Feature
{
    const int MostInOneAnswer = 100;

    static readonly List<Friend> _coming = [];
    static int _answersToCome;

    /// <summary>Those who are online come first. Null until the server has answered.</summary>
    public static List<Friend>? All { get; private set; }

    public static event Action? Changed;

    public override void Init()
    {
        Hall.Add(new Door("BtnFriends", "Icon/Friends", FriendsDialog.Open));
        VuzozManager.ConnectGetFriendIdList(OnIds);
        VuzozManager.ConnectGetFriendDetail(OnDetails);
    }

    public override void TearDown()
    {
        EventMgr.cbGetFriendsList -= OnIds;
        EventMgr.cbGetFriendsDetail -= OnDetails;
    }

    public override void OnLeft()
    {
        All = null;
        _answersToCome = 0;
    }

    public static void Ask() => VuzozManager.C2SRequestFriendIdList();

    static void OnIds(int count, int[] ids)
    {
        if (!Player.Plays) return;

        _coming.Clear();
        _answersToCome = (count + MostInOneAnswer - 1) / MostInOneAnswer;
        var all = new List<int>(ids);
        for (int first = 0; first < count; first += MostInOneAnswer) VuzozManager.C2SRequestFriendDetail(all.GetRange(first, Math.Min(MostInOneAnswer, count - first)));
        if (count == 0) Publish();
    }

    static void OnDetails(Dictionary<int, YHFriendReturn> details)
    {
        if (_answersToCome == 0) return;

        foreach (YHFriendReturn friend in details.Values)
        {
            string name = string.IsNullOrEmpty(friend.sRemark) ? friend.sNick ?? "" : friend.sRemark;
            _coming.Add(new Friend(friend.iYHID, friend.iCustomstate, InRow(name), friend.iState != 0));
        }
        if (--_answersToCome == 0) Publish();
    }

    /// <summary>He has chosen it himself, on a platform with rules of its own.</summary>
    static string InRow(string name)
    {
        const int Longest = 20;     // characters, which end before the row's buttons

        name = name.ReplaceLineEndings(" ");
        return name.Length > Longest ? string.Concat(name.EnumerateRunes().Take(Longest - 1)) + "…" : name;
    }

    static void Publish()
    {
        All = _coming.FindAll(friend => friend.IsOnline);
        All.AddRange(_coming.FindAll(friend => !friend.IsOnline));
        Changed?.Invoke();
    }
}
