using System.Runtime.InteropServices;
using Engine;

namespace VTPublic.VTNet;

/// <summary>
/// The native socket library. Main thread only. It owns the sockets and makes packets of fields; a client is a handle.
/// Texts go over in UTF-8. What it points to holds until the next call with the same handle.
/// </summary>
public static unsafe class VNetDll
{
    public const string VNET_DLL = "vnet";

    /// <summary>Gets the log lines of the socket library.</summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void FnLog([MarshalAs(UnmanagedType.LPUTF8Str)] string file, [MarshalAs(UnmanagedType.LPUTF8Str)] string text);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void FnLogPrint([MarshalAs(UnmanagedType.LPUTF8Str)] string text);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void FnAssert(int condition, [MarshalAs(UnmanagedType.LPUTF8Str)] string text);

    static VNetDll() => VNet_Init();

    static nint Find(string entry) => NativeTable.Find(VNET_DLL, entry);

    public static void VNet_Init() => ((delegate* unmanaged<void>)Find("VNet_Init"))();

    /// <returns>0 if there is none to be had.</returns>
    public static nint VNet_NewNetClient() => ((delegate* unmanaged<nint>)Find("VNet_NewNetClient"))();

    public static void VNet_DestroyNetClient(nint client) => ((delegate* unmanaged<nint, void>)Find("VNet_DestroyNetClient"))(client);

    public static int VNet_ConnectUdp(nint client, string host, ushort port) => WithAddress("VNet_ConnectUdp", client, host, port);

    /// <summary>Holds for the next connect.</summary>
    public static void VNet_SetProxy(nint client, string addr, ushort port)
    {
        nint text = Marshal.StringToCoTaskMemUTF8(addr);
        ((delegate* unmanaged<nint, nint, ushort, void>)Find("VNet_SetProxy"))(client, text, port);
        Marshal.FreeCoTaskMem(text);
    }

    public static int VNet_ConnectTcp(nint client, string host, ushort port) => WithAddress("VNet_ConnectTcp", client, host, port);

    static int WithAddress(string entry, nint client, string host, ushort port)
    {
        nint text = Marshal.StringToCoTaskMemUTF8(host);
        int result = ((delegate* unmanaged<nint, nint, ushort, int>)Find(entry))(client, text, port);
        Marshal.FreeCoTaskMem(text);
        return result;
    }

    /// <returns>1 connected, -1 not to be reached, -2 ended, anything else: still on its way.</returns>
    public static int VNet_IsConnected(nint client) => ((delegate* unmanaged<nint, int>)Find("VNet_IsConnected"))(client);

    public static int VNet_SendAll(nint client) => ((delegate* unmanaged<nint, int>)Find("VNet_SendAll"))(client);

    public static int VNet_RecvAll(nint client) => ((delegate* unmanaged<nint, int>)Find("VNet_RecvAll"))(client);

    /// <summary>One step of all that the client has to do.</summary>
    public static void VNet_Process(nint client) => ((delegate* unmanaged<nint, void>)Find("VNet_Process"))(client);

    public static int VNet_SendPacketBegin(nint client, int cmd) => ((delegate* unmanaged<nint, int, int>)Find("VNet_SendPacketBegin"))(client, cmd);

    public static int VNet_SendPacketEnd(nint client) => ((delegate* unmanaged<nint, int>)Find("VNet_SendPacketEnd"))(client);

    /// <returns>The command of the next packet, from which fields are read now, or 0 or less.</returns>
    public static int VNet_RecvPacket(nint client) => ((delegate* unmanaged<nint, int>)Find("VNet_RecvPacket"))(client);

    /// <summary>Fields are read from these bytes from now on.</summary>
    public static int VNet_SetPacketDataForUnpack(nint client, byte[] data, int size, int offset, int length)
    {
        fixed (byte* start = data)
            return ((delegate* unmanaged<nint, byte*, int, int, int, int>)Find("VNet_SetPacketDataForUnpack"))(client, start, size, offset, length);
    }

    public static int VNet_PacketAddI(nint client, int value, int width) => ((delegate* unmanaged<nint, int, int, int>)Find("VNet_PacketAddI"))(client, value, width);

    public static int VNet_PacketAddLong(nint client, long value, int width) => ((delegate* unmanaged<nint, long, int, int>)Find("VNet_PacketAddLong"))(client, value, width);

    /// <summary>The field is exactly <paramref name="width"/> bytes wide, whatever the size of the data.</summary>
    public static int VNet_PacketAddBinaryS(nint client, byte[] data, int size, int width)
    {
        fixed (byte* start = data)
            return ((delegate* unmanaged<nint, byte*, int, int, int>)Find("VNet_PacketAddBinaryS"))(client, start, size, width);
    }

    /// <summary>Fields of 1 and 2 bytes are unsigned.</summary>
    public static int VNet_UnpackInt(nint client, int width) => ((delegate* unmanaged<nint, int, int>)Find("VNet_UnpackInt"))(client, width);

    public static long VNet_UnpackLong(nint client, int width) => ((delegate* unmanaged<nint, int, long>)Find("VNet_UnpackLong"))(client, width);

    /// <param name="width">0 for all that is left of the packet.</param>
    /// <returns>0 if the packet has no such field.</returns>
    public static nint VNet_UnpackBinaryS(nint client, int width, out int size)
    {
        fixed (int* count = &size) return ((delegate* unmanaged<nint, int, int*, nint>)Find("VNet_UnpackBinaryS"))(client, width, count);
    }

    /// <summary>Sends the bytes as they are, not as a packet.</summary>
    public static int VNet_NakeSend(nint client, byte[] data, int size)
    {
        fixed (byte* start = data) return ((delegate* unmanaged<nint, byte*, int, int>)Find("VNet_NakeSend"))(client, start, size);
    }

    public static int VNet_SetSeed(nint client, uint seed) => ((delegate* unmanaged<nint, uint, int>)Find("VNet_SetSeed"))(client, seed);

    public static int VNet_SetTcpNoDelay(nint client, int flag) => ((delegate* unmanaged<nint, int, int>)Find("VNet_SetTcpNoDelay"))(client, flag);

    public static int VNet_SetPingInterval(nint client, uint interval) => ((delegate* unmanaged<nint, uint, int>)Find("VNet_SetPingInterval"))(client, interval);

    /// <returns>How many round-trip times now stand in the list.</returns>
    public static int VNet_GetRttList(nint client, int[] list, int capacity)
    {
        fixed (int* start = list) return ((delegate* unmanaged<nint, int*, int, int>)Find("VNet_GetRttList"))(client, start, capacity);
    }

    /// <returns>The packet that is being built, command first; 0 if there is none.</returns>
    public static nint VNet_GetPacketData(nint client, out int size)
    {
        fixed (int* count = &size) return ((delegate* unmanaged<nint, int*, nint>)Find("VNet_GetPacketData"))(client, count);
    }

    /// <summary>Sends a whole packet, command first.</summary>
    public static int VNet_SendPacketData(nint client, byte[] data, int size)
    {
        fixed (byte* start = data) return ((delegate* unmanaged<nint, byte*, int, int>)Find("VNet_SendPacketData"))(client, start, size);
    }

    public static int VNet_SetClientMaxPackSize(int size) => ((delegate* unmanaged<int, int>)Find("VNet_SetClientMaxPackSize"))(size);

    public static int VNet_GetClientMaxPackSize() => ((delegate* unmanaged<int>)Find("VNet_GetClientMaxPackSize"))();

    // The library keeps the pointers, so the delegates must live as long.
    static FnLog? _log;
    static FnLogPrint? _logPrint;
    static FnAssert? _assert;

    public static void VNet_SetLogFunc(FnLog callback) => Install("VNet_SetLogFunc", _log = callback);

    public static void VNet_SetLogPrintFunc(FnLogPrint callback) => Install("VNet_SetLogPrintFunc", _logPrint = callback);

    public static void VNet_SetAssertFunc(FnAssert callback) => Install("VNet_SetAssertFunc", _assert = callback);

    static void Install(string entry, Delegate callback) =>
        ((delegate* unmanaged<nint, void>)Find(entry))(Marshal.GetFunctionPointerForDelegate(callback));

    /// <param name="type">A <see cref="VNetObject.TConfigType"/>.</param>
    public static void VNet_SetConfig(int type, uint value) => ((delegate* unmanaged<int, uint, void>)Find("VNet_SetConfig"))(type, value);
}
