using LogicGame;
using VTPublic;

namespace PyBridge;

/// <summary>Asks the match logic on the main thread and at once. Not while a match runs.</summary>
public class PyBridge : Singleton<PyBridge>
{
    public override void Init()
    {
        LogicGameMgr.WaitForEnd();
        PyEnv.Init(LogicGameMgr.GetEnvPath(), LogicGameMgr.GetInitScript());
    }

    public override void UnInit() => PyEnv.Release();

    public void SendCmd(int cmdId, int msgId, byte[] buffer)
    {
        PyEnv.SendC2LCmd(cmdId, msgId, buffer, buffer.Length);
        PyEnv.OnCallBridgeCmdProc();
    }

    /// <summary>Adds what the logic has for the client. The streams belong to the caller.</summary>
    public void Touch(ref Queue<MemoryStream> cmdLst)
    {
        PyEnv.ReadLog();
        while (PyEnv.RecvL2CData() is { } command) cmdLst.Enqueue(command);
    }

    public void ReRunServerReplay()
    {
        PyEnv.OnReRunServerReplay();
        PyEnv.ReadLog();
    }

    public static void Rlease() => DestroyInstance();
}
