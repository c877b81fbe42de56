/*
 * Paints one friend into a copied row and keeps it in step with the current call. Show stores the
 * friend and fills in the row; ShowCall then swaps the online state for the call panel, and runs
 * again on Call.Changed while the row is enabled.
 */
using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>One friend of the list. A row may come to show another one.</summary>
public class FriendRow : GameComponent
{
    static readonly Color Ink = new(0.07f, 0.2f, 0.17f), Faint = new(0.29f, 0.4f, 0.37f), Green = new(0.05f, 0.48f, 0.4f);

    public Friend Friend { get; private set; } = null!;

    protected override void OnCreated()
    {
        Transform.Find("Call")!.Owner.AddComponent<CallPanel>();
        // Friend is read at the press, so this one handler serves whomever the row shows by then.
        Transform.Child<B3Button>("Ring").Clicked.Add(() => Call.Ring(Friend.Role, Friend.Name));
    }

    /// <summary>
    /// ShowCall reads Friend, so Show has to come before the first change of a call.
    /// </summary>
    protected override void OnEnabled() => Call.Changed += ShowCall;

    protected override void OnDisabled() => Call.Changed -= ShowCall;

    public void Show(Friend friend)
    {
        Friend = friend;
        Owner.Name = friend.Name;

        B3Image avatar = Transform.Child<B3Image>("Avatar");
        avatar.SetPath(Role.AvatarOf(friend.Role));
        avatar.Color = new Color(1, 1, 1, friend.IsOnline ? 1 : 0.5f);

        Label name = Transform.Child<Label>("Name");
        name.Text = friend.Name;
        name.Color = friend.IsOnline ? Ink : Faint;

        B3Text state = Transform.Child<B3Text>("State");
        state.SetKey(friend.IsOnline ? "Friends_Online" : "Friends_Offline");
        state.Color = friend.IsOnline ? Green : Faint;
        ShowCall();
    }

    void ShowCall()
    {
        // The test against 0 keeps a friend whose Role is 0 from matching when Partner is 0.
        bool talks = Call.Partner != 0 && Call.Partner == Friend.Role;
        Transform.Find("Call")!.Owner.Active = talks;
        Transform.Find("State")!.Owner.Active = !talks;

        B3Button ring = Transform.Child<B3Button>("Ring");
        ring.Owner.Active = !talks;
        ring.Interactable = Friend.IsOnline && !Call.IsOn;
    }
}
