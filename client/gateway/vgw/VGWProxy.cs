using System.Text;
using Client;
using Engine;
using Newtonsoft.Json;

namespace VTPublic.VGW;

/// <summary>
/// The gateway: it gives a token for a game server and the lines that lead there, and measures them. Requests answer above 0 if they were
/// taken; their results come to the callbacks. Main thread only.
/// </summary>
public partial class VGWProxy : Singleton<VGWProxy>
{
    const int AllServers = 2, LongestFigures = 1024;

    readonly PubLog m_Logger = new("vgwproxy");
    VGWManager? VgwMgr;
    VgwParam param = new();    // of the last token request
    string m_sVgwInfoPath = "VGWInfo";
    bool isAllServersProxy;

    public VGWManager VgwManager => VgwMgr.Living() ?? (VgwMgr = Receiver<VGWManager>.On("VgwProxy"));

    /// <summary>The folder of the line cache, below the persistent data folder.</summary>
    public string VgwInfoPath => m_sVgwInfoPath;

    /// <summary>The name of the cache file of the last measurement.</summary>
    public string? VgwPathMd5 { get; set; }

    public int AccessToken(VgwParam param)
    {
        isAllServersProxy = param.is_raw_proxy == AllServers;
        return AccessToken(Json(param));
    }

    public int AccessToken(string jsonParam)
    {
        param = JsonReply.Parse<VgwParam>(jsonParam);
        int result = Asked(VGWLib.VGWAccessRequest(jsonParam, param.bsid), "请求Token成功", "请求Token失败，返回值：");
        if (AutoUpdateIni) UpdateVgwIniFile();
        return result;
    }

    public int AccessDelay(VgwDelayParam param, int times) => Asked(VGWLib.VGWAccessDelay(Json(param), times), "请求Delay测速成功", "请求Delay测速失败，返回值：");

    public int ASAccessDelay(VgwASDelayParam param, int times) =>
        Asked(VGWLib.VGWAccessDelay(Json(param), times), "请求全服测速（delay）成功", "请求全服测速（delay）失败，返回值：");

    public int AccessResponse(VgwResponseParam param) => Asked(VGWLib.VGWAccessResponse(0, Json(param)), "请求Response测速成功", "请求Response测速失败，返回值：");

    int Asked(int result, string success, string failure)
    {
        _ = VgwManager;    // without it nobody would fetch the answer
        return Logged(result, success, failure);
    }

    int Logged(int result, string success, string failure)
    {
        m_Logger.Info(result > 0 ? success : failure + result);
        return result;
    }

    static string Json(object record) => JsonConvert.SerializeObject(record);

    public List<VgwGetParamResult> GetParam(int type, VgwGetParam input)
    {
        byte[] buffer = new byte[LongestFigures + 1];
        if (Logged(VGWLib.GetParam(type, Json(input), buffer, LongestFigures), "获取测速结果成功", "获取测速结果失败，返回值：") <= 0) return [];

        return VgwManager.GetParamDict(Encoding.UTF8.GetString(buffer, 0, Array.IndexOf(buffer, (byte)0)));
    }

    public int StopEcho(VgwStopEchoParam param) => Logged(VGWLib.StopEcho(Json(param)), "关闭测速成功", "关闭测速失败，返回值：");

    /// <returns>Milliseconds, or -1 if the line was not measured.</returns>
    public int GetVGWDelay(int type, string ip, int udpPort, int tcpPort, VgwGetDelayParam info) => VGWLib.GetDelay(type, ip, (ushort)udpPort, (ushort)tcpPort, Json(info));

    /// <summary>Ends all the library's work; nothing that was asked is answered.</summary>
    public int GameTerminate() => VGWLib.AccessDestroy();

    public string GetVGWSDKVersion() => VGWLib.GetVersion();

    public void SendVgwResult(int errCode, string token, List<object> serverInfo, int playerId) => SendVgwResult(param, errCode, token, serverInfo, playerId);

    public void SendVgwResult(VgwParam param, int errCode, string token, List<object> serverInfo, int playerId) => m_Logger.Info("VGW连接结果反馈返回值{0}", VGWLib.Report(new VgwResultInfo
    {
        error_type = errCode,
        proid = param.proid,
        bsid = param.bsid,
        port = param.port,
        cid = param.cid,
        uid = playerId,
        token = token,
        server = [new VgwResultServerInfo { info = serverInfo }],
        platform = param.platform,
        net = param.net,
    }));

    public void SetLogPath(string path, int level)
    {
        m_Logger.Info("设置VGW log路径:{0}", path);
        VGWLib.SetLogInfo(path, level);
    }

    public void SetVgwInfoPath(string path)
    {
        m_sVgwInfoPath = path;
        m_Logger.Info("设置Vgw Info路径:{0}", Path.Combine(App.Options.PersistentFolder, path));
    }

    public void SetAllServersType(bool isAllServers) => isAllServersProxy = isAllServers;
    public bool GetAllServersType() => isAllServersProxy;

    /// <inheritdoc cref="VGWManager.BindAccessTokenCB"/>
    public void SetAccessTokenCB(Action<VgwInfo> callback, int bsid) => VgwManager.BindAccessTokenCB(callback, bsid);
    public void DelAccessTokenCB(int bsid) => VgwManager.DelAccessTokenCB(bsid);
    public void SetASAccessTokenCB(Action<VgwAllServerTokenInfo>? callback) => VgwManager.BindASAccessTokenCB(callback);

    /// <summary>There is one callback for both kinds of measurement.</summary>
    public void SetAccessDelayCB(Action<VgwDelayInfo?>? callback) => VgwManager.BindAccessDelayCB(callback);
    public void SetASAccessDelayCB(Action<VgwDelayInfo?>? callback) => SetAccessDelayCB(callback);

    public void SetSwitchDataChannelCallback(Action<VgwSwitchChannelInfo>? callback)
    {
        m_Logger.Info("设置需要切换线路的回调函数！");
        VgwManager.BindSwitchChannelDataCB(callback);
        VGWLib.VGWSetSwitchDataChannelCallback();
    }
}
