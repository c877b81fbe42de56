/*
 * Answers the calls that the client makes into its module, with fixed values or by counting them.
 * The counters and switches are static and so belong to one loaded module: a reload starts them
 * afresh. Counted reports them all in one text.
 */
using Engine;
using Q7B3.UI;
using VTPublic;

namespace Q7B3.Middleware;

/// <summary>The entry class, which counts its calls and fails when it is told to.</summary>
public static class HotfixMiddleware
{
    static int _engine, _logic, _fixed, _received;
    static bool _paused, _fails;

    public static string Counted() => $"engine {_engine}, logic {_logic}, fixed {_fixed}, received {_received}, paused {_paused}";
    public static void Fail(bool on) => _fails = on;

    /// <summary>
    /// Only registers; the message is logged when the client stops, which shows that the handler
    /// outlives a release.
    /// </summary>
    public static void HotFixInit() => PubScriptHostManager.RegisterDestroyHandler("Test", () => EngineLog.Log("saved at the end"));

    public static void OnEngineUpdate()
    {
        // Counts before it may throw, so failed frames are included.
        _engine++;
        if (_fails) throw new InvalidOperationException("a fault of the game's logic");       // the log names this line
    }

    public static void OnLogicUpdate() => _logic++;
    public static void OnFixedUpdate() => _fixed++;
    public static void OnApplicationPause(bool pause) => _paused = pause;
    public static void RecvL2CCmd(MemoryStream response) => _received += (int)response.Length;
    /// <summary>
    /// The factor keeps these bytes apart from those of the other receiver in the shared sum.
    /// </summary>
    public static void RecvL2SCmd(MemoryStream response) => _received += 100 * (int)response.Length;

    public static int GetNetLatencyByScriptHost() => 28;
    public static string GetGSTime() => "08:00";
    public static int GetMePropValueByScriptHost(int property) => property + 1;
    public static Vector3 GetMePosByScriptHost() => new(1, 2);
    public static RichTextItem? GetRichTextItem(RichTextTagType type, object[] info) => null;
    public static void PreReloadScriptHost() => EngineLog.Log("module goes");
}
