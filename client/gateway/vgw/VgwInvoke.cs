using System.Runtime.CompilerServices;
using VTPublic;
using VTPublic.VGW;

namespace VTHFPublic.VGW;

/// <summary>The module's side of the gateway. Each operation calls the method of its own name.</summary>
public static class VgwInvoke
{
    const string HotFixClass = "VTHFPublic.VGW.VgwHFInvoke";

    public static void SetLogPath(string path, int level) => Tell([path, level]);
    public static void SetAutoUpdateIniEnable(bool bFlag) => Tell([bFlag]);
    public static void SetAccessTokenCB(Action<VgwInfo> callback, int bsid) => Tell([callback, bsid]);
    public static void SetASAccessTokenCB(Action<VgwAllServerTokenInfo> callback) => Tell([callback]);
    public static void SetAccessDelayCB(Action<VgwDelayInfo?> callback) => Tell([callback]);
    public static void SetASAccessDelayCB(Action<VgwDelayInfo?> callback) => Tell([callback]);
    public static void DelAccessTokenCB(int bsid) => Tell([bsid]);
    public static int AccessToken(VgwParam param) => Ask<int>([param]);
    public static int AccessToken(string jsonParam) => Ask<int>([jsonParam]);
    public static int AccessDelay(VgwDelayParam param, int times) => Ask<int>([param, times]);
    public static int ASAccessDelay(VgwASDelayParam param, int times) => Ask<int>([param, times]);
    public static int AccessResponse(VgwResponseParam param) => Ask<int>([param]);
    public static List<VgwGetParamResult>? GetParam(int type, VgwGetParam input) => Ask<List<VgwGetParamResult>?>([type, input]);
    public static int StopEcho(VgwStopEchoParam param) => Ask<int>([param]);
    public static void SetVgwInfoPath(string path) => Tell([path]);
    public static void SendVgwResult(int errCode, string token, List<object> serverInfo, int playerId) => Tell([errCode, token, serverInfo, playerId]);
    public static int GameTerminate() => Ask<int>([]);
    public static void SetVgwIniFilePath(string path) => Tell([path]);
    public static void UpdateVgwIniFile() => Tell([]);
    public static string? GetVGWSDKVersion() => Ask<string?>([]);
    public static int GetVGWDelay(int type, string ip, int udpPort, int tcpPort, VgwGetDelayParam info) => Ask<int>([type, ip, udpPort, tcpPort, info]);
    public static void SetSwitchDataChannelCallback(Action<VgwSwitchChannelInfo> callback) => Tell([callback]);

    // What the native library has answered
    public static void GetAccessTokenCB(Dictionary<int, string> data) => Tell([data]);
    public static void GetAccessDelayCB(string data) => Tell([data]);
    public static void GetSwitchChannelDataCB(string data) => Tell([data]);

    static void Tell(object?[] arguments, [CallerMemberName] string method = "") => PubScriptHostManager.InvokeStaticMethod(HotFixClass, method, arguments);

    static T Ask<T>(object?[] arguments, [CallerMemberName] string method = "") => PubScriptHostManager.InvokeStaticMethod<T>(HotFixClass, method, arguments);
}
