using System.Text.Json;
using System.Text.Json.Nodes;

namespace StandIns;

/// <summary>All that the gateway library does and knows, until it is destroyed. It is called on the main thread, and answers on others.</summary>
sealed class GatewayWork
{
    const int PublicProxy = 2, AllServersProxy = 5, Times = 3;

    /// <summary>Milliseconds by which another line must be faster to be worth a word.</summary>
    const int Better = 20;

    /// <summary>The lines of one game server.</summary>
    sealed record Server(GatewayLine[] Lines)
    {
        public CancellationTokenSource Echoes { get; set; } = new();
    }

    readonly Dictionary<int, Server> _servers = [];    // also the lock for them
    readonly ReaderWriterLockSlim _answering = new();
    bool _ended;
    GatewayAccess? _lastAccess;
    Action<string>? _lastMeasured;

    public LibraryLog? Log { get; set; }

    /// <summary>Gets a line that has become faster than the one that was found, and that one.</summary>
    public Action<GatewayLine, GatewayLine>? OnBetterLine { get; set; }

    static int ServerOf(JsonObject param) => GatewayAccess.Number(param["bsid"]) ?? 0;

    Server? Find(JsonObject param)
    {
        lock (_servers) return _servers.GetValueOrDefault(ServerOf(param));
    }

    public GatewayLine[] MeasuredLines(JsonObject param) => Array.FindAll(Find(param)?.Lines ?? [], line => line.Delays.Length > 0);

    /// <param name="answer">Gets the code and the reply.</param>
    public void AskToken(JsonObject param, Action<int, string> answer)
    {
        int server = ServerOf(param);
        GatewayAccess access = _lastAccess = new GatewayAccess(param);
        InBackground(() =>
        {
            (int code, string reply) = access.AskToken();
            Note($"token for server {server}: result {code}");
            if (GatewayAccess.LinesOf(reply) is { Length: > 0 } lines) Keep(server, lines);
            Answer(() => answer(code, reply));
        });
    }

    void Keep(int server, GatewayLine[] lines)
    {
        lock (_servers)
        {
            _servers.GetValueOrDefault(server)?.Echoes.Cancel();
            _servers[server] = new Server(lines);
        }
    }

    public bool Report(byte[] report)
    {
        if (_lastAccess is not { } access) return false;

        InBackground(() => Note($"report of {report.Length} bytes {access.Report(report)}"));
        return true;
    }

    static void InBackground(Action work) => Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    /// <summary>By echoes on the lines of the last token, or by connections to those of all servers that the request names.</summary>
    public bool Measure(JsonObject param, int times, Action<string> answer)
    {
        _lastMeasured = answer;
        return param["echo_raw_proxy"] is JsonObject groups
            ? Begin(param, new Server(GatewayAccess.LinesOf(groups)), GatewayLine.Connect, times, AllServersProxy, answer)
            : Begin(param, Find(param), GatewayLine.Echo, times, PublicProxy, answer);
    }

    /// <summary>It is answered where the last measurement was.</summary>
    public bool MeasureConnecting(JsonObject param) => _lastMeasured != null && Begin(param, Find(param), GatewayLine.Connect, 1, PublicProxy, _lastMeasured);

    bool Begin(JsonObject param, Server? server, Func<GatewayLine, bool> trial, int times, int kind, Action<string> answer)
    {
        if (server is not { Lines.Length: > 0 } || times <= 0) return false;

        server.Echoes.Cancel();
        CancellationToken stop = (server.Echoes = new()).Token;
        _ = Task.Run(async () =>
        {
            GatewayLine? best = await GatewayLine.Race(server.Lines, trial, times, stop);
            if (stop.IsCancellationRequested) return;

            object[]? found = best == null ? null : [$"{best.Host},{best.TcpPort},{best.UdpPort}", Math.Round(best.Delays.Average(), 2)];
            string result = JsonSerializer.Serialize(new { bsid = param["bsid"], port = param["port"], proid = param["proid"], s = found, s_type = kind });
            Note("measured " + result);
            Answer(() => answer(result));
            if (best != null && kind == PublicProxy) await Watch(server, best, Math.Max(GatewayAccess.Number(param["echo_add_interval"]) ?? 40_000, 10), stop);
        });
        return true;
    }

    async Task Watch(Server server, GatewayLine used, int interval, CancellationToken stop)
    {
        while (OnBetterLine is { } tell)
        {
            await Task.Delay(interval, stop);
            await Task.WhenAll(server.Lines.Select(line => GatewayLine.Race([line], GatewayLine.Echo, Times, stop)));
            stop.ThrowIfCancellationRequested();

            GatewayLine best = server.Lines.MinBy(line => line.Delays.Average())!;
            if (best.Delays.Average() + Better < used.Delays.Average()) Answer(() => tell(best, used));
        }
    }

    public bool StopEchoes(JsonObject param)
    {
        Server? server = Find(param);
        server?.Echoes.Cancel();
        return server != null;
    }

    /// <summary>Several may run at once.</summary>
    void Answer(Action callback)
    {
        _answering.EnterReadLock();
        try
        {
            if (!_ended) callback();
        }
        finally
        {
            _answering.ExitReadLock();
        }
    }

    void Note(string line) => Answer(() => Log?.Write(line));

    /// <summary>No callback runs after this, and nothing more is logged.</summary>
    public void End()
    {
        _answering.EnterWriteLock();
        _ended = true;
        _answering.ExitWriteLock();
        lock (_servers)
            foreach (Server server in _servers.Values) server.Echoes.Cancel();
    }
}
