namespace VTPublic.VGW;

/// <summary>The delay of one line, as a test found it.</summary>
public class VgwDelayInfo
{
    public string? Ip;
    public int Port;
    public float Delay;
    public int UdpPort;
    public int IsReal;

    public VgwDelayInfo() { }

    public VgwDelayInfo(string ip, int port, float delay, int udpPort, int isReal)
    {
        Ip = ip;
        Port = port;
        Delay = delay;
        UdpPort = udpPort;
        IsReal = isReal;
    }
}

/// <summary>What the gateway remembers of one line.</summary>
public class VgwGetParamResult
{
    public string? Ip;
    public int TcpPort;
    public int UdpPort;
    public int Times;
    public int MaxDelay;
    public int MinDelay;
    public int AvgDelay;
    public List<int>? DelayTimes;
}

/// <summary>A line that has become faster than the one in use.</summary>
public class VgwSwitchChannelInfo
{
    public string? Ip;
    public int UdpPort;
    public int TcpPort;
    public int MinAvgDelay;
    public int MyAvgDelay;

    public VgwSwitchChannelInfo() { }

    public VgwSwitchChannelInfo(string ip, int udpPort, int tcpPort, int minAvgDelay, int myAvgDelay)
    {
        Ip = ip;
        UdpPort = udpPort;
        TcpPort = tcpPort;
        MinAvgDelay = minAvgDelay;
        MyAvgDelay = myAvgDelay;
    }
}
