namespace VTPublic.VGW;

// What the gateway library answers in JSON. In lists of values, a number and a text of digits serve alike.

public class TokenInfoForJson
{
    public int bsid;
    public string? desc;
    public string? ip;
    public string? op;
    public int port;
    public int result;
    public List<VgwServerForJson?>? servers;
    public string? token;
    public int proid;
}

public class VgwServerForJson
{
    public List<VgwSForJson?>? s;
}

public class VgwSForJson
{
    /// <summary>Address, TCP port, UDP port, and whether it is the server itself.</summary>
    public List<object>? normal;
    public List<object>? echo;
}

public class AllServerTokenInfoForJson
{
    public int bsid;
    public string? desc;
    public string? ip;
    public string? op;
    public int port;
    public int result;
    public string? token;
    public int proid;
    public Dictionary<string, object>? s2c_through;
    public Dictionary<string, object>? keep_params;

    /// <summary>JSON again: lines by group, each as "address:port", delay, jitter and drop rate.</summary>
    public string? raw_proxy;
}

public class VgwDelayInfoForJson
{
    public int bsid;
    public string? ip;
    public string? keep_params;
    public string? op;
    public int port;

    /// <summary>The best line as "address,TCP port,UDP port", and its delay.</summary>
    public List<object>? s;
    public int s_type;
    public string? token;
    public int proid;
}

public class VgwParamInfo
{
    public int requestId;
    public int proid;
    public int bsid;
    public int port;
    public string? reason;
    public List<VgwListInfo>? normal;
}

public class VgwListInfo
{
    /// <summary>Lines as "address:TCP port:UDP port" with "#" between; times; the longest, shortest and mean delay; all delays with blanks between.</summary>
    public List<object>? info;
}
