using System.Text;
using Engine;

namespace VTPublic.VTNet;

/// <summary>
/// A client of the socket library, with the packet that is being built and the one that is being read. Once it has been
/// destroyed, all it does is answer with nothing, -1 or 0.
/// </summary>
public partial class VNetObject
{
    const int RttCapacity = 10;

    static readonly byte[] emptyByteArray = [];
    static readonly int[] emptyIntArray = [];

    nint pCNetObj = VNetDll.VNet_NewNetClient();
    Encoding netEncoding = Encoding.UTF8;

    public Encoding NetEncoding
    {
        get => netEncoding;
        set => netEncoding = value;
    }

    ~VNetObject()
    {
        nint client = pCNetObj;
        if (client != 0) App.Post(() => VNetDll.VNet_DestroyNetClient(client));    // not from this thread
    }

    public void Destroy()
    {
        if (pCNetObj == 0) return;

        VNetDll.VNet_DestroyNetClient(pCNetObj);
        pCNetObj = 0;
        GC.SuppressFinalize(this);
    }

    public int ConnectTcp(string host, ushort port) => pCNetObj == 0 ? -1 : VNetDll.VNet_ConnectTcp(pCNetObj, host, port);

    public int ConnectUdp(string host, ushort port) => pCNetObj == 0 ? -1 : VNetDll.VNet_ConnectUdp(pCNetObj, host, port);

    public void SetProxy(string addr, ushort port)
    {
        if (pCNetObj != 0) VNetDll.VNet_SetProxy(pCNetObj, addr, port);
    }

    /// <returns>1 connected, -1 not to be reached, -2 ended, anything else: still on its way.</returns>
    public int IsConnected() => pCNetObj == 0 ? -1 : VNetDll.VNet_IsConnected(pCNetObj);

    public int SendAll() => pCNetObj == 0 ? -1 : VNetDll.VNet_SendAll(pCNetObj);

    public int RecvAll() => pCNetObj == 0 ? -1 : VNetDll.VNet_RecvAll(pCNetObj);

    public void Process()
    {
        if (pCNetObj != 0) VNetDll.VNet_Process(pCNetObj);
    }

    /// <param name="len">No more than the array holds is sent.</param>
    public void NakeSend(byte[] data, int len)
    {
        if (pCNetObj != 0) VNetDll.VNet_NakeSend(pCNetObj, data, Math.Clamp(len, 0, data.Length));
    }

    public void SetSeed(uint seed)
    {
        if (pCNetObj != 0) VNetDll.VNet_SetSeed(pCNetObj, seed);
    }

    /// <summary>The library wants no seed outside its packets.</summary>
    public int NakeSendSeed(int seed) => -1;

    public int SetTcpNoDelay(int flag) => pCNetObj == 0 ? -1 : VNetDll.VNet_SetTcpNoDelay(pCNetObj, flag);

    public int SetPingInterval(uint interval) => pCNetObj == 0 ? -1 : VNetDll.VNet_SetPingInterval(pCNetObj, interval);

    /// <summary>The last round-trip times in milliseconds.</summary>
    public int[] GetRttList()
    {
        if (pCNetObj == 0) return emptyIntArray;

        int[] list = new int[RttCapacity];
        return list[..VNetDll.VNet_GetRttList(pCNetObj, list, list.Length)];
    }

    /// <summary>As <see cref="GetRttList"/>, in a buffer that the caller gives back.</summary>
    public IntArrayBuffer GetRttListBuffer()
    {
        IntArrayBuffer buffer = IntArrayBufferPool.Get();
        buffer.Buffer = IntArrayPool.Get(pCNetObj == 0 ? 0 : RttCapacity);
        buffer.Length = pCNetObj == 0 ? 0 : VNetDll.VNet_GetRttList(pCNetObj, buffer.Buffer, RttCapacity);
        return buffer;
    }

    public static int SetClientMaxPackSize(int size) => VNetDll.VNet_SetClientMaxPackSize(size);

    public static int GetClientMaxPackSize() => VNetDll.VNet_GetClientMaxPackSize();

    public static void SetConfig(TConfigType type, uint value) => VNetDll.VNet_SetConfig((int)type, value);

    static void Copy(ReadOnlySpan<byte> bytes, MemoryStream stream)
    {
        stream.SetLength(bytes.Length);
        bytes.CopyTo(stream.GetBuffer());
    }

    static void Copy(ReadOnlySpan<byte> bytes, PacketBuffer buffer)
    {
        buffer.Buffer = ByteArrayPool.Get(bytes.Length);
        buffer.Length = bytes.Length;
        bytes.CopyTo(buffer.Buffer);
    }
}
