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
            return Address("testPublic") + (bCrash ? "upload/" : "");
        }
        if (middle) return Address((studio ? "studioMiddle" : "middle") + (bCrash ? "Crash" : "Error"));
        if (!inner) return Address("public") + (bCrash ? "upload/" : "");
        if (studio) return Address(bCrash ? "studioInnerCrash" : "studioInnerError");
        if (bCrash) return Address("officeCrash");

        m_Logger.Warning("非崩溃日志内网正式服暂未支持");
        return "";
    }

    static string Address(string name) => BuildSettings.Text("addresses.reports." + name);
}
