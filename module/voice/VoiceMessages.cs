using System.Collections;
using Client;
using Engine;
using VTPublic.ConfirmPanel;
using VTPublic.VTCall;
using VTPublic.XQ.International;
using static VTPublic.VTCall.VTCallDefine;

namespace Q7B3;

/// <summary>Spoken lines of the chat. The voice engine starts when the chat is first opened.</summary>
public class VoiceMessages : Feature
{
    internal const ChatChannelType Audience = ChatChannelType.CCT_GROUP;

    const string LiveTextOff = "VoiceWithoutLiveText";

    static readonly Dictionary<string, VoiceMessage> _known = [];
    static bool _started;

    internal static VTCallManager Clips => VTCallManager.Instance;

    public override void Init()
    {
        Chat.Kinds.Add(SpokenLine.Kind);
        Settings.Add(SettingsPage.General, new SwitchSetting("Voice_LiveText", () => ShowsLiveText, on => Preferences.Set(LiveTextOff, on ? 0 : 1)));
        GameConsole.Add("语音", "#clips", "删除全部语音文件", _ =>
        {
            VTCallManager.DeleteAllRecordCall(null);
            return "已删除";
        });

        VTCallManager.InitCBForUser = _ => FetchAll();
        VTCallHelper.Instance.RegisterMuteGameSound(muted => AudioOutput.SourcesMuted = muted);
        VTCallHelper.Instance.RegisterShowTips(text => Toast.Show(text));
    }

    public override void OnLeft() => _known.Clear();

    internal static bool ShowsLiveText => Preferences.GetInt(LiveTextOff) == 0;

    internal static void Start()
    {
        Clips.SetUid(Player.Role.Id);
        if (!_started) Clips.Init();
        _started = true;
    }

    /// <summary>The first to ask for one has it fetched and transcribed. What a sender puts behind its path makes no other clip of it.</summary>
    internal static VoiceMessage At(string address)
    {
        address = Spell(address);
        string clip = address.Split('?', '#')[0];
        if (_known.TryGetValue(clip, out VoiceMessage? known)) return known;

        VoiceMessage message = _known[clip] = new VoiceMessage(address);
        if (VTCallInitHelper.bRecordOn) message.Fetch();
        return message;
    }

    /// <summary>An address can be written in thousands of ways, and this is one for all.</summary>
    internal static string Spell(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? place) ? place.AbsoluteUri : address;

    static void FetchAll()
    {
        foreach (VoiceMessage message in new List<VoiceMessage>(_known.Values)) message.Fetch();
    }

    /// <summary>It belongs to the role that has spoken it. If another one plays when the clip is up, it is dropped.</summary>
    internal static void Send(string file, int seconds)
    {
        int speaker = Player.Role.Id;
        Clips.UploadRecordCall(file, Audience, (sent, address) =>
        {
            if (!Player.Plays || Player.Role.Id != speaker) return;

            if (sent) Say($"{seconds} {address}");
            else OfferAgain(UploadFailNotice, () => Send(file, seconds));
        });
    }

    static void Say(string line)
    {
        if (!Chat.Send(SpokenLine.Kind, line)) OfferAgain(OpResult[2], () => Say(line));
    }

    static void OfferAgain(string message, Action again) => Questions.Ask(new ConfirmPanelData { message = message, okName = "重试", okAction = again });
}

/// <summary>A clip of the chat, and what is known of it so far.</summary>
class VoiceMessage(string address)
{
    /// <summary>Seconds for a text. None comes of one that is blocked.</summary>
    const float LongestWait = 15;

    string? _file;
    bool _isComing, _isWanted;

    internal static VoiceMessage? Playing { get; private set; }

    /// <summary>Empty until it is known.</summary>
    internal string Transcript { get; private set; } = "";

    /// <summary>The transcript, or why it is not there.</summary>
    internal string Text { get; private set; } = "";

    internal event Action? Changed;

    internal void Fetch()
    {
        if (_isComing) return;

        // The sender names the address. Another host would learn where each reader is, and could put its clip in the place of somebody else's.
        if (!address.StartsWith(VoiceMessages.Spell(BuildSettings.Text("addresses.voice.clips").TrimEnd('/') + "/"), StringComparison.Ordinal))
        {
            Show(GameText.Of("Voice_Foreign"));
            return;
        }

        _isComing = true;
        if (VTCallManager.Url2FileMap.TryGetValue(address, out string? file)) OnFile(true, file);
        else VoiceMessages.Clips.DownloadRecordCall(address, VoiceMessages.Audience, OnFile);
    }

    void OnFile(bool fetched, string file)
    {
        (_isComing, _file) = (false, fetched ? file : null);
        Show(fetched ? "" : Translated(DownloadFailNotice));
        if (fetched)
        {
            VoiceMessages.Clips.InsertToTranslateQueue(file, OnText, VoiceMessages.Audience);
            VoiceMessages.Clips.StartTask(WaitForText());
        }
        if (fetched && _isWanted) Play();
        _isWanted = false;
    }

    static string Translated(string notice) => TranslatorManager.Instance.GetTranslation(notice, true);

    void OnText(int code, string text) => Show(code == 0 ? Transcript = text : GameText.Of("Voice_NoText"));

    IEnumerator WaitForText()
    {
        yield return new WaitSeconds(LongestWait);
        if (Text == "") Show(GameText.Of("Voice_NoText"));
    }

    void Show(string text)
    {
        Text = text;
        Changed?.Invoke();
    }

    /// <summary>Plays it, or stops it, or tries again to get it.</summary>
    internal void Tap()
    {
        if (Playing == this) StopPlaying();
        else if (VTCallManager.Url2FileMap.TryGetValue(address, out _file)) Play();     // old clips go from the device
        else if (VTCallInitHelper.bRecordOn)
        {
            _isWanted = true;
            Fetch();
        }
    }

    void Play()
    {
        StopPlaying();
        if (!TalkButton.IsIdle) return;

        Playing = this;
        VoiceMessages.Clips.PlayRecordCall(_file!);
        Changed?.Invoke();
    }

    internal static void StopPlaying()
    {
        if (Playing is not { } played) return;

        Playing = null;
        VoiceMessages.Clips.StopPlayRecordCall(played._file!);
        played.Changed?.Invoke();
    }
}
