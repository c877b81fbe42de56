using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace StandIns;

/// <summary>"xlog", the native log library: files written by a thread of its own, which also runs the callback.</summary>
static unsafe class XLog
{
    static volatile LogWriter? _log;
    static delegate* unmanaged<byte*, void> _created;

    [UnmanagedCallersOnly]
    static void XLog_initialization(byte* dir, byte* namePrefix, byte isCompress, byte isCrypt) =>
        Open(dir, namePrefix, isCompress != 0, isCrypt != 0, waits: false);

    [UnmanagedCallersOnly]
    static void XLog_initialization_sync(byte* dir, byte* namePrefix, byte isCompress, byte isCrypt) =>
        Open(dir, namePrefix, isCompress != 0, isCrypt != 0, waits: true);

    static void Open(byte* dir, byte* namePrefix, bool isCompress, bool isCrypt, bool waits)
    {
        _log?.Close();
        _log = null;
        try
        {
            _log = new LogWriter(new LogFile(Text(dir), Text(namePrefix), new LogPacking(isCompress, isCrypt), OnCreated), waits);
        }
        catch (CryptographicException error)
        {
            EngineLog.LogError("xlog: " + error.Message);
        }
    }

    [UnmanagedCallersOnly]
    static void XLog_Write(int level, byte* content) => _log?.Write(level, MemoryMarshal.CreateReadOnlySpanFromNullTerminated(content).ToArray());

    [UnmanagedCallersOnly]
    static void XLog_appender_flush_sync() => _log?.Flush();

    [UnmanagedCallersOnly]
    static void XLog_release() => _log?.Close();

    [UnmanagedCallersOnly]
    static void RegisterCreateXlogCallback(delegate* unmanaged<byte*, void> callback) => _created = callback;

    /// <summary>Never called: what goes wrong here is told in the engine's log.</summary>
    [UnmanagedCallersOnly]
    static void RegisterDebugCallback(delegate* unmanaged<byte*, void> callback) { }

    static void OnCreated(string path)
    {
        if (_created == null) return;

        fixed (byte* text = Encoding.UTF8.GetBytes(path + '\0')) _created(text);
    }

    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text)!;
}
