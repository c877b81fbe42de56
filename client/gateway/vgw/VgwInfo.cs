/*
 * Holds the records that VGWManager builds from token replies: one shape for a single server and
 * one for all servers, each with its own type of line. They contain no logic, and the constructors
 * keep the lists and dictionaries they are given without copying, so a later change to those shows
 * in the record.
 */
namespace VTPublic.VGW;

/// <summary>An access token with the lines that it opens.</summary>
public class VgwInfo
{
    /// <summary>
    /// Check this first: a failed request delivers a record made without arguments, with this
    /// false, Token empty and ServerInfo null.
    /// </summary>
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
    /// <summary>
    /// 0 when the line comes fresh from a token reply.
    /// </summary>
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

/// <summary>An access token with the lines of all servers, by group.</summary>
public class VgwAllServerTokenInfo
{
    public bool success;
    public string? token;
    public int bsid;
    public int port;
    public string? ip;
    /// <summary>
    /// The entries as parsed, under the same group keys and in the same order as in servers.
    /// </summary>
    public Dictionary<string, List<List<object>>>? raw_proxy;
    public Dictionary<string, List<VgwAllServerInfo>>? servers;

    public VgwAllServerTokenInfo() { }

    public VgwAllServerTokenInfo(bool success, string? token, int bsid, int port, string? ip,
        Dictionary<string, List<List<object>>> raw_proxy, Dictionary<string, List<VgwAllServerInfo>> servers)
    {
        this.success = success;
        this.token = token;
        this.bsid = bsid;
        this.port = port;
        this.ip = ip;
        this.raw_proxy = raw_proxy;
        this.servers = servers;
    }
}

public class VgwAllServerInfo
{
    public string? ip;
    public int proxy_port;
    public int avg_rtt;
    public int jitter;
    public float drop_rate;
}

public class VgwServer
{
    public string? roomID;
    public string? ip;
    public int UdpPort;
    public int TcpPort;
    public int IsReal;
}
