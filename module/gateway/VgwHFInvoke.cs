/*
 * Forwards the library's calls to the client's gateway and keeps no state of its own. Requests,
 * settings and callback registrations go to VGWProxy.Instance with their arguments and results
 * unchanged; AccessToken alone first looks at what it was given, to choose between the JSON and
 * the record overload. The three methods that take the library's raw answers run the other way and
 * leave the data with Gateway, not with the proxy.
 */
using Q7B3;
using VTPublic.VGW;

namespace VTHFPublic.VGW;

/// <summary>The client's gateway, for library code that reaches it through the module.</summary>
public static class VgwHFInvoke
{
    /// <summary>
    /// Looked up anew at each call and not kept, so creating or replacing the instance stays the
    /// proxy's affair.
    /// </summary>
    static VGWProxy Proxy => VGWProxy.Instance;

    // The library's answers as it wrote them. They come here first, then as records to the callbacks.
    public static void GetAccessTokenCB(Dictionary<int, string> data) => Gateway.NoteCodes(data);
    /// <summary>
    /// Assigns the same member as the channel answer below, and nothing here marks which of the two
    /// kinds the text is.
    /// </summary>
    public static void GetAccessDelayCB(string data) => Gateway.LastNews = data;
    public static void GetSwitchChannelDataCB(string data) => Gateway.LastNews = data;

    /// <param name="param">A <see cref="VgwParam"/>, or the same as JSON.</param>
    public static int AccessToken(object param) => param is string json ? Proxy.AccessToken(json) : Proxy.AccessToken((VgwParam)param);

    public static void SetLogPath(string path, int level) => Proxy.SetLogPath(path, level);
    public static void SetAutoUpdateIniEnable(bool bFlag) => Proxy.SetAutoUpdateIniEnable(bFlag);
    /// <summary>
    /// The bsid goes along with the callback, and DelAccessTokenCB takes one too; the all-server
    /// variant below has neither.
    /// </summary>
    public static void SetAccessTokenCB(Action<VgwInfo> callback, int bsid) => Proxy.SetAccessTokenCB(callback, bsid);
    public static void SetASAccessTokenCB(Action<VgwAllServerTokenInfo> callback) => Proxy.SetASAccessTokenCB(callback);
    /// <summary>
    /// The record's type allows null here, unlike in SetAccessTokenCB, so a callback has to test it
    /// before reading.
    /// </summary>
    public static void SetAccessDelayCB(Action<VgwDelayInfo?> callback) => Proxy.SetAccessDelayCB(callback);
    public static void SetASAccessDelayCB(Action<VgwDelayInfo?> callback) => Proxy.SetASAccessDelayCB(callback);
    public static void DelAccessTokenCB(int bsid) => Proxy.DelAccessTokenCB(bsid);
    public static int AccessDelay(VgwDelayParam param, int times) => Proxy.AccessDelay(param, times);
    public static int ASAccessDelay(VgwASDelayParam param, int times) => Proxy.ASAccessDelay(param, times);
    public static int AccessResponse(VgwResponseParam param) => Proxy.AccessResponse(param);
    public static List<VgwGetParamResult> GetParam(int type, VgwGetParam input) => Proxy.GetParam(type, input);
    public static int StopEcho(VgwStopEchoParam param) => Proxy.StopEcho(param);
    public static void SetVgwInfoPath(string path) => Proxy.SetVgwInfoPath(path);
    public static void SendVgwResult(int errCode, string token, List<object> serverInfo, int playerId) => Proxy.SendVgwResult(errCode, token, serverInfo, playerId);
    public static int GameTerminate() => Proxy.GameTerminate();
    public static void SetVgwIniFilePath(string path) => Proxy.SetVgwIniFilePath(path);
    public static void UpdateVgwIniFile() => Proxy.UpdateVgwIniFile();
    public static string GetVGWSDKVersion() => Proxy.GetVGWSDKVersion();
    public static int GetVGWDelay(int type, string ip, int udpPort, int tcpPort, VgwGetDelayParam info) => Proxy.GetVGWDelay(type, ip, udpPort, tcpPort, info);
    public static void SetSwitchDataChannelCallback(Action<VgwSwitchChannelInfo> callback) => Proxy.SetSwitchDataChannelCallback(callback);
}
