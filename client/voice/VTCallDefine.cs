/*
 * Gathers the enums, limits, waiting times, service addresses and notices of the voice feature;
 * there is no logic here. The values are static fields filled when the class is first used, the
 * addresses and the token from BuildSettings, so a change by the game reaches whatever reads them
 * afterwards. OpResult gives the text for a result code, which VTCallNetHelper looks up for its
 * log.
 */
using Client;
using VTPublic.XQ.International;

namespace VTPublic.VTCall;

/// <summary>What the game's voice screens go by. The game may change it all. Times are seconds.</summary>
public static class VTCallDefine
{
    public enum ChatChannelType { CCT_NONE, CCT_PERSON, CCT_GROUP }

    public enum VolunmeType { VOLT_NONE, VOLT_RECORD, VOLT_PLAY, VOLT_LOOP }

    /// <summary>
    /// Starts at 1, so Org is 2 and Friend is 3, and an unset 0 is none of them.
    /// </summary>
    public enum RealCallChannelType { Team = 1, Org, Friend }

    /// <summary>
    /// Numbered by position from 0 to 10. C2GSLeaveChannel sends its reason as a plain number, so a
    /// name put in the middle would shift the meaning of those after it.
    /// </summary>
    public enum LeaveChannelReason
    {
        DefaultExitNum, PlayerExitBySelf, ReContect, NoPermission, ExitGame, AccountRemoteLogin, FriendRealTalkToGroupRealTalk,
        GroupRealTalkToFriendRealTalk, ChannelHasOnlyOnePlayer, ExitFor2G3GNet, APlayerCloseFriendRealTalk,
    }

    /// <summary>
    /// Two runs of numbers: 0 to 7 up to DEVICE_VOLUME_WRONG, then 50 to 56 from DEVICE_OTHER_ERR
    /// to DEVICE_PLUG_OUT. A name added at the end of the first run leaves the second as it is.
    /// </summary>
    public enum DEVICE_STATUS
    {
        DEVICE_OK, DEVICE_PLAY, DEVICE_CAPTURE, DEVICE_PLAY_AND_CAPTURE, DEVICE_NO_PLAYER, DEVICE_NO_MIC, DEVICE_UNPERMISSION, DEVICE_VOLUME_WRONG,
        DEVICE_OTHER_ERR = 50, DEVICE_CAPTURE_IN_USE, DEVICE_PLAY_IN_USE, DEVICE_CAPTURE_CPUUSAGE_EXCEEDED, DEVICE_PLAY_CPUUSAGE_EXCEEDED,
        DEVICE_PLUG_IN, DEVICE_PLUG_OUT,
    }

    public enum DEVICE_TYPE
    {
        DEVICE_UNKNOWN, DEVICE_HEADSET, DEVICE_BLUETOOTH_HFP, DEVICE_BLUETOOTH_A2DP, DEVICE_BUILTIN_RECEIVER, DEVICE_BUILTIN_SPEAKER, DEVICE_BUILTIN_MICROPHONE,
    }

    public static int VolumeLevelLimit = 1;
    public static int MinRecordLength = 1, MaxRecordLength = 15;
    public static float RecordPlayVolumeSpeed = 0.2f;
    public static float LongPressTime = 0.4f;
    public static float RecordPannelDurationTime = 1, RecordAutoPlaySpaceTime = 1;
    /// <summary>
    /// A count, while the waits around it are seconds.
    /// </summary>
    public static int ReTryDownTimes = 1;
    public static float UploadMaxWaitTime = 5, DownloadMaxWaitTime = 5;
    public static string UploadFailNotice = Misc.ScanToken("上传语音文件失败");
    public static string DownloadFailNotice = Misc.ScanToken("语音下载超时，请点击语音条重试");

    /// <summary>Host and port of the file service, outside the offices and inside.</summary>
    public static string WlanEnableAudioServerIP = BuildSettings.Text("addresses.voice.files.outer");
    public static string WlanDisEnableAudioServerIP = BuildSettings.Text("addresses.voice.files.inner");

    /// <summary>Of the live transcription, with {0} for the user and {1} for the token.</summary>
    public static string TransUrl = BuildSettings.Text("addresses.voice.live.outer");
    public static string TransUrlTest = BuildSettings.Text("addresses.voice.live.inner");
    public static string TransTestToken = BuildSettings.Text("keys.liveSpeech");

    /// <summary>Codes beyond a byte are the client's own.</summary>
    public static Dictionary<int, string> OpResult = new()
    {
        [-1] = "操作超时",
        [0] = "操作成功",
        [1] = "操作失败",
        [2] = "网络异常",
        [3] = "你还没有队伍或帮派",
        [4] = "频道已经创建",
        [5] = "频道不存在",
        [6] = "你不在频道里",
        [7] = "你已经在频道了",
        [75] = "加入的频道太多",
        [99] = "操作太频繁",
        [3001] = "客户端没有即时语音权限",
        [3002] = "启动即时语音失败（可能没有开启麦克风权限）",
    };
}
