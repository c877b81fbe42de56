/*
 * Draws the state of Call and hands button presses back to it. A press changes Call, which raises
 * Changed, and that redraws whichever views are enabled. CallBar puts a CallPanel on its "Call"
 * child and switches that child with the call; CallInMatch does the same with a lone microphone
 * button. Changed is static, so each view must unsubscribe when disabled, or it would be called,
 * and kept alive, after its screen is gone.
 */
using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>The call's time, who speaks, and its three buttons. Its owner shows it only during a call.</summary>
public class CallPanel : GameView
{
    /// <summary>
    /// What the clock last showed, so that OnFrame redraws once a second and not at every frame.
    /// </summary>
    int _shownSeconds;

    protected override void OnCreated()
    {
        OnClick("Microphone", Call.SwitchMicrophone);
        OnClick("Volume", Call.TurnVolume);
        OnClick("HangUp", Call.HangUp);
    }

    protected override void OnEnabled()
    {
        Call.Changed += Refresh;
        // Changes raised while this was disabled went unheard.
        Refresh();
    }

    protected override void OnDisabled() => Call.Changed -= Refresh;

    internal static string MicrophoneIcon => Call.IsMuted ? "Icon/MicrophoneOff" : "Icon/Microphone";

    /// <summary>
    /// Cut to whole seconds; the -1 of ringing differs from 0, so the answer shows at once.
    /// </summary>
    static int Seconds => Call.Since < 0 ? -1 : (int)(Clock.RealTime - Call.Since);

    protected override void OnFrame()
    {
        if (Seconds != _shownSeconds) Refresh();
    }

    void Refresh()
    {
        _shownSeconds = Seconds;
        // 125 seconds give 02:05.
        Parts.Get<B3Text>("Time")!.SetKey(_shownSeconds < 0 ? "Call_Ringing" : "Call_Time", new Dictionary<string, string> { ["{0}"] = $"{_shownSeconds / 60:00}:{_shownSeconds % 60:00}" });
        Parts.GetTS("Speaks")!.Owner.Active = Call.OtherSpeaks && !Call.PartnerIsMuted;
        Parts.GetTS("Silent")!.Owner.Active = Call.PartnerIsMuted;
        Transform.Child<B3Image>("Microphone/Icon").SetPath(MicrophoneIcon);

        B3Image volume = Transform.Child<B3Image>("Volume/Icon");
        volume.SetPath(Call.Volume == 0 ? "Icon/SoundOff" : "Icon/Sound");
        // The volume serves as opacity, 0.5 being half transparent; at 0 the icon would vanish, so
        // it is drawn in full.
        volume.Color = volume.Color with { a = Call.Volume == 0 ? 1 : Call.Volume };
    }
}

/// <summary>Each screen on which a call goes on has one, so that no microphone is open unseen.</summary>
public abstract class CallSign : GameComponent
{
    protected override void OnEnabled()
    {
        Call.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Call.Changed -= Refresh;

    protected abstract void Refresh();
}

public class CallBar : CallSign
{
    protected override void OnCreated() => Transform.Find("Call")!.Owner.AddComponent<CallPanel>();

    protected override void Refresh()
    {
        // Switches the child and not this object, which must stay enabled to hear the next call
        // begin.
        Transform.Find("Call")!.Owner.Active = Call.IsOn;
        Transform.Child<Label>("Call/Name").Text = Call.Title;
    }
}

/// <summary>The court leaves room only for the microphone's button.</summary>
public class CallInMatch : CallSign
{
    protected override void OnCreated() => Transform.Child<B3Button>("Microphone").Clicked.Add(Call.SwitchMicrophone);

    protected override void Refresh()
    {
        Transform.Find("Microphone")!.Owner.Active = Call.IsOn;
        if (Call.IsOn) Transform.Child<B3Image>("Microphone/Icon").SetPath(CallPanel.MicrophoneIcon);
    }
}
