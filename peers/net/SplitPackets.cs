namespace Peers;

/// <summary>Long packets come in parts of up to 200 bytes.</summary>
static class SplitPackets
{
    const int Largest = 1 << 20;

    /// <summary>First: 0, the packet's command, a length and bytes. Middle: 1, a length and bytes. Last: 2, and the same or nothing.</summary>
    internal static void Handle(Session session, PacketReader part)
    {
        int flag = part.Integer(1);
        if (flag == 0) session.Parts.Clear();
        if (flag == 0) session.Parts.Add((byte)part.Integer(1));
        if (part.Left > 0) session.Parts.AddRange(part.Bytes(part.Integer(1)));
        if (session.Parts.Count > Largest) throw new InvalidDataException($"A packet in parts has more than {Largest} bytes");
        if (flag != 2) return;

        byte[] whole = [.. session.Parts];
        session.Parts.Clear();
        session.Server.Handle(session, whole);
    }
}
