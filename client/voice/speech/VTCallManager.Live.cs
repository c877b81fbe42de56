using System.Globalization;

namespace VTPublic.VTCall;

// Text while the player still speaks.
public partial class VTCallManager
{
    public class VoiceExInfoJsondata
    {
        public int api, step;
        public string rstttext = "";
    }

    /// <summary>Each recording is transcribed while it is made.</summary>
    public static bool TransTriggerOfAI { get; set; }

    /// <summary>Gets the text so far.</summary>
    public static Action<string>? transByAICallback;

    /// <summary>Gets each message of the plugin as it came, whatever the switch.</summary>
    public static Action<string>? VoiceExInfoCB;

    readonly EventQueue _events = new();

    // The last step of a stream may still be on its way here when the next recording begins. It must not end the new stream.
    bool _streams, _formerStreamWasOpen;

    public void StartTransByAI(string uid, string token)
    {
        (_formerStreamWasOpen, _streams) = (_streams, true);
        VoiceEngineApiWrap.StartTranscribe(string.Format(CultureInfo.InvariantCulture, IsInnerNet ? VTCallDefine.TransUrlTest : VTCallDefine.TransUrl, uid, token));
    }

    public void StopTransByAI()
    {
        _streams = false;
        VoiceEngineApiWrap.StopTranscribe();
    }

    /// <summary>From the plugin, on any thread.</summary>
    public void GetVoiceExInfo(string sJsondata) => _events.Add(() => OnLiveText(sJsondata));

    protected override void OnFixedStep() => _events.Run();

    void OnLiveText(string message)
    {
        const int Transcription = 204, LastStep = 3;

        static VoiceExInfoJsondata Read(LooseJson json) => new() { api = json.Int("api", 0), step = json.Int("step", 0), rstttext = json.Text("rstttext") };
        bool EndsFormerStream(VoiceExInfoJsondata info) => info.step == LastStep && _formerStreamWasOpen && VoiceEngineApiWrap.IsAudioRecording() != 0;

        if (TransTriggerOfAI && LooseJson.TryRead(message, Read, out var info) && info.api == Transcription && !EndsFormerStream(info))
        {
            Tell(() => transByAICallback?.Invoke(info.rstttext));
            if (info.step == LastStep) StopTransByAI();
        }
        VoiceExInfoCB?.Invoke(message);
    }
}
