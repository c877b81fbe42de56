/*
 * Carries the events of a voice channel to the game as plain calls with typed arguments.
 * VTRealTalkMgr reads the plugin's messages, queues them, and at the fixed step calls the object
 * in its static RealCallback. The base class does nothing with an event, so a subclass overrides
 * just those it needs. VTRealTalkListener is such a subclass, and passes the events on to
 * delegates. Handlers run one after another within the fixed step, so a slow one holds up the
 * events queued behind it.
 */
namespace VTPublic.VTCall;

/// <summary>Gets the events of channels, at the fixed step.</summary>
public class VTRealTalkCallback
{
    public virtual void AuthResult(int channelId, int result) { }
    public virtual void HeartBeatStatus(int channelId, int status, int uid) { }
    public virtual void DeviceResult(int channelId, int status, int type, string name) { }
    public virtual void CallStatistic(int channelId, int time, int sendPackCnt, int recvPackCnt, string statBuf, string extraStatBuf) { }
    public virtual void NetworkTrafic(int channelId, int bitrate, string netInfo) { }
    public virtual void OppositeNetMonitor(int channelId, int type, int uid, float value) { }
    /// <summary>
    /// num comes from the message's JSON, while the two arrays are fetched from the plugin
    /// separately. Nothing compares them, so a handler should keep its index within the arrays' own
    /// lengths too.
    /// </summary>
    public virtual void SpeakingLevelStatus(int channelId, int[] uid, float[] level, int num) { }
    public virtual void RecordCall(int chanenlId, byte[] data, int len, int sampleRate) { }
    public virtual void AudioPacketRxStatus(int channelId, int status) { }
    public virtual void UserData(int channelId, int uid, byte[] data, int len) { }
    public virtual void RequestStatus(int type, int rid, int errCode, string str) { }
    public virtual void VoiceInfo(string data) { }
}

/// <summary>For the module, which can't derive from the callback.</summary>
public class VTRealTalkListener : VTRealTalkCallback
{
    /// <summary>
    /// While a delegate is null its event is dropped silently, since the overrides call through
    /// ?.Invoke. Several handlers can be joined with +=.
    /// </summary>
    public Action<int, int>? onAuthResult;
    public Action<int, int, int>? onHeartBeatStatus;
    public Action<int, int, int, string>? onDeviceResult;
    /// <summary>
    /// The statistics are split over this delegate and the next, which has no channel id.
    /// </summary>
    public Action<int, int, int>? onCallStatistic1;
    public Action<int, string, string>? onCallStatistic2;
    public Action<int, int, string>? onNetworkTrafic;
    public Action<int, int, int, float>? onOppositeNetMonitor;
    public Action<int, int[], float[], int>? onSpeakingLevelStatus;
    public Action<int, byte[], int, int>? onRecordCall;
    public Action<int, int>? onAudioPacketRxStatus;
    public Action<int, int, byte[], int>? onUserData;
    public Action<int, int, int, string>? onRequestStatus;
    public Action<string>? onVoiceInfo;

    public override void AuthResult(int channelId, int result) => onAuthResult?.Invoke(channelId, result);
    public override void HeartBeatStatus(int channelId, int status, int uid) => onHeartBeatStatus?.Invoke(channelId, status, uid);
    public override void DeviceResult(int channelId, int status, int type, string name) => onDeviceResult?.Invoke(channelId, status, type, name);
    public override void NetworkTrafic(int channelId, int bitrate, string netInfo) => onNetworkTrafic?.Invoke(channelId, bitrate, netInfo);
    public override void OppositeNetMonitor(int channelId, int type, int uid, float value) => onOppositeNetMonitor?.Invoke(channelId, type, uid, value);
    public override void SpeakingLevelStatus(int channelId, int[] uid, float[] level, int num) => onSpeakingLevelStatus?.Invoke(channelId, uid, level, num);
    public override void RecordCall(int chanenlId, byte[] data, int len, int sampleRate) => onRecordCall?.Invoke(chanenlId, data, len, sampleRate);
    public override void AudioPacketRxStatus(int channelId, int status) => onAudioPacketRxStatus?.Invoke(channelId, status);
    public override void UserData(int channelId, int uid, byte[] data, int len) => onUserData?.Invoke(channelId, uid, data, len);
    public override void RequestStatus(int type, int rid, int errCode, string str) => onRequestStatus?.Invoke(type, rid, errCode, str);
    public override void VoiceInfo(string data) => onVoiceInfo?.Invoke(data);

    public override void CallStatistic(int channelId, int time, int sendPackCnt, int recvPackCnt, string statBuf, string extraStatBuf)
    {
        // One event becomes two calls, in this order. With (7, 60, 500, 480, a, b) the first gets
        // 7, 60, 500 and the second 480, a, b. A handler of the second that needs the channel must
        // keep the 7 from the first.
        onCallStatistic1?.Invoke(channelId, time, sendPackCnt);
        onCallStatistic2?.Invoke(recvPackCnt, statBuf, extraStatBuf);
    }
}
