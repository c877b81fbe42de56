namespace VTPublic.Purchasing.Public;

/// <summary>How the payment library writes and reads its packets; the game supplies the connection.</summary>
public interface XQNetInterface
{
    void PacketPrepare(int cmd);
    void PacketSend();
    void PacketAddI(int value, int len);
    void PacketAddS(string s, int len);
    void PacketAddBinaryS(byte[] s, int len);
    int UnpackInt(int len);
    string UnpackString(int len);
}
