/*
 * Links the client and the module in both directions. VuzozInvoke passes calls and callbacks to a
 * class of the module through ModuleClass, while VuZozWrap forwards to the client's binding of the
 * native library. As both sides share one connection, a packet must be built from PacketPrepare to
 * PacketSend, or read after FetchPackData, without calls of the other side in between.
 */
using VTPublic;
using Library = VTPublic.Vuzoz.VuZozWrap;

namespace VTHFPublic.Vuzoz;

/// <summary>The module's side of the messenger.</summary>
public static class VuzozInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.VuzozHFInvoke");

    public static void Init(string logPath) => HotFixClass.Tell([logPath]);
    /// <summary>
    /// The only call here that brings back a value, hence Ask and not Tell.
    /// </summary>
    public static int GetYHID() => HotFixClass.Ask<int>([]);
    public static void C2SRequestFriendIdList() => HotFixClass.Tell([]);
    public static void C2SRequestFriendDetail(List<int> lIdList) => HotFixClass.Tell([lIdList]);
    public static void ConnectGetFriendIdList(Action<int, int[]> cbFunc) => HotFixClass.Tell([cbFunc]);
    /// <summary>
    /// The dictionary holds this namespace's YHFriendReturn. Dictionary is not covariant, so a
    /// handler written for the client's base type does not fit here, although the one class derives
    /// from the other.
    /// </summary>
    public static void ConnectGetFriendDetail(Action<Dictionary<int, YHFriendReturn>> cbFunc) => HotFixClass.Tell([cbFunc]);
}

/// <summary>A friend, as the module's side hands him out.</summary>
public class YHFriendReturn : VTPublic.Vuzoz.YHFriendReturn;

/// <summary>The native library for the module. Its connection and its packets are the same as the client's.</summary>
public static class VuZozWrap
{
    public const string IMNETDLL = Library.IMNETDLL;

    public static bool OpenLog(string file_name) => Library.OpenLog(file_name);
    public static bool ConnectNsAsync(string ip, uint port) => Library.ConnectNsAsync(ip, port);
    /// <summary>
    /// Ends the client's connection as well, while Net goes on holding its object.
    /// </summary>
    public static bool UnConnectNsServer() => Library.UnConnectNsServer();
    /// <summary>
    /// Changes the key for the client's packets too.
    /// </summary>
    public static bool SetNsCryptKey(string key_hex) => Library.SetNsCryptKey(key_hex);
    public static bool Exit() => Library.Exit();
    public static bool PacketPrepare(ushort cmd) => Library.PacketPrepare(cmd);
    public static bool PacketAddInt(long v, uint bytes) => Library.PacketAddInt(v, bytes);
    public static bool PacketAddUInt(ulong v, uint bytes) => Library.PacketAddUInt(v, bytes);
    public static bool PacketAddBin(string v, uint len) => Library.PacketAddBin(v, len);
    public static bool PacketAddString(string v, uint len) => Library.PacketAddString(v, len);
    public static bool PacketSend() => Library.PacketSend();
    /// <summary>
    /// Moves on in the same packets that VuZoz reads each frame, so one fetched here does not reach
    /// NetDataMgr.
    /// </summary>
    public static bool FetchPackData(out short cmd) => Library.FetchPackData(out cmd);
    public static bool UnpackInt(out int v, uint bytes) => Library.UnpackInt(out v, bytes);
    public static bool UnpackUInt(out uint v, uint bytes) => Library.UnpackUInt(out v, bytes);
    /// <summary>
    /// Returns false without a call to the library if the size is greater than the buffer's length.
    /// </summary>
    public static bool UnpackBin(byte[]? input_buffer, uint input_size) => Library.UnpackBin(input_buffer, input_size);
    public static int GetNsConnectStatus() => Library.GetNsConnectStatus();
}
