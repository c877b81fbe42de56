/*
 * Takes the place of a real connection and writes down, through Probes.Note, what the client would
 * have sent. The members needed for connecting and for building and sending a packet leave a note
 * each, so the order of the notes is the order of the calls. The rest throw, so that a call nobody
 * expected shows as an error and not as a silent gap.
 */
using VTPublic.XQ;

namespace TestModule;

/// <summary>A game connection that notes what is sent.</summary>
class NotedConnection : NetInterface
{
    public void SetProxy(string addr, ushort port) => Probes.Note($"proxy {addr} {port}");
    public void Connect(string ip, int port) => Probes.Note($"connect {ip} {port}");
    public void PacketPrepare(int cmd) => Probes.Note($"packet {cmd}");
    public void PacketAddI(int value, int len) => Probes.Note($"{value} in {len}");
    /// <summary>
    /// Notes the whole array in hex and the length field beside it, so a difference in either shows
    /// in the comparison.
    /// </summary>
    public void PacketAddBinaryS(byte[] s, int len) => Probes.Note($"{Convert.ToHexString(s)} in {len}");
    public void PacketSend() => Probes.Note("send");

    /// <summary>
    /// From here on nothing is supported. Code that begins to use one of these members needs a note
    /// here instead of the exception.
    /// </summary>
    public void SetServerCommandHandler(Action<int> callback) => throw new NotSupportedException();
    public void SetConnectFailHandler(Action callback) => throw new NotSupportedException();
    public void SetErrorHandler(Action callback) => throw new NotSupportedException();
    public void SetSeed(int seed) => throw new NotSupportedException();
    public void NakeSendSeed(int seed) => throw new NotSupportedException();
    public void PacketAddS(string s, int len) => throw new NotSupportedException();
    public void PacketAddSL(string str, int lenSize) => throw new NotSupportedException();
    public int NakedSendBinaryS(byte[] s, int len) => throw new NotSupportedException();
    public int UnpackInt(int len) => throw new NotSupportedException();
    public string UnpackString(int len) => throw new NotSupportedException();
    public byte[]? UnpackBinaryString(int len) => throw new NotSupportedException();
    public string UnpackSL(int lenSize) => throw new NotSupportedException();
    public void Disconnect() => throw new NotSupportedException();
    public bool IsConnected() => throw new NotSupportedException();
    public void ProcessServerCommand() => throw new NotSupportedException();
    public int SetClientMaxPackSize(int size) => throw new NotSupportedException();
    public byte[]? GetPacketData() => throw new NotSupportedException();
}
