using Engine;
using Q7B3.UI;
using VTPublic;

namespace Q7B3.Middleware;

/// <summary>The entry class, which counts its calls and fails when it is told to.</summary>
public static class HotfixMiddleware
{
    static int s_engine, s_logic, s_fixed, s_received;
    static bool s_paused, s_fails;

    public static string Counted() => $"engine {s_engine}, logic {s_logic}, fixed {s_fixed}, received {s_received}, paused {s_paused}";
    public static void Fail(bool on) => s_fails = on;

    public static void HotFixInit() => PubScriptHostManager.RegisterDestroyHandler("Test", () => EngineLog.Log("saved at the end"));

    public static void OnEngineUpdate()
    {
        s_engine++;
        if (s_fails) throw new InvalidOperationException("a fault of the game's logic");       // the log names this line
    }

    public static void OnLogicUpdate() => s_logic++;
    public static void OnFixedUpdate() => s_fixed++;
    public static void OnApplicationPause(bool pause) => s_paused = pause;
    public static void RecvL2CCmd(MemoryStream response) => s_received += (int)response.Length;
    public static void RecvL2SCmd(MemoryStream response) => s_received += 100 * (int)response.Length;

    public static int GetNetLatencyByScriptHost() => 28;
    public static string GetGSTime() => "08:00";
    public static int GetMePropValueByScriptHost(int property) => property + 1;
    public static Vector3 GetMePosByScriptHost() => new(1, 2);
    public static RichTextItem? GetRichTextItem(RichTextTagType type, object[] info) => null;
    public static void PreReloadScriptHost() => EngineLog.Log("module goes");
}
