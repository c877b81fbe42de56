/*
 * Passes the packet and socket calls of a connection on to netObj. Once that is null, senders do
 * nothing, and readers give 0, an empty text, null or the caller's stream as it was. A packet is
 * built by PacketPrepare, then the fields, then PacketSend; a received one is unpacked field by
 * field in the order of the wire.
 */
namespace VTPublic.VTNet;

// Packets, as VNetObject has them. After the end all this does nothing.
public partial class NetClient
{
    public void PacketPrepare(int cmd) => netObj?.PacketPrepare(cmd);

    public void PacketSend() => netObj?.PacketSend();

    public void PacketAddI(int num, int len) => netObj?.PacketAddI(num, len);

    public void PacketAddLong(long num, int len) => netObj?.PacketAddLong(num, len);

    public void PacketAddS(string str, int len) => netObj?.PacketAddS(str, len);

    public void PacketAddSL(string str, int lenSize) => netObj?.PacketAddSL(str, lenSize);

    public void PacketAddBinaryS(byte[] data, int len) => netObj?.PacketAddBinaryS(data, len);

    public void SplitPacketSend(ushort cmdID) => netObj?.SplitPacketSend(cmdID);

    public void SendPacketData(byte[] data) => netObj?.SendPacketData(data);

    public void SendPacketData(MemoryStream stream) => netObj?.SendPacketData(stream);

    public void NakedSendBinaryS(byte[] data, int len) => netObj?.NakeSend(data, len);

    public void NakeSendSeed(int seed) { }

    /// <summary>
    /// In C#'s default unchecked context a negative seed keeps its bits: -1 becomes 4294967295.
    /// </summary>
    public void SetSeed(int seed) => netObj?.SetSeed((uint)seed);

    public void SetTcpNoDelay(int flag) => netObj?.SetTcpNoDelay(flag);

    public void SetPingInterval(uint interval) => netObj?.SetPingInterval(interval);

    public byte[]? GetPacketData() => netObj?.GetPacketData();

    /// <summary>
    /// Returns the caller's own stream in either case, so the result is not null after the end.
    /// </summary>
    public MemoryStream GetPacketData(MemoryStream stream)
    {
        netObj?.GetPacketData(stream);
        return stream;
    }

    public void SetPacketDataForUnpack(byte[] data, int offset, int length) => netObj?.SetPacketDataForUnpack(data, offset, length);

    /// <summary>
    /// A 0 can be a value that was sent or the sign of an ended connection. A handler that
    /// disconnects halfway through a packet gets 0 for the numbers it reads after that.
    /// </summary>
    public int UnpackInt(int len) => netObj?.UnpackInt(len) ?? 0;

    public string UnpackString(int len) => netObj?.UnpackString(len) ?? "";

    public string UnpackSL(int lenSize) => netObj?.UnpackSL(lenSize) ?? "";

    public byte[]? UnpackBinaryString(int len) => netObj?.UnpackBinaryS(len);

    public MemoryStream UnpackBinaryString(int len, MemoryStream stream)
    {
        netObj?.UnpackBinaryS(len, stream);
        return stream;
    }

    /// <summary>
    /// After the end the buffer stays as the caller passed it, so old content in it is not a new
    /// packet.
    /// </summary>
    public void UnpackBinaryStringNoGC(int len, ref PacketBuffer buffer) => netObj?.UnpackBinarySNoGC(len, ref buffer);

    public int[]? GetRttList() => netObj?.GetRttList();

    public IntArrayBuffer? GetRttListBuffer() => netObj?.GetRttListBuffer();

    /// <summary>
    /// Static, like the two below: it goes to VNetObject itself and needs no open connection.
    /// </summary>
    public static int SetClientMaxPackSize(int size) => VNetObject.SetClientMaxPackSize(size);

    public static int GetClientMaxPackSize() => VNetObject.GetClientMaxPackSize();

    public static void SetConfig(VNetObject.TConfigType type, uint value) => VNetObject.SetConfig(type, value);
}
