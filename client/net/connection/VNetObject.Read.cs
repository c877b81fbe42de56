namespace VTPublic.VTNet;

// The packet that is being read, field by field.
public partial class VNetObject
{
    /// <returns>The command of the next packet, which is read from now on; 0 or less if none has come.</returns>
    public int RecvPacket() => pCNetObj == 0 ? -1 : VNetDll.VNet_RecvPacket(pCNetObj);

    /// <summary>Reads from these bytes from now on.</summary>
    public void SetPacketDataForUnpack(byte[] data, int offset, int length)
    {
        if (pCNetObj != 0) VNetDll.VNet_SetPacketDataForUnpack(pCNetObj, data, data.Length, offset, length);
    }

    public int UnpackInt(int len) => pCNetObj == 0 ? 0 : VNetDll.VNet_UnpackInt(pCNetObj, len);

    public long UnpackLong(int len) => pCNetObj == 0 ? 0 : VNetDll.VNet_UnpackLong(pCNetObj, len);

    /// <param name="len">0 for all that is left of the packet.</param>
    public string UnpackString(int len) => Unpack(len, out ReadOnlySpan<byte> field) ? netEncoding.GetString(field) : "";

    /// <summary>A text behind its length, which takes 1 or 2 bytes.</summary>
    public string UnpackSL(int lenSize)
    {
        if (lenSize is not (1 or 2)) return "";

        int size = UnpackInt(lenSize);
        return size == 0 ? "" : UnpackString(size);
    }

    /// <param name="len">0 for all that is left of the packet.</param>
    public byte[] UnpackBinaryS(int len) => Unpack(len, out ReadOnlySpan<byte> field) ? field.ToArray() : emptyByteArray;

    /// <summary>Puts the bytes at the stream's start. Without such a field the stream stays as it is.</summary>
    public void UnpackBinaryS(int len, MemoryStream stream)
    {
        if (Unpack(len, out ReadOnlySpan<byte> field)) Copy(field, stream);
    }

    /// <summary>Gives the buffer a new array; the caller gives both back together.</summary>
    public void UnpackBinarySNoGC(int len, ref PacketBuffer buffer)
    {
        if (pCNetObj == 0 || len < 0) return;

        Unpack(len, out ReadOnlySpan<byte> field);
        Copy(field, buffer);
    }

    unsafe bool Unpack(int len, out ReadOnlySpan<byte> field)
    {
        int size = 0;
        nint start = pCNetObj == 0 || len < 0 ? 0 : VNetDll.VNet_UnpackBinaryS(pCNetObj, len, out size);
        field = new ReadOnlySpan<byte>((void*)start, size);
        return start != 0;
    }
}
