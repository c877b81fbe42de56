using Engine;

namespace VTPublic.VGW;

// The gateway library reads and writes these records as JSON: the members' names are its keys, their order that of the text.

/// <summary>Asks for an access token.</summary>
public class VgwParam
{
    public int proid;
    /// <summary>The business server's id.</summary>
    public int bsid;
    public int port;
    public string cid = "";
    public string client_use = "";
    public string conf = App.Options.PersistentFolder + "/PubData/vgw/vgw.ini";
    public Dictionary<string, object> conf_data = [];
    public Dictionary<string, object> keep_params = [];
    public Dictionary<string, object> c2s_through = [];
    public int platform = 1;
    public int use_https = 1;
    /// <summary>2 asks for the lines of all servers.</summary>
    public int is_raw_proxy;
    public int mhttp;
    public string mclient = "1";
    public int timeout = 5000;
    public int net = -1;
}

/// <summary>Ends a test of the lines' delay.</summary>
public class VgwStopEchoParam
{
    public int proid;
    public int bsid;
    public int port;
    public string mclient = "1";
    public int stop_raw_proxy;
}

/// <summary>Measures the lines of the last token.</summary>
public class VgwDelayParam
{
    public int proid;
    public int bsid;
    public int port;
    public int master_proid;
    public Dictionary<string, object> keep_params = [];
    public string cid = "";
    public string client_use = "";
    public int platform = 1;
    public int net = 1;
    public int echo_ping_list = 1;
    public string mclient = "1";
}

/// <summary>Measures the lines of all servers.</summary>
public class VgwASDelayParam
{
    public int proid;
    public int bsid;
    public int port;
    public string mclient = "1";
    public int master_proid;
    public string reason = "";
    public int echo_ping_list = 1;
    public int echo_add_interval = 40000;
    public Dictionary<string, List<List<object>>>? echo_raw_proxy;
}

/// <summary>Measures how long the lines take to connect.</summary>
public class VgwResponseParam
{
    public int proid;
    public int bsid;
    public int port;
    public int master_proid;
    public int echo_ping_list = 1;
    public string mclient = "1";
    public string reason = "";
    public int echo_add_interval = 40000;
}

/// <summary>Asks for all that was measured.</summary>
public class VgwGetParam
{
    public int proid;
    public int bsid;
    public int port;
    public string mclient = "1";
}

/// <summary>Asks for the last delay of one line.</summary>
public class VgwGetDelayParam
{
    public int proid;
    public int bsid;
    public int port;
    public string mclient = "1";
}

/// <summary>Tells the gateway's service what came of a connection.</summary>
public class VgwResultInfo
{
    public int error_type;
    public int proid;
    public int bsid;
    public int port;
    public string? cid;
    public int uid;
    public string? token;
    public List<VgwResultServerInfo>? server;
    public int platform;
    public int net;
}

public class VgwResultServerInfo
{
    public List<object>? info;
}
