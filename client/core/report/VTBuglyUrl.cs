using Client;

namespace VTPublic;

/// <summary>Where reports go depends on the network that the player is in and on the studio that made the game.</summary>
public static class VTBuglyUrl
{
    static readonly PubLog m_Logger = new("duvezev");

    /// <param name="bCrash">The address for crashes, else the one for error logs.</param>
    public static string GetBuglyUrl(bool bConnectToTestServer, bool bCrash)
    {
        if (!VtBugly.TryGetGame(out IPubInterface? game)) return "";

        bool inner = game.IsInnerNet(), middle = game.IsMiddleNet(), studio = game.IsRuwenGame();
        if (bConnectToTestServer && !studio)
        {
            if (inner) return Address(bCrash ? "testInnerCrash" : "testInnerError");
            if (middle) return Address(bCrash ? "testMiddleCrash" : "testMiddleError");
            return PublicAddress("testPublic", bCrash);
        }
        if (middle) return Address((studio ? "studioMiddle" : "middle") + (bCrash ? "Crash" : "Error"));
        if (!inner) return PublicAddress("public", bCrash);
        if (studio) return Address(bCrash ? "studioInnerCrash" : "studioInnerError");
        if (bCrash) return Address("officeCrash");

        m_Logger.Warning("非崩溃日志内网正式服暂未支持");
        return "";
    }

    /// <summary>Empty without a host: a path alone is no address.</summary>
    static string PublicAddress(string name, bool crash) => Address(name) is { Length: > 0 } host ? host + (crash ? "upload/" : "") : "";

    static string Address(string name) => BuildSettings.Text("addresses.reports." + name);
}
