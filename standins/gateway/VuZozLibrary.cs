/*
 * Lets C code hold one connection, build packets for it field by field and take received ones
 * apart. PacketPrepare starts a packet in _built, the PacketAdd calls append to it and PacketSend
 * passes it on. FetchPackData puts the next body into _unread, from whose front the Unpack calls
 * then take fields in the order they were written. Integers are little-endian both ways.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Wire;

namespace StandIns;

/// <summary>"VuZoz", the native library of the friends' connection, of which there is one. Main thread only. Results are 1 or 0.</summary>
static unsafe class VuZozLibrary
{
    /// <summary>
    /// PacketSend leaves the packet here; only the next PacketPrepare empties it.
    /// </summary>
    static readonly ByteQueue _built = new();
    /// <summary>
    /// What is left of the body fetched last. The next successful fetch replaces it, read to its
    /// end or not.
    /// </summary>
    static ReadOnlyMemory<byte> _unread;
    static FriendConnection? _connection;
    /// <summary>
    /// A connection gets the log that is set when it is made, so OpenLog has to come before
    /// ConnectNsAsync.
    /// </summary>
    static LibraryLog? _log;

    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    [UnmanagedCallersOnly]
    static int OpenLog(byte* file)
    {
        _log = new LibraryLog(Text(file));
        return 1;
    }

    [UnmanagedCallersOnly]
    static int ConnectNsAsync(byte* host, uint port)
    {
        // The old connection goes first, so a call that returns 0 leaves none at all. Without the
        // port check, 70000 would be cut to 4464 by the cast.
        Disconnect();
        if (Uri.CheckHostName(Text(host)) == UriHostNameType.Unknown || port is 0 or > ushort.MaxValue) return 0;

        _log?.Write($"connecting to {Text(host)}:{port}");
        _connection = new FriendConnection(Text(host), (ushort)port, _log);
        return 1;
    }

    [UnmanagedCallersOnly]
    static int UnConnectNsServer() => Disconnect();

    [UnmanagedCallersOnly]
    static int Exit() => Disconnect();

    /// <summary>
    /// Succeeds without a connection too. The packet being built and the unread fields stay.
    /// </summary>
    static int Disconnect()
    {
        _connection?.Close("closed by the game");
        _connection = null;
        return 1;
    }

    [UnmanagedCallersOnly]
    static int GetNsConnectStatus() => (int)(_connection?.Poll() ?? FriendConnection.Status.Broken);

    [UnmanagedCallersOnly]
    static int SetNsCryptKey(byte* key)
    {
        // The cipher belongs to the connection, so the key has to be set again after each connect.
        if (_connection == null) return 0;

        _connection.Cipher = new FriendCipher(Text(key), isServer: false);
        return 1;
    }

    [UnmanagedCallersOnly]
    static int PacketPrepare(ushort command)
    {
        _built.Clear();
        return Add(command, 2);
    }

    [UnmanagedCallersOnly]
    static int PacketAddInt(long value, uint width) => Add(value, width);

    [UnmanagedCallersOnly]
    static int PacketAddUInt(ulong value, uint width) => Add((long)value, width);

    static int Add(long value, uint width)
    {
        if (width > sizeof(long)) return 0;

        // All eight bytes are written, but only the lowest ones are counted in, and the next field
        // overwrites the others: 0x1234 with width 2 adds 34 12. Width 0 adds nothing, which is
        // how PacketAddBin goes without a length.
        BinaryPrimitives.WriteInt64LittleEndian(_built.Room(sizeof(long)).Span, value);
        _built.Added((int)width);
        return 1;
    }

    [UnmanagedCallersOnly]
    static int PacketAddBin(byte* text, uint length) => Add(text, length, lengthWidth: 0);

    [UnmanagedCallersOnly]
    static int PacketAddString(byte* text, uint length) => Add(text, length, lengthWidth: 2);

    /// <summary>
    /// Takes bytes up to length or the first zero byte. The length in front counts what was really
    /// taken: "abc" with length 10 becomes 03 00 and three letters. The limit makes that count fit
    /// into two bytes.
    /// </summary>
    static int Add(byte* text, uint length, uint lengthWidth)
    {
        ReadOnlySpan<byte> bytes = MemoryMarshal.CreateReadOnlySpanFromNullTerminated(text);
        if (length < bytes.Length) bytes = bytes[..(int)length];
        if (bytes.Length > ushort.MaxValue) return 0;

        Add(bytes.Length, lengthWidth);
        _built.Add(bytes);
        return 1;
    }

    [UnmanagedCallersOnly]
    static int PacketSend() => _connection?.Send(_built.Waiting.Span) == true ? 1 : 0;

    [UnmanagedCallersOnly]
    static int FetchPackData(short* command)
    {
        if (_connection?.Take() is not { } body) return 0;

        _unread = body;
        // A body too short for a command still counts as fetched; its command is then -1.
        uint code;
        *command = Read(&code, 2) == 1 ? (short)code : (short)-1;
        return 1;
    }

    /// <summary>Fields of 1 and 2 bytes are unsigned.</summary>
    [UnmanagedCallersOnly]
    static int UnpackInt(int* value, uint width) => Read((uint*)value, width);

    [UnmanagedCallersOnly]
    static int UnpackUInt(uint* value, uint width) => Read(value, width);

    static int Read(uint* value, uint width)
    {
        // A narrow field fills the low bytes and the others stay zero, so FF FF becomes 65535, not
        // -1. If the read fails, value is not touched.
        Span<byte> bytes = stackalloc byte[sizeof(uint)];
        if (width > bytes.Length || !Read(bytes[..(int)width])) return 0;

        *value = BinaryPrimitives.ReadUInt32LittleEndian(bytes);
        return 1;
    }

    [UnmanagedCallersOnly]
    static int UnpackBin(byte* buffer, uint size) => buffer != null && size <= _unread.Length && Read(new Span<byte>(buffer, (int)size)) ? 1 : 0;

    /// <summary>
    /// All or nothing: if too few bytes are left, none are taken and a narrower read can still
    /// succeed.
    /// </summary>
    static bool Read(Span<byte> field)
    {
        if (field.Length > _unread.Length) return false;

        _unread.Span[..field.Length].CopyTo(field);
        _unread = _unread[field.Length..];
        return true;
    }
}
