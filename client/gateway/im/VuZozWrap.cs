using System.Runtime.CompilerServices;
using Client;

namespace VTPublic.Vuzoz;

/// <summary>The native library of the account platform's messenger. It keeps one connection for the process. Main thread only.</summary>
public static unsafe class VuZozWrap
{
    public const string IMNETDLL = "VuZoz";

    static nint Find([CallerMemberName] string entry = "") => NativeCalls.Find(IMNETDLL, entry);

    public static bool OpenLog(string file_name) => Call(Find(), file_name);

    /// <returns>Whether an attempt has begun. The status tells how it ends.</returns>
    public static bool ConnectNsAsync(string ip, uint port) => Call(Find(), ip, port);

    public static bool UnConnectNsServer() => Call(Find());

    /// <summary>Holds from the next packet on, both ways.</summary>
    public static bool SetNsCryptKey(string key_hex) => Call(Find(), key_hex);

    public static bool Exit() => Call(Find());

    public static bool PacketPrepare(ushort cmd) => ((delegate* unmanaged<ushort, int>)Find())(cmd) != 0;

    public static bool PacketAddInt(long v, uint bytes) => ((delegate* unmanaged<long, uint, int>)Find())(v, bytes) != 0;

    public static bool PacketAddUInt(ulong v, uint bytes) => ((delegate* unmanaged<ulong, uint, int>)Find())(v, bytes) != 0;

    public static bool PacketAddBin(string v, uint len) => Call(Find(), v, len);

    /// <param name="len">Bytes of UTF-8.</param>
    public static bool PacketAddString(string v, uint len) => Call(Find(), v, len);

    public static bool PacketSend() => Call(Find());

    /// <summary>Makes the next packet the one that is read.</summary>
    public static bool FetchPackData(out short cmd)
    {
        cmd = 0;
        fixed (short* place = &cmd) return ((delegate* unmanaged<short*, int>)Find())(place) != 0;
    }

    public static bool UnpackInt(out int v, uint bytes)
    {
        v = 0;
        fixed (int* place = &v) return Read(Find(), place, bytes);
    }

    public static bool UnpackUInt(out uint v, uint bytes)
    {
        v = 0;
        fixed (uint* place = &v) return Read(Find(), place, bytes);
    }

    public static bool UnpackBin(byte[]? input_buffer, uint input_size)
    {
        if (input_size > input_buffer?.Length) return false;

        fixed (byte* place = input_buffer) return Read(Find(), place, input_size);
    }

    /// <returns>One of the constants of <see cref="VuZoz"/>.</returns>
    public static int GetNsConnectStatus() => ((delegate* unmanaged<int>)Find())();

    static bool Read(nint entry, void* place, uint size) => ((delegate* unmanaged<void*, uint, int>)entry)(place, size) != 0;

    static bool Call(nint entry) => ((delegate* unmanaged<int>)entry)() != 0;

    static bool Call(nint entry, string text)
    {
        fixed (byte* bytes = NativeCalls.CText(text)) return ((delegate* unmanaged<byte*, int>)entry)(bytes) != 0;
    }

    static bool Call(nint entry, string text, uint number)
    {
        fixed (byte* bytes = NativeCalls.CText(text)) return ((delegate* unmanaged<byte*, uint, int>)entry)(bytes, number) != 0;
    }
}
