/*
 * Looks up each native function by its export name at every call and invokes it through an
 * unmanaged function pointer. Texts going out are copied to zero-terminated UTF-8 buffers that
 * live just for the call. For texts coming in, the library gets a pointer to one of two fixed
 * receivers, which decode the text and pass it to the managed callback set last. Those callbacks
 * run on the library's thread, so they must be able to cope with that; Mono hands in the Enqueue
 * of concurrent queues.
 */
using System.Buffers;
using System.Runtime.InteropServices;
using System.Text;
using Engine;

namespace VTPublic.XLog;

/// <summary>What the library calls, from a thread of its own, with a text that ends with a zero byte.</summary>
[UnmanagedFunctionPointer(CallingConvention.Cdecl)]
public delegate void EngineCallbackHandler(nint text);

/// <summary>The native log library. Texts go over in UTF-8.</summary>
public static unsafe class XLogDll
{
    /// <summary>
    /// Can be replaced at any time without the library noticing: its pointer leads to the receiver,
    /// which reads this field at each call.
    /// </summary>
    static Action<string>? _engineDebugCallback;
    static Action<string>? _createXlogCallback;

    // held here, since the library keeps pointers to them
    static readonly EngineCallbackHandler EngineDebugReceiver = OnEngineDebug;
    static readonly EngineCallbackHandler CreateXlogReceiver = OnCreateXlog;

    static nint Find(string export) => NativeTable.Find("xlog", export);

    public static void XLog_initialization(string dir, string namePrefix, bool isCompress, bool isCrypt) =>
        Open("XLog_initialization", dir, namePrefix, isCompress, isCrypt);

    public static void XLog_initialization_sync(string dir, string namePrefix, bool isCompress, bool isCrypt) =>
        Open("XLog_initialization_sync", dir, namePrefix, isCompress, isCrypt);

    static void Open(string export, string dir, string namePrefix, bool isCompress, bool isCrypt)
    {
        // Unmanaged copies, which the garbage collector neither moves nor frees; they are released
        // below once the call has returned.
        nint folder = Marshal.StringToCoTaskMemUTF8(dir), prefix = Marshal.StringToCoTaskMemUTF8(namePrefix);
        ((delegate* unmanaged<nint, nint, byte, byte, void>)Find(export))(folder, prefix, isCompress ? (byte)1 : (byte)0, isCrypt ? (byte)1 : (byte)0);
        Marshal.FreeCoTaskMem(folder);
        Marshal.FreeCoTaskMem(prefix);
    }

    public static void XLog_Write(int level, string content)
    {
        // Room for the longest possible encoding plus the closing zero. The rented array may be
        // larger and hold old data.
        byte[] text = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(content.Length) + 1);
        // GetBytes returns the number of bytes written, which is the index for the zero: "é" takes
        // two bytes, so the zero goes to index 2. Without it the library would read on into
        // leftovers.
        text[Encoding.UTF8.GetBytes(content, text)] = 0;
        fixed (byte* start = text) ((delegate* unmanaged<int, byte*, void>)Find("XLog_Write"))(level, start);
        ArrayPool<byte>.Shared.Return(text);
    }

    public static void XLog_appender_flush_sync() => ((delegate* unmanaged<void>)Find("XLog_appender_flush_sync"))();

    public static void XLog_release() => ((delegate* unmanaged<void>)Find("XLog_release"))();

    public static void RegisterDebugCallback(nint callback) =>
        ((delegate* unmanaged<nint, void>)Find("RegisterDebugCallback"))(callback);

    public static void RegisterCreateXlogCallback(nint callback) =>
        ((delegate* unmanaged<nint, void>)Find("RegisterCreateXlogCallback"))(callback);

    public static void XLog_SetEngineDebugCallback(Action<string> callback)
    {
        // Set before registering, so that a report arriving at once already finds its callback.
        _engineDebugCallback = callback;
        RegisterDebugCallback(Marshal.GetFunctionPointerForDelegate(EngineDebugReceiver));
    }

    public static void XLog_SetCreateXlogCallback(Action<string> callback)
    {
        _createXlogCallback = callback;
        RegisterCreateXlogCallback(Marshal.GetFunctionPointerForDelegate(CreateXlogReceiver));
    }

    static void OnEngineDebug(nint text) => _engineDebugCallback?.Invoke(Marshal.PtrToStringUTF8(text) ?? "");

    static void OnCreateXlog(nint text) => _createXlogCallback?.Invoke(Marshal.PtrToStringUTF8(text) ?? "");
}
