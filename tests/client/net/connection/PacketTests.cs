/*
 * Compares the bytes of the client's packets with what the server gets, and reads fields back from
 * given bytes. The constructor hooks into two features of the server, 5 for the parts of split
 * packets and 99 for whole ones, and both note what came in _received. A test ends its last packet
 * with a known number, and Received waits for that number before it hands out the notes. The
 * server's handlers share _received with the test, so it is used under its lock.
 */
using Peers;
using VTPublic;
using VTPublic.VTNet;
using VTPublic.XQ;

namespace ClientTests;

/// <summary>What stands in the packets that the server gets.</summary>
public sealed class PacketTests : ConnectionTest
{
    /// <summary>Those of the public command, from the byte behind it on.</summary>
    readonly List<byte[]> _received = [];

    readonly NetClient _client;

    public PacketTests()
    {
        // The server's own handler for parts is kept and called below, because it puts the whole
        // packet together, which then arrives at feature 99.
        var join = Server.Features[5];
        Server.Features[5] = (session, packet) =>
        {
            byte[] part = [5, .. packet.Bytes(packet.Left)];
            lock (_received) _received.Add(part);
            // Copying the bytes has used up the first reader, so the handler gets a new one over
            // the copy, starting behind the added 5.
            join(session, new PacketReader(part.AsMemory(1)));
        };
        Server.Features[99] = (_, packet) =>
        {
            lock (_received) _received.Add([99, .. packet.Bytes(packet.Left)]);
        };
        _client = NewClient();
        Connect(_client);
        XQInterfaceMgr.Instance.SetNetInstance(_client);
        NetClientMgr.Instance.SetNetInstance(new VTNetClient());
    }

    /// <summary>
    /// Begins a packet with 209 and the feature 99 in one byte, which leads it to the constructor's
    /// handler. What that notes starts with 63, the hexadecimal 99.
    /// </summary>
    void Prepare()
    {
        _client.PacketPrepare(209);
        _client.PacketAddI(99, 1);
    }

    /// <summary>Waits for the packet that ends with this field, and gives all that came.</summary>
    byte[][] Received(int last)
    {
        // The newest note must be a whole packet whose last four bytes are the number: Received(1)
        // waits for 01 00 00 00. A test therefore has to send that packet last, with this field at
        // its end.
        StepUntil(() =>
        {
            lock (_received) return _received.Count > 0 && _received[^1] is [99, .. var fields] && fields.AsSpan().EndsWith(BitConverter.GetBytes(last));
        });
        lock (_received) return [.. _received];
    }

    [Fact]
    public void Fields_have_the_width_asked_for()
    {
        Prepare();
        _client.PacketAddI(-2, 1);
        // Two bytes hold just the low part of 0x12345, which is 0x2345 and goes out as 45 23.
        _client.PacketAddI(0x12345, 2);
        _client.PacketAddLong(-3, 8);
        // A text of fixed width is filled up with zeros, e7 be bd 00 00, or cut off, as "long" is
        // to "lo" in the next line.
        _client.PacketAddS("羽", 5);
        _client.PacketAddS("long", 2);
        _client.PacketAddSL("", 1);
        _client.PacketAddSL("羽", 2);
        // Neither this width nor the 256 bytes of the next text, one more than a single length
        // byte can tell, adds anything: 0708 follows directly behind e7bebd.
        _client.PacketAddSL("none", 3);
        _client.PacketAddSL(new string('a', 256), 1);
        _client.PacketAddBinaryS([7, 8], 0);
        _client.PacketAddI(1, 4);
        _client.PacketSend();
        Assert.Equal("63" + "fe" + "4523" + "fdffffffffffffff" + "e7bebd0000" + "6c6f" + "00" + "0300e7bebd" + "0708" + "01000000", Convert.ToHexStringLower(Received(1)[0]));
    }

    [Fact]
    public void Naked_bytes_end_with_their_array()
    {
        // Naked bytes go out as they stand, so Frames has to frame them, while SendPacketData does
        // that itself. A length of 100 is cut down to the array, and -1 sends nothing, which is
        // why 02 is missing below.
        _client.NakedSendBinaryS(Frames("d16301000000"), 100);
        _client.NakedSendBinaryS(Frames("d16302000000"), -1);
        _client.SendPacketData(Convert.FromHexString("d16303000000"));
        Assert.Equal(["6301000000", "6303000000"], Received(3).Select(Convert.ToHexStringLower));
    }

    /// <summary>
    /// 255 and 65535 are the greatest lengths that one and two bytes can tell.
    /// </summary>
    [Theory]
    [InlineData(1, 255)]
    [InlineData(2, 65535)]
    public void Longest_text_behind_a_length(int width, int length)
    {
        string text = new('a', length);
        Prepare();
        _client.PacketAddSL(text, width);
        _client.PacketAddI(1, 4);
        _client.PacketSend();
        Assert.Equal(text, new PacketReader(Received(1)[0].AsMemory(1)).LongText(width));
    }

    [Fact]
    public void Fields_are_read_in_order_and_never_beyond_the_end()
    {
        byte[] fields = [0xaa, 200, 0xfe, 0xff, 0xfe, 0xff, 0xff, 0xff, 3, 0xe7, 0xbe, 0xbd, 0, 1, 2, 3, 0xbb];
        // The readable stretch starts at 200 and ends with the 3 before 0xbb. The bytes aa and bb
        // lie outside it and must not turn up in a result.
        _client.SetPacketDataForUnpack(fields, 1, fields.Length - 2);
        // One and two bytes are read without a sign, four with one: fe ff gives 65534, but fe ff
        // ff ff gives -2.
        Assert.Equal((200, 65534, -2), (_client.UnpackInt(1), _client.UnpackInt(2), _client.UnpackInt(4)));
        // A length of three bytes does not exist and takes nothing, so the next call still finds
        // the 3 in front of its text. The last call reads the length 0.
        Assert.Equal(("", "羽", ""), (_client.UnpackSL(3), _client.UnpackSL(1), _client.UnpackSL(1)));
        // Three bytes are left. Asking for four, or for -1, gives an empty result and moves
        // nothing on, so 1 and 2 can still be read below.
        Assert.Equal(([], [], 0), (_client.UnpackBinaryString(4)!, _client.UnpackBinaryString(-1)!, _client.UnpackInt(4)));
        PacketBuffer buffer = PacketBufferPool.Get();
        _client.UnpackBinaryStringNoGC(2, ref buffer);
        Assert.Equal([1, 2], buffer.Buffer![..buffer.Length]);
        PacketBufferPool.Release(buffer);
        // Width 0 takes all that is left, here the single byte 3, and then nothing.
        Assert.Equal(("\u0003", ""), (_client.UnpackString(0), _client.UnpackString(0)));
    }

    /// <summary>What follows 209, 99 in a packet of so many bytes; it ends with the size.</summary>
    static byte[] Payload(int size)
    {
        byte[] payload = new byte[size - 2];
        // Steps of 7 repeat only after 256 bytes, so a part of up to 200 bytes that is lost or
        // misplaced shows up in the comparison.
        for (int i = 0; i < payload.Length; i++) payload[i] = (byte)(i * 7);
        BitConverter.GetBytes(size).CopyTo(payload, payload.Length - 4);
        return payload;
    }

    /// <summary>The parts up to the bytes that they carry, and the whole packet behind them.</summary>
    static void AssertParts(string[] heads, int size, byte[][] received)
    {
        // A first part has four bytes in front of its data: 5, 0, the command 209 and the length.
        // Later parts have three, and an empty last part is just 5, 2. That one falls through to
        // the fourth case, because the third needs another byte.
        Assert.Equal([.. heads, "63"], received.Select(part => Convert.ToHexStringLower(part, 0, part switch
        {
            [5, 0, ..] => 4,
            [5, 1, ..] => 3,
            [5, 2, _, ..] => 3,
            [5, ..] => 2,
            _ => 1,
        })));
        // The length that a part tells must match the bytes it carries: 0500d1c8 has 200 behind
        // its 4, thus 204 in all.
        Assert.All(received[..^1], part => Assert.Equal(part[1] == 0 ? part[3] + 4 : part.Length == 2 ? 2 : part[2] + 3, part.Length));
        Assert.Equal(Payload(size), received[^1][1..]);
    }

    /// <summary>
    /// The command travels in the first part's head, so 402 bytes leave 401 to carry: 200, 200 and
    /// 1. With 201 the first part takes everything and the last one is empty.
    /// </summary>
    [Theory]
    [InlineData(151, "0500d196", "0502")]
    [InlineData(201, "0500d1c8", "0502")]
    [InlineData(401, "0500d1c8", "0502c8")]
    [InlineData(402, "0500d1c8", "0501c8", "050201")]
    public void Built_packet_goes_in_parts_of_which_the_last_holds_the_rest(int size, params string[] heads)
    {
        Prepare();
        _client.PacketAddBinaryS(Payload(size), 0);
        _client.SplitPacketSend(209);
        _client.SplitPacketSend(209);    // nothing is being built any more
        AssertParts(heads, size, Received(size));
    }

    /// <summary>
    /// Here the last part never carries data: 451 bytes go as 200, 200 and 50, with an empty one
    /// behind them.
    /// </summary>
    [Theory]
    [InlineData(201, "0500d1c8", "0502")]
    [InlineData(202, "0500d1c8", "050101", "0502")]
    [InlineData(451, "0500d1c8", "0501c8", "050132", "0502")]
    public void Collected_packet_goes_in_parts_of_which_the_last_is_empty(int size, params string[] heads)
    {
        SplitPacket split = SplitPacket.Instance;
        split.SplitPacketAddI(99, 1);
        split.SplitPacketAddI(99, 3);    // no such width
        split.SplitPacketAddBinaryS(Payload(size), 0);
        split.SplitPacketSend(209);
        // Sending has to empty the collector, or the next packet would begin with these bytes.
        Assert.Empty(split.GetPacketData());
        AssertParts(heads, size, Received(size));
    }

    [Fact]
    public void Collected_text_that_its_length_cannot_tell_is_not_sent()
    {
        SplitPacket split = SplitPacket.Instance;
        split.SplitPacketAddSL(new string('a', 300), 1);
        // The text is collected all the same, 300 bytes behind one length byte, which keeps only
        // 300 - 256 = 44.
        Assert.Equal((301, 44), (split.GetPacketData().Count, split.GetPacketData()[0]));
        split.SplitPacketSend(209);
        Assert.Contains("Error: Packet not sent: a text has 300 bytes", Logged);

        // These are 300 characters but 900 bytes in UTF-8, and the length counts bytes.
        string suggestion = string.Concat(Enumerable.Repeat("羽毛球", 100));
        split.SplitPacketAddI(99, 1);
        split.SplitPacketAddSL(suggestion, 2);
        split.SplitPacketAddLong(1, 4);
        split.SplitPacketSend(209);
        byte[][] received = Received(1);
        Assert.Equal(suggestion, new PacketReader(received[^1].AsMemory(1)).LongText(2));
        Assert.Equal(7, received.Length);    // 907 bytes in 5 parts, an empty one, and the whole
    }
}
