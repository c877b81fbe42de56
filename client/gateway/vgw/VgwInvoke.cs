/*
 * Passes gateway calls on to a class in the module, which is found by its name. Each method packs
 * its arguments into an array in their declared order and does no checking or parsing itself. Tell
 * is used where nothing comes back, Ask where the caller needs a result. The last three methods
 * take the native library's answers, the others take requests and settings.
 */
using VTPublic;
using VTPublic.VGW;

namespace VTHFPublic.VGW;

/// <summary>The module's side of the gateway.</summary>
public static class VgwInvoke
{
    /// <summary>
    /// The class is given as text, so the compiler will not notice if it is renamed or moved; this
    /// string must follow.
    /// </summary>
    static readonly ModuleClass HotFixClass = new("VTHFPublic.VGW.VgwHFInvoke");

    public static void SetLogPath(string path, int level) => HotFixClass.Tell([path, level]);
    public static void SetAutoUpdateIniEnable(bool bFlag) => HotFixClass.Tell([bFlag]);
    public static void SetAccessTokenCB(Action<VgwInfo> callback, int bsid) => HotFixClass.Tell([callback, bsid]);
    public static void SetASAccessTokenCB(Action<VgwAllServerTokenInfo> callback) => HotFixClass.Tell([callback]);
    /// <summary>
    /// The callback must accept null, which stands for a measurement that found no line.
    /// </summary>
    public static void SetAccessDelayCB(Action<VgwDelayInfo?> callback) => HotFixClass.Tell([callback]);
    public static void SetASAccessDelayCB(Action<VgwDelayInfo?> callback) => HotFixClass.Tell([callback]);
    public static void DelAccessTokenCB(int bsid) => HotFixClass.Tell([bsid]);
    public static int AccessToken(VgwParam param) => HotFixClass.Ask<int>([param]);
    /// <summary>
    /// Differs from the overload above only in the type of the single argument, a JSON text in
    /// place of a record.
    /// </summary>
    public static int AccessToken(string jsonParam) => HotFixClass.Ask<int>([jsonParam]);
    public static int AccessDelay(VgwDelayParam param, int times) => HotFixClass.Ask<int>([param, times]);
    public static int ASAccessDelay(VgwASDelayParam param, int times) => HotFixClass.Ask<int>([param, times]);
    public static int AccessResponse(VgwResponseParam param) => HotFixClass.Ask<int>([param]);
    /// <summary>
    /// May be null, unlike the result of VGWProxy.GetParam, which is an empty list on failure.
    /// </summary>
    public static List<VgwGetParamResult>? GetParam(int type, VgwGetParam input) => HotFixClass.Ask<List<VgwGetParamResult>?>([type, input]);
    public static int StopEcho(VgwStopEchoParam param) => HotFixClass.Ask<int>([param]);
    public static void SetVgwInfoPath(string path) => HotFixClass.Tell([path]);
    public static void SendVgwResult(int errCode, string token, List<object> serverInfo, int playerId) => HotFixClass.Tell([errCode, token, serverInfo, playerId]);
    public static int GameTerminate() => HotFixClass.Ask<int>([]);
    public static void SetVgwIniFilePath(string path) => HotFixClass.Tell([path]);
    public static void UpdateVgwIniFile() => HotFixClass.Tell([]);
    public static string? GetVGWSDKVersion() => HotFixClass.Ask<string?>([]);
    /// <summary>
    /// udpPort comes before tcpPort. Both are int, so swapping them would compile unnoticed.
    /// </summary>
    public static int GetVGWDelay(int type, string ip, int udpPort, int tcpPort, VgwGetDelayParam info) => HotFixClass.Ask<int>([type, ip, udpPort, tcpPort, info]);
    public static void SetSwitchDataChannelCallback(Action<VgwSwitchChannelInfo> callback) => HotFixClass.Tell([callback]);

    // What the native library has answered
    public static void GetAccessTokenCB(Dictionary<int, string> data) => HotFixClass.Tell([data]);
    /// <summary>
    /// Passes the text on as it came; reading it is left to the receiver.
    /// </summary>
    public static void GetAccessDelayCB(string data) => HotFixClass.Tell([data]);
    public static void GetSwitchChannelDataCB(string data) => HotFixClass.Tell([data]);
}
