/*
 * Records a clip from Begin to Finish, which either hands it to VoiceMessages.Send or deletes it.
 * Touch drives this by press and release, a gamepad by clicks, and OnFrame ends a recording that
 * reaches the longest length. Recording and playing exclude each other: Begin stops the clip that
 * plays, and VoiceMessage asks IsIdle before it starts one.
 */
using Engine;
using Q7B3.UI;
using VTPublic.Permission;
using VTPublic.VTCall;
using static VTPublic.VTCall.VTCallDefine;

namespace Q7B3;

/// <summary>Records a voice message while it is held; with a gamepad, from one press to the next. With the chat, recording and playing end.</summary>
public class TalkButton : GameView
{
    static TalkButton? _open;

    /// <summary>
    /// _touched marks that a finger made the last press, so that the click which follows it is
    /// ignored.
    /// </summary>
    bool _records, _touched;
    float _seconds;

    /// <summary>The chat is open, and nothing is being recorded.</summary>
    internal static bool IsIdle => _open != null && !_open._records;

    protected override void OnCreated()
    {
        Parts.AddEvent(Owner, UIEventType.Press, OnPress, 0);
        Parts.AddEvent(Owner, UIEventType.Release, _ => Finish(send: true), 0);
        Owner.GetComponent<B3Button>()!.Clicked.Add(OnClick);
        VoiceMessages.Start();
    }

    protected override void OnEnabled()
    {
        _open = this;
        VTCallManager.transByAICallback = ShowWords;
    }

    protected override void OnDisabled()
    {
        if (_open != this) return;     // the next chat has opened while this one faded

        // Cleared first, so that IsIdle is false and no clip can start while the rest is shut
        // down.
        _open = null;
        VTCallManager.transByAICallback = null;
        Finish(send: false);
        VoiceMessage.StopPlaying();
    }

    /// <summary>
    /// Coming back from a pause runs this too, but finds nothing left to end.
    /// </summary>
    protected override void OnPause(bool paused) => Finish(send: false);

    void OnPress(UiEvent? finger)
    {
        _touched = finger != null;
        if (_touched) Begin();
    }

    void OnClick()
    {
        // The finger's press and release have done the work; taken as a command, its click would
        // start a second recording.
        if (_touched) _touched = false;
        else if (_records) Finish(send: true);
        else Begin();
    }

    void Begin()
    {
        if (_records || !VTCallInitHelper.bRecordOn) return;

        IPermissionType microphone = new MicrophonePermission();
        if (!Permission.Instance.CheckPermission(microphone))
        {
            Permission.Instance.RequestPermission(microphone, null);    // he must let go to answer
            return;
        }

        VoiceMessage.StopPlaying();
        (_records, _seconds) = (true, 0);
        Parts.GetTS("Recording")!.Owner.Active = true;
        ShowWords("");
        // Read for each recording, so a changed setting holds from the next one on.
        VTCallManager.TransTriggerOfAI = VoiceMessages.ShowsLiveText;
        VoiceMessages.Clips.StartRecordCall(0, TransTestToken);
    }

    void ShowWords(string words) => Parts.Get<Label>("Words")!.Text = words == "" ? GameText.Of("Voice_Speak") : words;

    protected override void OnFrame()
    {
        // The end of a clip is noticed by asking here; StopPlaying then gives its bubble the play
        // icon back.
        if (VoiceMessage.Playing != null && VoiceEngineApiWrap.IsAudioPlaying() == 0) VoiceMessage.StopPlaying();
        if (!_records) return;

        _seconds += Clock.RealDelta;
        float level = VoiceMessages.Clips.GetRecordCallVolume(VolunmeType.VOLT_RECORD);
        // Silence leaves the bar at 0.3, a level of 0.1 makes 0.7, and from 0.225 it stays at 1.2.
        Parts.GetTS("Level")!.LocalScale = new Vector3(1, Math.Min(0.3f + 4 * level, 1.2f), 1);
        if (_seconds >= MaxRecordLength) Finish(send: true);
    }

    void Finish(bool send)
    {
        // Lets release, pause and closing all call this in any order: the first ends the
        // recording, the others do nothing.
        if (!_records) return;

        _records = false;
        Parts.GetTS("Recording")!.Owner.Active = false;
        string file = VoiceMessages.Clips.StopRecordCall();
        // The clip's own length decides, not the time counted in frames.
        int seconds = VoiceMessages.Clips.GetRecordCallLength(file);
        if (send && seconds >= MinRecordLength)
        {
            VoiceMessages.Send(file, seconds);
            return;
        }

        if (file != "") VoiceMessages.Clips.DeleteRecordCall(file, null);
        // No file after a long enough hold points to the microphone; otherwise the hold was too
        // short. A recording that was broken off goes without a message.
        if (send) VTCallHelper.Instance.ShowTips(GameText.Of(file == "" && _seconds >= MinRecordLength ? "Voice_NoMicrophone" : "Voice_TooShort"));
    }
}
