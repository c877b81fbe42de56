using Engine;
using LogicGame;
using VTPublic;

namespace PyBridge;

/// <summary>Asks the match logic on the main thread and at once. Not while a match runs.</summary>
public class PyBridge : Singleton<PyBridge>
{
    // The logic has one runtime. A match takes it over, and the bridge starts its own again afterwards.
    bool _hasRuntime;

    public override void Init()
    {
        LogicGameMgr.WorkerComes += LoseRuntime;
        if (!LogicGameMgr.IsRunning()) TakeRuntime();
    }

    public override void UnInit()
    {
        LogicGameMgr.WorkerComes -= LoseRuntime;
        if (_hasRuntime) PyEnv.Release();
    }

    void LoseRuntime() => _hasRuntime = false;

    bool TakeRuntime()
    {
        if (_hasRuntime) return true;
        if (LogicGameMgr.IsRunning() || !LogicGameMgr.WaitForEnd())
        {
            EngineLog.LogError("The bridge can't be used while a match runs");
            return false;
        }
        PyEnv.Init(LogicGameMgr.GetEnvPath(), LogicGameMgr.GetInitScript());
        return _hasRuntime = true;
    }

    public void SendCmd(int cmdId, int msgId, byte[] buffer)
    {
        if (!TakeRuntime()) return;

        PyEnv.SendC2LCmd(cmdId, msgId, buffer, buffer.Length);
        PyEnv.OnCallBridgeCmdProc();
    }

    /// <summary>Adds what the logic has for the client. The streams belong to the caller.</summary>
    public void Touch(ref Queue<MemoryStream> cmdLst)
    {
        if (!_hasRuntime) return;

        PyEnv.ReadLog();
        while (PyEnv.RecvL2CData() is { } command) cmdLst.Enqueue(command);
    }

    public void ReRunServerReplay()
    {
        if (!TakeRuntime()) return;

        PyEnv.OnReRunServerReplay();
        PyEnv.ReadLog();
    }

    public static void Rlease() => DestroyInstance();
}
