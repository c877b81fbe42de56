using System.Diagnostics;
using System.Net.Sockets;

namespace StandIns;

/// <summary>One line to a game server, and what was measured on it.</summary>
sealed class GatewayLine(string host, ushort tcpPort, ushort udpPort)
{
    /// <summary>Milliseconds. What takes longer is lost, and counts as this.</summary>
    const int Patience = 2000;

    public string Host => host;
    public ushort TcpPort => tcpPort;
    public ushort UdpPort => udpPort;

    /// <summary>Milliseconds, of the last measurement.</summary>
    public double[] Delays { get; private set; } = [];

    /// <summary>Blocks while it tries one time after the other.</summary>
    /// <returns>Whether the line has answered at all.</returns>
    public bool Measure(Func<GatewayLine, bool> trial, int times, CancellationToken stop)
    {
        List<double> delays = [];
        while (delays.Count < times && !stop.IsCancellationRequested)
        {
            long start = Stopwatch.GetTimestamp();
            bool answered = Answers(trial);
            if (!answered) stop.WaitHandle.WaitOne(Math.Max(0, Patience - (int)Stopwatch.GetElapsedTime(start).TotalMilliseconds));    // a refusal must not win the race
            delays.Add(answered ? Stopwatch.GetElapsedTime(start).TotalMilliseconds : Patience);
            if (!answered && delays.Count == 1) break;
        }
        if (stop.IsCancellationRequested) return false;

        Delays = [.. delays];
        return delays.Min() < Patience;
    }

    bool Answers(Func<GatewayLine, bool> trial)
    {
        try
        {
            return trial(this);
        }
        catch (Exception error) when (error is SocketException or ArgumentException or OperationCanceledException)
        {
            return false;
        }
    }

    public static bool Echo(GatewayLine line)
    {
        using var socket = new Socket(SocketType.Dgram, ProtocolType.Udp) { ReceiveTimeout = Patience };
        byte[] sent = Guid.NewGuid().ToByteArray(), echoed = new byte[sent.Length];
        socket.Connect(line.Host, line.UdpPort);
        socket.Send(sent);
        return socket.Receive(echoed) == sent.Length && echoed.AsSpan().SequenceEqual(sent);
    }

    public static bool Connect(GatewayLine line)
    {
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        using var limit = new CancellationTokenSource(Patience);
        socket.ConnectAsync(line.Host, line.TcpPort, limit.Token).AsTask().GetAwaiter().GetResult();
        return true;
    }

    /// <summary>Measures all side by side. The first to finish is the fastest, so nobody waits for the others, which go on.</summary>
    /// <returns>Null if none has answered.</returns>
    public static async Task<GatewayLine?> Race(IEnumerable<GatewayLine> lines, Func<GatewayLine, bool> trial, int times, CancellationToken stop)
    {
        // on threads of their own: a wait for the pool would count as the line's
        IEnumerable<Task<GatewayLine?>> runs = lines.Select(line =>
            Task.Factory.StartNew(() => line.Measure(trial, times, stop) ? line : null, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default));
        await foreach (Task<GatewayLine?> run in Task.WhenEach(runs))
            if (await run is { } line) return line;
        return null;
    }
}
