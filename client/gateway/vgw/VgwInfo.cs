namespace VTPublic.VGW;

/// <summary>An access token with the lines that it opens.</summary>
public class VgwInfo
{
    public bool Success;
    public string Token = "";
    public int BsID;
    public int Port;
    public List<VgwServerInfo>? ServerInfo;

    public VgwInfo() { }

    public VgwInfo(bool success, string token, int bsid, int port, List<VgwServerInfo> serverInfo)
    {
        Success = success;
        Token = token;
        BsID = bsid;
        Port = port;
        ServerInfo = serverInfo;
    }
}

/// <summary>One line to a game server.</summary>
public class VgwServerInfo
{
    public string? Ip;
    public int Port;
    public int UdpPort;
    public int IsReal;
    public float Delay;

    public VgwServerInfo() { }

    public VgwServerInfo(string ip, int port, int udpPort, int isReal, float delay)
    {
        Ip = ip;
        Port = port;
        UdpPort = udpPort;
        IsReal = isReal;
        Delay = delay;
    }
}
