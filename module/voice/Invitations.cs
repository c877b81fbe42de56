using Engine;
using Q7B3.UI;
using VTPublic.Audio;

namespace Q7B3;

/// <summary>
/// Who calls. The latest shows beside what the player is doing, and leaves him all that he could press before; so he may also let it ring.
/// </summary>
static class Invitations
{
    const double SecondsOfPeace = 60;
    const int TimesToGiveUp = 3;

    sealed class Invitation(int type, int channel, string caller)
    {
        internal int Type => type;
        internal int Channel => channel;
        internal string Caller => caller;
    }

    static readonly List<Invitation> _open = [];

    /// <summary>Until when a caller is not heard: he was declined, or rings and gives up again and again.</summary>
    static readonly Dictionary<string, double> _declined = [];

    /// <summary>How often within that time, and since when.</summary>
    static readonly Dictionary<string, (int Times, double Since)> _givenUp = [];

    static SceneObject? _bar;

    internal static void Add(int type, int channel, string caller)
    {
        if (_declined.TryGetValue(caller, out double until) && Clock.RealTime < until)
        {
            Call.Decline(type, channel);
            return;
        }
        _open.RemoveAll(earlier => earlier.Caller == caller);
        _open.Add(new Invitation(type, channel, caller));
        SoundBankManager.Instance.PostUIEvent("Notification");
        ShowLatest();
    }

    /// <summary>The caller has given up.</summary>
    /// <returns>False if he was not calling.</returns>
    internal static bool Withdraw(int channel)
    {
        if (_open.Find(invitation => invitation.Channel == channel) is not { } ended) return false;

        (int times, double since) = _givenUp.GetValueOrDefault(ended.Caller);
        if (Clock.RealTime - since > SecondsOfPeace) (times, since) = (0, Clock.RealTime);
        _givenUp[ended.Caller] = (++times, since);
        if (times % TimesToGiveUp == 0) Decline(ended.Caller);
        Remove(ended);
        return true;
    }

    static void Remove(Invitation invitation)
    {
        _open.Remove(invitation);
        ShowLatest();
    }

    static void Decline(string caller) => _declined[caller] = Clock.RealTime + SecondsOfPeace;

    internal static void Clear()
    {
        _open.Clear();
        _declined.Clear();
        _givenUp.Clear();
        ShowLatest();
    }

    static void ShowLatest()
    {
        EngineObject.Destroy(_bar);
        _bar = null;
        if (_open.Count == 0) return;

        Invitation latest = _open[^1];
        _bar = GameView.Copy("UI/Prefabs/Voice/CallInvitation", null);
        _bar.KeepOverLoads = true;
        Transform plate = _bar.Transform.Find("Plate")!;
        plate.Child<Label>("Text/Label").Text = GameText.Of("Call_Invited", ("{0}", latest.Caller));
        plate.Child<B3Button>("Answer").Clicked.Add(() => Answer(latest, accepts: true));
        plate.Child<B3Button>("Decline").Clicked.Add(() => Answer(latest, accepts: false));
        Glass.Over(plate);
    }

    static void Answer(Invitation invitation, bool accepts)
    {
        Remove(invitation);
        if (accepts) Call.Accept(invitation.Type, invitation.Channel, invitation.Caller);
        else
        {
            Decline(invitation.Caller);
            Call.Decline(invitation.Type, invitation.Channel);
        }
    }
}
