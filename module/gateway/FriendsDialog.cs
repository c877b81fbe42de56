/*
 * Shows Friends.All as rows and keeps it fresh by polling. Friends.Ask only sends the question;
 * the answer comes back through Friends.Changed, which runs Refresh.
 */
using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>The list of friends. It asks again while it is open, to see who comes and goes.</summary>
public class FriendsDialog : GameDialog
{
    const float SecondsToAskAgain = 5, SecondsWithoutAnswer = 1;

    readonly List<FriendRow> _rows = [];
    float _sinceAsked;

    public static void Open() => Show<FriendsDialog>("UI/Prefabs/Friends/GUI_Friends");

    protected override void OnEnabled()
    {
        Friends.Changed += Refresh;
        Friends.Ask();
        // Draws the list already known, without waiting for the answer.
        Refresh();
    }

    protected override void OnDisabled() => Friends.Changed -= Refresh;

    protected override void OnFrame()
    {
        _sinceAsked += Clock.Delta;
        // The wait is 1 second while no list has come, and 5 once there is one, even an empty one.
        if (_sinceAsked < (Friends.All == null ? SecondsWithoutAnswer : SecondsToAskAgain)) return;

        _sinceAsked = 0;
        Friends.Ask();
    }

    void Refresh()
    {
        List<Friend> friends = Friends.All ?? [];
        B3Text state = Parts.Get<B3Text>("Empty")!;
        state.Owner.Active = friends.Count == 0;
        state.SetKey(Friends.All == null ? "Friends_Connecting" : "Friends_None");

        Transform template = Parts.GetTS("Row")!;
        while (_rows.Count < friends.Count) _rows.Add(EngineObject.Copy(template.Owner, template.Parent).AddComponent<FriendRow>());
        // Surplus rows are hidden and kept for later: after a drop from 8 friends to 5, three stay
        // inactive. Show runs before a row is activated, so it appears with its new friend.
        for (int i = 0; i < _rows.Count; i++)
        {
            if (i < friends.Count) _rows[i].Show(friends[i]);
            _rows[i].Owner.Active = i < friends.Count;
        }
    }
}
