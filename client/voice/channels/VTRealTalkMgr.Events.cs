/*
 * Turns the plugin's JSON messages into typed calls on RealCallback. A CB method gives Queue one
 * function that reads the values and one that delivers them: reading happens at once, on the
 * thread that brought the message, while delivery waits in _events until OnFixedStep runs it.
 * Messages with arrays go through QueueWithArrays, which gets the arrays from the plugin before it
 * queues. VoiceInfoCB skips the reading and queues its text directly.
 */
using Engine;

namespace VTPublic.VTCall;

// The plugin's messages, on any thread. The game gets them at the next fixed step.
public partial class VTRealTalkMgr
{
    /// <summary>
    /// Looked up when an event is delivered, not when it arrives. A callback set in between still
    /// gets the events that are waiting; if it is null by then, they are dropped.
    /// </summary>
    public static VTRealTalkCallback? RealCallback;

    readonly EventQueue _events = new();

    protected override void OnFixedStep() => _events.Run();

    /// <summary>A message that can't be read is dropped.</summary>
    bool Queue<T>(string json, Func<LooseJson, T> read, Action<VTRealTalkCallback, T> deliver)
    {
        // read has to turn everything into plain values here, since TryRead disposes the JSON
        // document before it returns. A missing or unreadable number, say no channelId, gives
        // false and nothing is queued; a missing text just becomes empty.
        if (!LooseJson.TryRead(json, read, out T values)) return false;

        _events.Add(() =>
        {
            if (RealCallback != null) deliver(RealCallback, values);
        });
        // True means queued, not delivered.
        return true;
    }

    /// <summary>
    /// Queued whether or not a channel is active, unlike the messages with arrays.
    /// </summary>
    public void AuthResultCB(string param) => Queue(param,
        json => (Channel: json.Int("channelId"), Result: json.Int("result")),
        (game, e) => game.AuthResult(e.Channel, e.Result));

    public void HeartBeatStatusCB(string param) => Queue(param,
        json => (Channel: json.Int("channelId"), Status: json.Int("status"), Player: json.Int("uid")),
        (game, e) => game.HeartBeatStatus(e.Channel, e.Status, e.Player));

    public void DeviceResultCB(string param) => Queue(param,
        json => (Channel: json.Int("channelId"), Status: json.Int("status"), Type: json.Int("type"), Name: json.Text("name")),
        (game, e) => game.DeviceResult(e.Channel, e.Status, e.Type, e.Name));

    public void CallStatisticCB(string param) => Queue(param,
        json => (Channel: json.Int("channelId"), Time: json.Int("time"), Sent: json.Int("sendPackCnt"), Received: json.Int("recvPackCnt"),
            Figures: json.Text("statBuf"), More: json.Text("extraStatBufg")),
        (game, e) => game.CallStatistic(e.Channel, e.Time, e.Sent, e.Received, e.Figures, e.More));

    public void NetworkTraficCB(string param) => Queue(param,
        json => (Channel: json.Int("channelId"), Rate: json.Int("bitrate"), Info: json.Text("netInfo")),
        (game, e) => game.NetworkTrafic(e.Channel, e.Rate, e.Info));

    public void OppositeNetMonitorCB(string param) => Queue(param,
        json => (Channel: json.Int("channelId"), Type: json.Int("type"), Player: json.Int("uid"), Value: json.Float("value")),
        (game, e) => game.OppositeNetMonitor(e.Channel, e.Type, e.Player, e.Value));

    public void AudioPacketRxStatusCB(string param) => Queue(param,
        json => (Channel: json.Int("channelId"), Status: json.Int("status")),
        (game, e) => game.AudioPacketRxStatus(e.Channel, e.Status));

    public void RequestStatusCB(string param) => Queue(param,
        json => (Type: json.Int("type"), Request: json.Int("rid"), Error: json.Int("errCode"), Text: json.Text("str")),
        (game, e) => game.RequestStatus(e.Type, e.Request, e.Error, e.Text));

    /// <summary>
    /// The text isn't parsed, so it can't be dropped as unreadable; the game gets it as it came.
    /// </summary>
    public void VoiceInfoCB(string param) => _events.Add(() => RealCallback?.VoiceInfo(param));

    /// <summary>
    /// Players and levels come by two separate calls to the plugin; the JSON gives only the channel
    /// and the count.
    /// </summary>
    public void SpeakingLevelStatusCB(string param) => QueueWithArrays(param,
        () => (Players: VoiceEngineApiWrap.GetArrFromAnd<int>("getSpeakingLevelStatusUid"), Levels: VoiceEngineApiWrap.GetArrFromAnd<float>("getSpeakingLevelStatusLevel")),
        json => (Channel: json.Int("channelId"), Count: json.Int("num")),
        (game, e, arrays) => game.SpeakingLevelStatus(e.Channel, arrays.Players, arrays.Levels, e.Count));

    public void RecordCallCB(string param) => QueueWithArrays(param,
        () => VoiceEngineApiWrap.GetArrFromAnd<byte>("getRecordDataByte"),
        json => (Channel: json.Int("channelId"), Length: json.Int("len"), Rate: json.Int("sampleRate")),
        (game, e, data) => game.RecordCall(e.Channel, data, e.Length, e.Rate));

    public void UserDataCB(string param) => QueueWithArrays(param,
        () => VoiceEngineApiWrap.GetArrFromAnd<byte>("getUserDataByte"),
        json => (Channel: json.Int("channelId"), Player: json.Int("uid"), Length: json.Int("len")),
        (game, e, data) => game.UserData(e.Channel, e.Player, data, e.Length));

    // The plugin's own arrays take the place of these.
    public void SpeakingLevelStatusCB2(string param, int[]? uid, float[]? level) => SpeakingLevelStatusCB(param);
    /// <summary>
    /// The array given here is passed over: RecordCallCB fetches it from the plugin.
    /// </summary>
    public void RecordCallCB2(string param, byte[]? data) => RecordCallCB(param);
    public void UserDataCB2(string param, byte[]? data) => UserDataCB(param);

    /// <summary>The arrays are fetched also for a message that is dropped: else the next one would get them.</summary>
    void QueueWithArrays<TArrays, T>(string json, Func<TArrays> fetch, Func<LooseJson, T> read, Action<VTRealTalkCallback, T, TArrays> deliver)
    {
        bool failed;
        try
        {
            TArrays arrays = fetch();
            // Outside a channel the && stops before Queue, so the message goes no further and
            // doesn't count as a failure. Within one, failed is true if the JSON can't be read.
            // The lambda holds the fetched arrays until the fixed step.
            failed = IsOnRealTalk && !Queue(json, read, (game, values) => deliver(game, values, arrays));
        }
        catch (JavaException)
        {
            // A fetch that throws leaves nothing to queue, and is logged just while a channel is
            // active.
            failed = IsOnRealTalk;
        }
        if (failed) m_logger.Info("CB ERROR");
    }
}
