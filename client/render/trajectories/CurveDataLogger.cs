/*
 * Gathers the log lines that begin with a marker into one CSV text in memory, and writes it to a
 * file on request. RegistDataLogger puts one logger object into the scene, which hooks itself to
 * the engine's log when it starts. WriteRecord2Disk saves the text and destroys the object, so a
 * later registration begins with an empty table. Appending and saving share a lock on the builder.
 */
using System.Text;
using Engine;

/// <summary>Collects the log lines that the game logic writes about flights, and saves them as a table.</summary>
public class CurveDataLogger : Component
{
    const string m_LoggerName = "CurveDataLogger", m_SaveFile = "CurveDataLog.csv";
    const string Marker = "curveLog";

    readonly StringBuilder m_StringBuilder = new("ActionID, CurveID, CurveLen, CurveTime, HitKey, FrameTime(s)\n");

    public static void RegistDataLogger()
    {
        if (Scene.Find(m_LoggerName) == null) new SceneObject(m_LoggerName).AddComponent<CurveDataLogger>();
    }

    public static void WriteRecord2Disk()
    {
        if (Scene.Find(m_LoggerName)?.GetComponent<CurveDataLogger>() is not { } logger) return;

        logger.WriteData();
        Destroy(logger.Owner);
    }

    protected override void OnStarted()
    {
        Owner.KeepOverLoads = true;
        EngineLog.Written += RecordCurveData;
        EngineLog.Log("开始记录球路数据");
    }

    protected override void OnDestroyed() => EngineLog.Written -= RecordCurveData;

    /// <summary>On whichever thread has logged.</summary>
    public void RecordCurveData(string text, string stackTrace, LogKind kind)
    {
        // The marker goes, and one separator after it: "curveLog:7,2" is kept as "7,2". The marker
        // alone is dropped here, as it has no separator to skip.
        if (kind != LogKind.Log || text.Length <= Marker.Length || !text.StartsWith(Marker, StringComparison.Ordinal)) return;

        lock (m_StringBuilder) m_StringBuilder.Append(text.AsSpan(Marker.Length + 1)).Append('\n');
    }

    public void WriteData()
    {
        // OnDestroyed unhooks again, which does nothing once the handler is gone.
        EngineLog.Written -= RecordCurveData;
        string path = Path.Combine(App.Options.PersistentFolder, m_SaveFile);
        lock (m_StringBuilder) File.WriteAllText(path, m_StringBuilder.ToString());
        EngineLog.Log("球路数据保存路径：" + path);
    }
}
