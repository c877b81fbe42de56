namespace VTPublic.XQ;

/// <summary>One connection to the game server, as the feature modules see it. Packets are written and read field by field.</summary>
public interface NetInterface
{
    void SetProxy(string addr, ushort port);
    /// <summary>The callback gets the command of each packet and reads the fields before it returns.</summary>
    void SetServerCommandHandler(Action<int> callback);
    void SetConnectFailHandler(Action callback);
    /// <summary>Called when a connection ends, by whatever cause.</summary>
    void SetErrorHandler(Action callback);
    void SetSeed(int seed);
    void NakeSendSeed(int seed);
    void PacketPrepare(int cmd);
    /// <param name="len">1, 2 or 4 bytes.</param>
    void PacketAddI(int value, int len);
    void PacketAddS(string s, int len);
    /// <param name="len">0 means the whole array.</param>
    void PacketAddBinaryS(byte[] s, int len);
    void PacketAddSL(string str, int lenSize);
    void PacketSend();
    int NakedSendBinaryS(byte[] s, int len);
    int UnpackInt(int len);
    string UnpackString(int len);
    byte[]? UnpackBinaryString(int len);
    string UnpackSL(int lenSize);
    void Connect(string ip, int port);
    void Disconnect();
    bool IsConnected();
    void ProcessServerCommand();
    int SetClientMaxPackSize(int size);
    byte[]? GetPacketData();
}
