using System.Collections.Concurrent;
using Engine;

namespace VTPublic.XLog;

/// <summary>Brings what the log library reports onto the main thread, one entry of each kind a frame, and ends the log with the game.</summary>
public class Mono : Component
{
    static readonly ConcurrentQueue<string> _engineDebugLogQueue = new();
    static readonly ConcurrentQueue<string> _onCreateXlogQueue = new();
    static Action<string>? _engineDebugLogCallback;
    static Action<string>? _createXlogCallback;

    public static void Initialize()
    {
        if (Scene.Find("PublicXLog") != null) return;

        var pump = new SceneObject("PublicXLog") { KeepOverLoads = true };
        pump.AddComponent<Mono>();
    }

    /// <summary>The callback gets the name of each new log file, without its folder.</summary>
    public static void RegisterCreateXlogCallback(Action<string>? callback)
    {
        _createXlogCallback = callback;
        XLogDll.XLog_SetCreateXlogCallback(_onCreateXlogQueue.Enqueue);
    }

    public static void SetEngineDebugLogToNativeHandler(Action<string>? callback)
    {
        _engineDebugLogCallback = callback;
        XLogDll.XLog_SetEngineDebugCallback(_engineDebugLogQueue.Enqueue);
    }

    protected override void OnFrame()
    {
        if (_engineDebugLogQueue.TryDequeue(out string? text) && text != "") _engineDebugLogCallback?.Invoke(text);
        if (_onCreateXlogQueue.TryDequeue(out string? path) && path != "") _createXlogCallback?.Invoke(Path.GetFileName(path));
    }

    protected override void OnPause(bool paused)
    {
        if (paused) Logger.Flush();
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) Logger.Flush();
    }

    protected override void OnQuit() => XLogDll.XLog_release();

    protected override void OnDestroyed() => XLogDll.XLog_release();
}
