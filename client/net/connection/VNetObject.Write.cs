namespace VTPublic.VTNet;

// The packet that is being built.
public partial class VNetObject
{
    const int C2GS_GAME_PUBLIC = 209;
    const int C2GS_SUB_SPLIT = 5;
    const int LargestPart = 200;

    public int PacketPrepare(int cmd) => pCNetObj == 0 ? -1 : VNetDll.VNet_SendPacketBegin(pCNetObj, cmd);

    public int PacketSend() => pCNetObj == 0 ? -1 : VNetDll.VNet_SendPacketEnd(pCNetObj);

    public void PacketAddI(int num, int len)
    {
        if (pCNetObj != 0) VNetDll.VNet_PacketAddI(pCNetObj, num, len);
    }

    public void PacketAddLong(long num, int len)
    {
        if (pCNetObj != 0) VNetDll.VNet_PacketAddLong(pCNetObj, num, len);
    }

    /// <summary>The text in a field of exactly <paramref name="len"/> bytes.</summary>
    public void PacketAddS(string str, int len)
    {
        if (pCNetObj != 0) AddText(str, netEncoding.GetByteCount(str), len);
    }

    /// <summary>The text behind its length, which takes 1 or 2 bytes.</summary>
    /// <returns>The length, or -1 if it does not fit; then nothing was added.</returns>
    public int PacketAddSL(string str, int lenSize)
    {
        if (pCNetObj == 0 || lenSize is not (1 or 2)) return -1;

        int size = netEncoding.GetByteCount(str);
        if (size >= 1 << (lenSize * 8)) return -1;

        PacketAddI(size, lenSize);
        AddText(str, size, size);
        return size;
    }

    void AddText(string text, int size, int width)
    {
        byte[] bytes = ByteArrayPool.Get(size);
        netEncoding.GetBytes(text, bytes);
        VNetDll.VNet_PacketAddBinaryS(pCNetObj, bytes, size, width);
        ByteArrayPool.Release(bytes);
    }

    /// <param name="len">0 for the whole array.</param>
    public void PacketAddBinaryS(byte[] data, int len)
    {
        if (pCNetObj != 0) VNetDll.VNet_PacketAddBinaryS(pCNetObj, data, data.Length, len == 0 ? data.Length : len);
    }

    public byte[]? GetPacketData() => PacketData(out ReadOnlySpan<byte> data) ? data.ToArray() : null;

    public void GetPacketData(MemoryStream stream)
    {
        if (PacketData(out ReadOnlySpan<byte> data)) Copy(data, stream);
    }

    /// <summary>As <see cref="GetPacketData()"/>, in a buffer that the caller gives back.</summary>
    public PacketBuffer? GetPacketBuffer()
    {
        if (!PacketData(out ReadOnlySpan<byte> data)) return null;

        PacketBuffer buffer = PacketBufferPool.Get();
        Copy(data, buffer);
        return buffer;
    }

    unsafe bool PacketData(out ReadOnlySpan<byte> data)
    {
        int size = 0;
        nint start = pCNetObj == 0 ? 0 : VNetDll.VNet_GetPacketData(pCNetObj, out size);
        data = new ReadOnlySpan<byte>((void*)start, size);
        return start != 0;
    }

    public int SendPacketData(byte[] data) => pCNetObj == 0 ? -1 : VNetDll.VNet_SendPacketData(pCNetObj, data, data.Length);

    public int SendPacketData(MemoryStream stream) => pCNetObj == 0 ? -1 : VNetDll.VNet_SendPacketData(pCNetObj, stream.GetBuffer(), (int)stream.Length);

    /// <summary>
    /// Sends the packet that was built so far in parts of the public command. The last part holds what is left, and is
    /// empty where nothing is. The packet's own command goes in the first one.
    /// </summary>
    public void SplitPacketSend(ushort cmdID)
    {
        PacketBuffer? packet = GetPacketBuffer();
        if (packet == null) return;

        int next = 1, left = packet.Length - 1;
        BeginPart(0);
        PacketAddI(cmdID, 1);
        AddPart(Math.Min(left, LargestPart));
        PacketSend();
        while (left > LargestPart)
        {
            BeginPart(1);
            AddPart(LargestPart);
            PacketSend();
        }
        BeginPart(2);
        if (left > 0) AddPart(left);
        PacketSend();
        PacketBufferPool.Release(packet);

        void AddPart(int size)
        {
            byte[] part = ByteArrayPool.Get(size);
            Array.Copy(packet.Buffer!, next, part, 0, size);
            PacketAddI(size, 1);
            VNetDll.VNet_PacketAddBinaryS(pCNetObj, part, size, size);
            ByteArrayPool.Release(part);
            next += size;
            left -= size;
        }
    }

    void BeginPart(int flag)
    {
        PacketPrepare(C2GS_GAME_PUBLIC);
        PacketAddI(C2GS_SUB_SPLIT, 1);
        PacketAddI(flag, 1);
    }
}
