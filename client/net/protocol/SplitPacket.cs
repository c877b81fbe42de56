using System.Buffers.Binary;
using VTPublic.XQ;

namespace VTPublic;

/// <summary>
/// Collects a long packet field by field and sends it in parts of the public command. There is one for all: collect and
/// send a packet before the next one begins.
/// </summary>
public class SplitPacket : Singleton<SplitPacket>
{
    const int C2GS_GAME_PUBLIC = 209;
    const int C2GS_SUB_SPLIT = 5;
    const int LargestPart = 200;

    readonly List<byte> byteBuff = [];
    NetInterface? netObj;
    bool _misleads;    // the server would read on from the wrong place

    public void GetNetInstance() => netObj = NetClientMgr.Instance.GetNetInstance();

    /// <summary>Readies the connection; the parts are packets of their own.</summary>
    public void PacketPrepare(int cmd)
    {
        GetNetInstance();
        netObj?.PacketPrepare(cmd);
    }

    public bool IsConnected()
    {
        GetNetInstance();
        return netObj?.IsConnected() ?? false;
    }

    public void ClearPacketData()
    {
        byteBuff.Clear();
        _misleads = false;
    }

    /// <param name="len">1, 2 or 4 bytes; nothing is added for any other.</param>
    public void SplitPacketAddI(int data, int len)
    {
        if (len != 8) SplitPacketAddLong(data, len);
    }

    /// <param name="len">1, 2, 4 or 8 bytes; nothing is added for any other.</param>
    public void SplitPacketAddLong(long data, int len)
    {
        if (len is not (1 or 2 or 4 or 8)) return;

        Span<byte> bytes = stackalloc byte[8];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, data);
        byteBuff.AddRange(bytes[..len]);
    }

    /// <summary>The text behind its length in bytes. If the length does not fit, the whole packet will not be sent.</summary>
    public void SplitPacketAddSL(string data, int len)
    {
        var text = new WireText("a text", data, len);
        _misleads |= !WireText.Fit(text);
        SplitPacketAddI(text.Bytes.Length, len);
        byteBuff.AddRange(text.Bytes);
    }

    /// <param name="len">Without effect: all bytes are added.</param>
    public void SplitPacketAddBinaryS(byte[] s, int len) => byteBuff.AddRange(s);

    public List<byte> GetPacketData() => byteBuff;

    /// <summary>The last part is always empty. Without a connection the packet is dropped.</summary>
    public void SplitPacketSend(int cmd)
    {
        GetNetInstance();
        if (netObj is { } net && !_misleads) SendParts(byteBuff, cmd, () => net.PacketPrepare(C2GS_GAME_PUBLIC), net.PacketAddI, net.PacketAddBinaryS, net.PacketSend);
        ClearPacketData();
    }

    /// <summary>Takes the connection's operations one by one, since the payment library has an interface of its own for them.</summary>
    internal static void SendParts(List<byte> payload, int cmd, Action preparePublic, Action<int, int> addI, Action<byte[], int> addBinary, Action send)
    {
        const int First = 0, Further = 1, End = 2;

        void Begin(int flag)
        {
            preparePublic();
            addI(C2GS_SUB_SPLIT, 1);
            addI(flag, 1);
        }

        foreach ((int place, byte[] part) in payload.Chunk(LargestPart).DefaultIfEmpty([]).Index())
        {
            Begin(place == 0 ? First : Further);
            if (place == 0) addI(cmd, 1);
            addI(part.Length, 1);
            if (part.Length > 0) addBinary(part, part.Length);
            send();
        }
        Begin(End);
        send();
    }
}
