/*
 * Drives the native connection by asking for its status each frame. Net calls Init and then
 * StartConnect, which needs the stored address. When the attempt succeeds, OnFrame sends the
 * handshake; when it fails, it hands over to Imlogic.StartReconnect. Packets that arrive go to
 * NetDataMgr.OnServerCmd, whose handlers read the fields before the next one is fetched.
 */
namespace VTPublic.Vuzoz;

/// <summary>The connection to the friends' server. It reads one packet a frame; a break is left for the heartbeat to notice.</summary>
public class VuZoz : MonoSingleton<VuZoz>
{
    public const int YHNS_EVENT_CONNECTING = 0, YHNS_EVENT_CONNECT_SUCCESS = 1, YHNS_EVENT_CONNECT_FAIL = 2;
    public const int YHNS_EVENT_CONNECT_BREAK_BUT_HAS_DATA_UNPROCESS = 3, YHNS_EVENT_CONNECT_BREAK_NO_DATA_TO_PROCESS = 4;
    public const string LOG_PATH = "VuZoz.log";

    static readonly PubLog m_Logger = new("Vuzoz");

    string m_sIp = "", m_sRealIp = "", m_sToken = "";
    uint m_iPort;
    int m_iServerNum;
    /// <summary>
    /// True from the start of an attempt until its result has been seen or the connection is
    /// closed, so that each result is acted on once.
    /// </summary>
    bool m_bIsConnecting;

    public string GetToken() => m_sToken;
    public int GetServerID() => m_iServerNum;
    public string GetRealIp() => m_sRealIp;

    public void Init(string sIp, int iPort, string sToken, int iServerNum, string sRealIp, string? sLogPath)
    {
        m_sIp = sIp;
        m_iPort = (uint)iPort;
        m_sToken = sToken;
        m_iServerNum = iServerNum;
        m_sRealIp = sRealIp;
        VuZozWrap.OpenLog(string.IsNullOrEmpty(sLogPath) ? LOG_PATH : sLogPath);
    }

    public void StartConnect()
    {
        m_bIsConnecting = VuZozWrap.ConnectNsAsync(m_sIp, m_iPort);
        m_Logger.Info(m_bIsConnecting ? "云禾直连可用， 开始尝试连接" : "云禾直连不可用, 尝试重连");
        // No attempt has begun, so OnFrame would have no result to wait for and the reconnecting
        // must start here.
        if (!m_bIsConnecting) Imlogic.StartReconnect();
    }

    protected override void OnFrame()
    {
        CheckReceive();
        if (m_bIsConnecting) CheckConnectResult();
    }

    public void CheckReceive()
    {
        // Packets that came before a break are still read, one a frame, until the status says that
        // none is left.
        if (VuZozWrap.GetNsConnectStatus() is YHNS_EVENT_CONNECT_SUCCESS or YHNS_EVENT_CONNECT_BREAK_BUT_HAS_DATA_UNPROCESS) ProcessServerCmd();
    }

    public void ProcessServerCmd()
    {
        if (VuZozWrap.FetchPackData(out short command) && command != -1) NetDataMgr.OnServerCmd(command);
    }

    public void CheckConnectResult()
    {
        int status = VuZozWrap.GetNsConnectStatus();
        if (status == YHNS_EVENT_CONNECTING) return;

        m_bIsConnecting = false;
        if (status == YHNS_EVENT_CONNECT_SUCCESS)
        {
            m_Logger.Info("连接云禾服务器成功, 开始请求");
            NetDataMgr.Send(NetDataMgr.C2S_CONNECT, 0L, 0L, 2L, 2L, m_sRealIp);
            return;
        }
        // Any status but connecting and connected ends here, also a break that came before this
        // check. The connection is not closed yet: the reconnect timer's first tick does that.
        m_Logger.Info("连接云禾服失败， 开始重连");
        Imlogic.StartReconnect();
    }

    /// <returns>The status while it is connecting or connected, else -1.</returns>
    public int CheckConnect() => VuZozWrap.GetNsConnectStatus() is (YHNS_EVENT_CONNECTING or YHNS_EVENT_CONNECT_SUCCESS) and int status ? status : -1;

    public void CloseVUZoz()
    {
        // Without this, OnFrame would take the status after the closing for a failed attempt and
        // start to reconnect.
        m_bIsConnecting = false;
        VuZozWrap.UnConnectNsServer();
    }

    protected override void OnDestroyed() => CloseVUZoz();
}
