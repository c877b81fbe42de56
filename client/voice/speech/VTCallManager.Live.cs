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

    // A message belongs to the stream that ran when it came. The next one may have begun before it is read.
    volatile int _stream;

    public void StartTransByAI(string uid, string token)
    {
        VoiceEngineApiWrap.StartTranscribe(string.Format(CultureInfo.InvariantCulture, IsInnerNet ? VTCallDefine.TransUrlTest : VTCallDefine.TransUrl, uid, token));
        _stream++;    // the plugin has ended the former one
    }

    public void StopTransByAI() => VoiceEngineApiWrap.StopTranscribe();

    /// <summary>From the plugin, on any thread.</summary>
    public void GetVoiceExInfo(string sJsondata)
    {
        int stream = _stream;
        _events.Add(() => OnLiveText(sJsondata, stream));
    }

    protected override void OnFixedStep() => _events.Run();

    void OnLiveText(string message, int stream)
    {
        const int Transcription = 204, LastStep = 3;

        static VoiceExInfoJsondata Read(LooseJson json) => new() { api = json.Int("api", 0), step = json.Int("step", 0), rstttext = json.Text("rstttext") };

        if (TransTriggerOfAI && stream == _stream && LooseJson.TryRead(message, Read, out var info) && info.api == Transcription)
        {
            Tell(() => transByAICallback?.Invoke(info.rstttext));
            if (info.step == LastStep) StopTransByAI();
        }
        VoiceExInfoCB?.Invoke(message);
    }
}
