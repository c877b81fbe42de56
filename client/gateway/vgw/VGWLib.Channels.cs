/*
 * Wraps the native functions for data channels, echo and status. Most wrappers call Find without a
 * name, so their own name becomes the native entry; renaming such a method makes it look for
 * another function. The address is cast to a function pointer whose parameters must match the
 * library's, and arrays and texts are pinned only while the call runs.
 */
using Client;

namespace VTPublic.VGW;

// The library's own data channels. The game's connection does not go through them, and a library may come without.
public static unsafe partial class VGWLib
{
    public static int InitUdp(string jsonParam) => CallWithJson(Find(), jsonParam);

    public static void UnInitUDP() => ((delegate* unmanaged<void>)Find())();

    public static int StartUdp(string ip, ushort port, int roomID) => CallForRoom(Find(), ip, port, roomID);

    public static int StopUdp(string ip, ushort port, int roomID) => CallForRoom(Find(), ip, port, roomID);

    /// <summary>
    /// Takes the entry from its caller, because Find called in here would look for "CallForRoom".
    /// </summary>
    static int CallForRoom(nint entry, string ip, ushort port, int roomID)
    {
        fixed (byte* address = NativeCalls.CText(ip)) return ((delegate* unmanaged<byte*, ushort, int, int>)entry)(address, port, roomID);
    }

    public static int UdpSendTo(byte[] data, uint len, string ip, ushort port, int links)
    {
        // The length is capped so that the library can't read past the array: 100 bytes with a len
        // of 500 are sent as 100. An empty array goes as a null pointer with length 0.
        fixed (byte* bytes = data, address = NativeCalls.CText(ip))
            return ((delegate* unmanaged<byte*, uint, byte*, ushort, int, int>)Find())(bytes, Math.Min(len, (uint)data.Length), address, port, links);
    }

    public static int UdpRecvFrom(byte[] data, uint len, int flag)
    {
        // Here the cap limits what the library may write into the caller's array.
        fixed (byte* bytes = data) return ((delegate* unmanaged<byte*, uint, int, int>)Find())(bytes, Math.Min(len, (uint)data.Length), flag);
    }

    /// <summary>
    /// UDP port first, then TCP; both are ushort, so the compiler won't notice a swap.
    /// </summary>
    public static int SwitchDataChannel(string ip, ushort udpPort, ushort tcpPort)
    {
        fixed (byte* address = NativeCalls.CText(ip)) return ((delegate* unmanaged<byte*, ushort, ushort, int>)Find())(address, udpPort, tcpPort);
    }

    /// <summary>
    /// The native parameter is declared as an int, so the bool is turned into 1 or 0.
    /// </summary>
    public static int SwitchControl(bool isOpen) => ((delegate* unmanaged<int, int>)Find())(isOpen ? 1 : 0);

    public static int GetAddress(byte[] ip, int length, nint port)
    {
        // Only ip is pinned here; port is passed on as it is, so memory it points to must stay
        // valid through the call.
        fixed (byte* address = ip) return ((delegate* unmanaged<byte*, int, nint, int>)Find())(address, Math.Min(length, ip.Length), port);
    }

    public static int StartEcho(string jsonParam) => CallWithJson(Find(), jsonParam);

    public static int EchoControl(int type, string ip, ushort udpPort, ushort tcpPort, string jsonParam) => CallForLine(Find(), type, ip, udpPort, tcpPort, jsonParam);

    public static int EchoRealServerControl(bool isEcho) => ((delegate* unmanaged<int, int>)Find())(isEcho ? 1 : 0);

    public static int GetStatus(int type, int status, byte[] info, int length)
    {
        fixed (byte* text = info) return ((delegate* unmanaged<int, int, byte*, int, int>)Find())(type, status, text, Math.Min(length, info.Length));
    }

    public static int SetStatus(int type, int status, string info)
    {
        fixed (byte* text = NativeCalls.CText(info)) return ((delegate* unmanaged<int, int, byte*, int>)Find())(type, status, text);
    }

    /// <exception cref="NotSupportedException">Always: the record has no native form.</exception>
    public static int GetTargetServers(string jsonParam, VgwServer server, int count) =>
        throw new NotSupportedException($"A {nameof(VgwServer)} can't be handed to \"{nameof(GetTargetServers)}\"");
}
