using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Engine;

namespace StandIns;

/// <summary>"vnet", the native socket library. One thread at a time; what it points to holds until the next call with the same client.</summary>
static unsafe class VNet
{
    static readonly Dictionary<nint, PacketClient> Clients = [];
    static nint _lastClient;

    [UnmanagedCallersOnly]
    static void VNet_Init() { }

    [UnmanagedCallersOnly]
    static nint VNet_NewNetClient()
    {
        Clients.Add(++_lastClient, new PacketClient());
        return _lastClient;
    }

    [UnmanagedCallersOnly]
    static void VNet_DestroyNetClient(nint client)
    {
        if (Clients.Remove(client, out PacketClient? removed)) removed.Close();
    }

    [UnmanagedCallersOnly]
    static int VNet_ConnectTcp(nint client, byte* host, ushort port) => Clients[client].ConnectTcp(Text(host), port);

    [UnmanagedCallersOnly]
    static int VNet_ConnectUdp(nint client, byte* host, ushort port) => Clients[client].ConnectUdp(Text(host), port);

    [UnmanagedCallersOnly]
    static void VNet_SetProxy(nint client, byte* host, ushort port) => Clients[client].Proxy = (Text(host), port);

    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    [UnmanagedCallersOnly]
    static int VNet_IsConnected(nint client) => (int)Clients[client].State;

    [UnmanagedCallersOnly]
    static int VNet_SendAll(nint client) => Clients[client].SendAll();

    [UnmanagedCallersOnly]
    static int VNet_RecvAll(nint client) => Clients[client].ReceiveAll();

    [UnmanagedCallersOnly]
    static void VNet_Process(nint client) => Clients[client].Process();

    [UnmanagedCallersOnly]
    static int VNet_SendPacketBegin(nint client, int command)
    {
        Clients[client].Begin((byte)command);
        return 0;
    }

    [UnmanagedCallersOnly]
    static int VNet_SendPacketEnd(nint client) => Clients[client].SendBuilt();

    [UnmanagedCallersOnly]
    static int VNet_PacketAddI(nint client, int value, int width) => Clients[client].Add(value, width);

    [UnmanagedCallersOnly]
    static int VNet_PacketAddLong(nint client, long value, int width) => Clients[client].Add(value, width);

    [UnmanagedCallersOnly]
    static int VNet_PacketAddBinaryS(nint client, byte* data, int size, int width) => Clients[client].Add(new ReadOnlySpan<byte>(data, size), width);

    [UnmanagedCallersOnly]
    static byte* VNet_GetPacketData(nint client, int* size) => Point(Clients[client].Built, size);

    [UnmanagedCallersOnly]
    static int VNet_SendPacketData(nint client, byte* data, int size) => Clients[client].SendPacket(new ReadOnlySpan<byte>(data, size));

    [UnmanagedCallersOnly]
    static int VNet_NakeSend(nint client, byte* data, int size) => Clients[client].SendNaked(new ReadOnlySpan<byte>(data, size));

    [UnmanagedCallersOnly]
    static int VNet_RecvPacket(nint client) => Clients[client].Receive();

    [UnmanagedCallersOnly]
    static int VNet_SetPacketDataForUnpack(nint client, byte* data, int size, int offset, int length)
    {
        if (offset < 0 || length < 0 || length > size - offset) return -1;

        Clients[client].Read(new ReadOnlySpan<byte>(data + offset, length));
        return 0;
    }

    [UnmanagedCallersOnly]
    static int VNet_UnpackInt(nint client, int width) => (int)Clients[client].ReadInteger(width);

    [UnmanagedCallersOnly]
    static long VNet_UnpackLong(nint client, int width) => Clients[client].ReadInteger(width);

    [UnmanagedCallersOnly]
    static byte* VNet_UnpackBinaryS(nint client, int width, int* size) =>
        Clients[client].TryRead(width, out ReadOnlySpan<byte> field) ? Point(field, size) : Point(default, size);

    /// <summary>The bytes lie in pinned memory.</summary>
    static byte* Point(ReadOnlySpan<byte> bytes, int* size)
    {
        *size = bytes.Length;
        return (byte*)Unsafe.AsPointer(ref MemoryMarshal.GetReference(bytes));
    }

    /// <summary>The number changes no byte: there is no cipher here.</summary>
    [UnmanagedCallersOnly]
    static int VNet_SetSeed(nint client, uint seed) => 0;

    [UnmanagedCallersOnly]
    static int VNet_SetTcpNoDelay(nint client, int flag)
    {
        Clients[client].SetNoDelay(flag != 0);
        return 0;
    }

    [UnmanagedCallersOnly]
    static int VNet_SetPingInterval(nint client, uint interval)
    {
        Clients[client].PingInterval = interval;
        return 0;
    }

    [UnmanagedCallersOnly]
    static int VNet_GetRttList(nint client, int* list, int capacity) => Clients[client].GetRoundTrips(new Span<int>(list, capacity));

    [UnmanagedCallersOnly]
    static int VNet_SetClientMaxPackSize(int size)
    {
        if (size > 0) PacketClient.LargestPacket = size;
        return PacketClient.LargestPacket;
    }

    [UnmanagedCallersOnly]
    static int VNet_GetClientMaxPackSize() => PacketClient.LargestPacket;

    [UnmanagedCallersOnly]
    static void VNet_SetConfig(int type, uint value) => NetConfig.Set(type, value);

    static delegate* unmanaged<byte*, byte*, void> _log;

    [UnmanagedCallersOnly]
    static void VNet_SetLogFunc(delegate* unmanaged<byte*, byte*, void> callback) => _log = callback;

    internal static void Log(string text)
    {
        if (_log == null)
        {
            EngineLog.LogWarning("vnet: " + text);
            return;
        }
        fixed (byte* file = "client\0"u8, line = Encoding.UTF8.GetBytes(text + '\0')) _log(file, line);
    }

    /// <summary>Neither is ever called: what there is to say goes to the log.</summary>
    [UnmanagedCallersOnly]
    static void VNet_SetLogPrintFunc(delegate* unmanaged<byte*, void> callback) { }

    [UnmanagedCallersOnly]
    static void VNet_SetAssertFunc(delegate* unmanaged<int, byte*, void> callback) { }
}
