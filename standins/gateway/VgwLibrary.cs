/*
 * Answers C calls about gateway lines. Calls that carry JSON parse it with GatewayAccess.Read and
 * hand the result to the one GatewayWork in _work, which they all share. Replies go out through
 * the caller's function pointers, together with its own userData. GetParam and GetDelay read back
 * the lines measured so far, and AccessDestroy puts a new GatewayWork in place of the old one.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;

namespace StandIns;

/// <summary>"vgw", the native gateway library. Results are 1, or 0 for a call that it can't take.</summary>
static unsafe class VgwLibrary
{
    const int Failure = 1, TokenReply = 2;

    /// <summary>
    /// Allocated once and not freed here, so the pointer that GetVGWVersion hands out stays valid;
    /// the caller must not free it.
    /// </summary>
    static readonly nint Version = Marshal.StringToCoTaskMemUTF8("1.0.0");
    static GatewayWork _work = new();

    /// <summary>
    /// A null pointer gives an empty text.
    /// </summary>
    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    /// <summary>
    /// The zero byte ends the text for C. It also keeps the array from being empty, so that fixed
    /// yields a real pointer even for an empty text.
    /// </summary>
    static byte[] CText(string text) => Encoding.UTF8.GetBytes(text + '\0');

    [UnmanagedCallersOnly]
    static int AccessRequest(byte* json, nint callback, nint userData)
    {
        if (GatewayAccess.Read(Text(json)) is not { } param) return 0;

        _work.AskToken(param, (code, reply) =>
        {
            // The array is pinned only during the call, so the callback must copy what it wants to
            // keep. Code 0 goes out as type 2, any other code as type 1.
            fixed (byte* data = CText(reply)) ((delegate* unmanaged<int, int, byte*, nint, void>)callback)(code == 0 ? TokenReply : Failure, code, data, userData);
        });
        return 1;
    }

    [UnmanagedCallersOnly]
    static int AccessDelay(byte* json, int times, nint callback, nint userData) => GatewayAccess.Read(Text(json)) is { } param && _work.Measure(param, times, result =>
    {
        fixed (byte* info = CText(result)) ((delegate* unmanaged<byte*, nint, void>)callback)(info, userData);
    }) ? 1 : 0;

    [UnmanagedCallersOnly]
    static int AccessResponse(int type, byte* json) => GatewayAccess.Read(Text(json)) is { } param && _work.MeasureConnecting(param) ? 1 : 0;

    /// <summary>
    /// A second call replaces the first callback. Averages lose their fraction: delays of 40 and 41
    /// are told as 40.
    /// </summary>
    [UnmanagedCallersOnly]
    static void SetSwitchDataChannelCallback(nint callback, nint userData) => _work.OnBetterLine = (better, used) =>
    {
        fixed (byte* host = CText(better.Host))
        {
            ((delegate* unmanaged<byte*, ushort, ushort, ushort, ushort, nint, void>)callback)
                (host, better.UdpPort, better.TcpPort, (ushort)better.Delays.Average(), (ushort)used.Delays.Average(), userData);
        }
    };

    [UnmanagedCallersOnly]
    static int StopEcho(byte* json) => GatewayAccess.Read(Text(json)) is { } param && _work.StopEchoes(param) ? 1 : 0;

    /// <summary>A text that is too long is not cut: the call fails.</summary>
    [UnmanagedCallersOnly]
    static int GetParam(int type, byte* json, byte* buffer, int length)
    {
        // A negative length must be refused here, since the Span constructor throws on it.
        if (GatewayAccess.Read(Text(json)) is not { } param || length < 0) return 0;

        var normal = _work.MeasuredLines(param).Select(line => new { info = FiguresOf(line) });
        byte[] text = JsonSerializer.SerializeToUtf8Bytes(new { proid = param["proid"], bsid = param["bsid"], port = param["port"], normal });
        var room = new Span<byte>(buffer, length);
        // Zeros behind a shorter text end it for C. If the text does not fit, nothing is copied
        // and the buffer stays all zeros.
        room.Clear();
        return text.AsSpan().TryCopyTo(room) ? 1 : 0;
    }

    /// <summary>
    /// Delays of 30, 50 and 41 give 3, 50, 30, 40 and "30 50 41" behind the address. There must be
    /// at least one delay, as Max, Min and Average throw on none.
    /// </summary>
    static object[] FiguresOf(GatewayLine line)
    {
        int[] delays = Array.ConvertAll(line.Delays, delay => (int)delay);
        return [$"{line.Host}:{line.TcpPort}:{line.UdpPort}", delays.Length, delays.Max(), delays.Min(), (int)delays.Average(), string.Join(' ', delays)];
    }

    /// <returns>Milliseconds, or -1.</returns>
    [UnmanagedCallersOnly]
    static int GetDelay(int type, byte* ip, ushort udpPort, ushort tcpPort, byte* json)
    {
        var asked = (Text(ip), udpPort, tcpPort);
        // Host and both ports must match; the answer is the last delay in the line's list, without
        // its fraction.
        GatewayLine? found = _work.MeasuredLines(GatewayAccess.Read(Text(json)) ?? []).FirstOrDefault(line => (line.Host, line.UdpPort, line.TcpPort) == asked);
        return (int)(found?.Delays[^1] ?? -1);
    }

    /// <summary>It goes to the service that was asked for a token last.</summary>
    [UnmanagedCallersOnly]
    static int HttpSend(byte* data, int length, int type)
    {
        ReadOnlySpan<byte> report = MemoryMarshal.CreateReadOnlySpanFromNullTerminated(data);
        // The report ends at length or at the first zero byte, whichever comes first: length 10
        // with a zero at index 6 sends 6 bytes.
        return length > 0 && _work.Report(report[..Math.Min(length, report.Length)].ToArray()) ? 1 : 0;
    }

    /// <param name="level">0 is no log.</param>
    [UnmanagedCallersOnly]
    static int SetLogInfo(byte* folder, int level)
    {
        // An absolute folder is used as it is; a relative one ends up below the persistent data
        // folder, through LibraryLog.
        _work.Log = level > 0 ? new LibraryLog(Path.Combine(Text(folder), "vgw.log")) : null;
        return 1;
    }

    [UnmanagedCallersOnly]
    static int AccessDestroy()
    {
        _work.End();
        _work = new GatewayWork();
        return 1;
    }

    [UnmanagedCallersOnly]
    static nint GetVGWVersion() => Version;
}
