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
