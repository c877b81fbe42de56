namespace VTPublic.Vuzoz;

/// <summary>Holds the connection from the moment an address is taken until it is closed, also while it has failed.</summary>
public static class Net
{
    static readonly PubLog m_Logger = new("Doded");
    static VuZoz? m_oVUZozObj;

    public static string LogPath { get; set; } = "";

    public static VuZoz? GetVuZozObj() => m_oVUZozObj;

    public static void CreateVUZoz(string sIp, int iPort, string sToken, int iServerNum)
    {
        if (m_oVUZozObj != null)
        {
            m_Logger.Info("没在重连，收到了VUZoz协议");
            return;
        }
        m_oVUZozObj = VuZoz.Instance;
        m_oVUZozObj.Init(sIp, iPort, sToken, iServerNum, "", LogPath);
        m_oVUZozObj.StartConnect();
    }

    public static void Close()
    {
        if (m_oVUZozObj == null) return;

        NetDataMgr.RemoveTimeOuts();    // or they would close the next connection
        m_oVUZozObj.CloseVUZoz();
        m_oVUZozObj = null;
    }

    public static void OverTime()
    {
        Close();
        Imlogic.StartReconnect();
    }
}
