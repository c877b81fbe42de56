using System.Text;
using Engine;

namespace LogicGame;

/// <summary>
/// The native match logic, which runs the scripts of a match. One thread at a time: the worker while a match runs, else the
/// bridge's. Null and empty arrays arrive there as null.
/// </summary>
public static unsafe class PyEnv
{
    public const string LOGICDLL = "b3logic";

    public enum LOGTYPE : byte { Debug = 1, Log, Warning, Err }

    // Made once: each holds one line or command at a time
    const int LINESIZE = 20480, CMDSIZE = 1048576;
    static readonly byte[] m_lineBuffer = new byte[LINESIZE], m_cmdBuff = new byte[CMDSIZE];

    static nint Find(string entry) => NativeTable.Find(LOGICDLL, entry);

    /// <param name="pyScriptsPath">Where scripts import from, parted by colons.</param>
    /// <param name="initScript">Statements that run first.</param>
    public static void Init(string pyScriptsPath, string initScript)
    {
        EngineLog.LogFormat("PyEnvMgr InitEnv {0} {1}", pyScriptsPath, initScript);
        byte[] path = Encoding.UTF8.GetBytes(pyScriptsPath), statements = Encoding.UTF8.GetBytes(initScript);
        fixed (byte* pathStart = path, statementsStart = statements)
            ((delegate* unmanaged<byte*, int, byte*, int, byte>)Find("LogicInit"))(pathStart, path.Length, statementsStart, statements.Length);
    }

    public static void Release() => ((delegate* unmanaged<byte>)Find("LogicRelease"))();

    public static void DoGameInit(int heroId, byte[] initBuffer, int size, int clientLogicMode)
    {
        fixed (byte* start = initBuffer) ((delegate* unmanaged<int, byte*, int, int, void>)Find("GameInit"))(heroId, start, size, clientLogicMode);
    }

    public static void StepFrame(int frameNum) => ((delegate* unmanaged<int, int>)Find("GameUpdate"))(frameNum);

    public static void SendC2LCmd(int cmdId, int msgId, byte[] packet, int Length)
    {
        fixed (byte* start = packet) ((delegate* unmanaged<int, int, byte*, int, void>)Find("GameC2LSend"))(cmdId, msgId, start, Length);
    }

    public static void SendS2LCmd(byte[] packet, int length) => Send("GameS2LSend", packet, length);

    public static void SetFrameDatas(byte[] frameBuffer, int size) => Send("GameSetFrameDatas", frameBuffer, size);

    public static void HotFix(byte[] hotFixScript, int size) => Send("GameHotFix", hotFixScript, size);

    static void Send(string entry, byte[] data, int size)
    {
        fixed (byte* start = data) ((delegate* unmanaged<byte*, int, void>)Find(entry))(start, size);
    }

    /// <summary>The next command for the client, or null. The stream stands at its end and belongs to the caller.</summary>
    public static MemoryStream? RecvL2CData() => Receive("GameL2CRecv");

    /// <summary>As <see cref="RecvL2CData"/>, for the game server.</summary>
    public static MemoryStream? RecvL2SData() => Receive("GameL2SRecv");

    static MemoryStream? Receive(string entry)
    {
        int size = Read(entry, m_cmdBuff);
        if (size == 0) return null;

        MemoryStream command = B3NetUtil.GetMemoryStream();
        command.Write(m_cmdBuff, 0, size);
        return command;
    }

    static int Read(string entry, byte[] into)
    {
        fixed (byte* start = into) return ((delegate* unmanaged<byte*, int>)Find(entry))(start);
    }

    /// <summary>Moves all that the logic has to say into the engine's log.</summary>
    public static void ReadLog()
    {
        for (int length = Read("GameReadLog", m_lineBuffer); length != 0; length = Read("GameReadLog", m_lineBuffer)) PrintLog(length);
    }

    /// <param name="length">Bytes of text behind the one that holds the type.</param>
    static void PrintLog(int length)
    {
        if (length is < 1 or >= LINESIZE)
        {
            EngineLog.LogErrorFormat("PyEnv PrintLog size {0} oversize", length);
            return;
        }

        string text = Encoding.UTF8.GetString(m_lineBuffer, 1, length);
        switch ((LOGTYPE)m_lineBuffer[0])
        {
            case LOGTYPE.Log: EngineLog.Log(text); break;
            case LOGTYPE.Warning: EngineLog.LogWarning(text); break;
            case LOGTYPE.Err: EngineLog.LogError(text); break;
        }
    }

    /// <summary>Has the logic work on the commands sent so far before this returns.</summary>
    public static void OnCallBridgeCmdProc() => ((delegate* unmanaged<void>)Find("CallBridgeCmdProc"))();

    public static void OnReRunServerReplay() => ((delegate* unmanaged<void>)Find("CallReRunServerReplay"))();
}
