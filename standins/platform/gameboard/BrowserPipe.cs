using System.Buffers;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO.Pipelines;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Threading.Channels;
using Engine;

namespace StandIns;

/// <summary>
/// A browser without a window, driven over a pipe: JSON texts, each ended by a zero byte. It opens no port, keeps nothing on the disk,
/// and ends when the pipe closes, so also with a game that is killed. No call blocks.
/// </summary>
sealed class BrowserPipe : IDisposable
{
    internal const string Package = "chromium-headless-shell";

    static readonly string[] Programs = [Package, "chromium", "chromium-browser"];

    /// <summary>None where no such browser is installed.</summary>
    internal static string? Find() => !File.Exists(Shell) ? null : (
        from program in Programs
        from folder in (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        select Path.Combine(folder, program)).FirstOrDefault(File.Exists);

    // The browser wants the pipe as files 3 and 4, which only a shell can arrange.
    const string Shell = "/bin/sh", Plumbing = """exec "$0" "$@" 3<&0 4>&1 </dev/null >/dev/null 2>&1""";

    static readonly string[] Quiet =
    [
        "--headless", "--remote-debugging-pipe", "--no-startup-window", "--disable-gpu", "--no-first-run", "--disable-background-networking", "--disable-component-update",
        "--disable-sync", "--disable-breakpad", "--disable-domain-reliability", "--disable-extensions", "--no-pings", "--disable-smooth-scrolling",
        "--allow-pre-commit-input",    // else a tap on a page that has just come is dropped
    ];

    readonly Channel<byte[]> _unsent = Channel.CreateUnbounded<byte[]>();
    readonly ConcurrentDictionary<int, TaskCompletionSource<JsonNode>> _calls = [];
    readonly Action<string, string, JsonNode> _told;
    int _lastId;

    /// <param name="told">Gets each event with its page's session and its values, on the pipe's thread.</param>
    internal BrowserPipe(string program, Uri? proxy, Action<string, string, JsonNode> told)
    {
        _told = told;
        List<string> arguments = ["-c", Plumbing, program, .. Quiet];
        if (proxy != null) arguments.Add("--proxy-server=" + proxy.GetLeftPart(UriPartial.Authority));
        if (Environment.IsPrivilegedProcess) arguments.Add("--no-sandbox");    // it refuses to start as root otherwise
        Ended = Task.Run(() => Run(new ProcessStartInfo(Shell, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true }));
    }

    internal Task Ended { get; }

    /// <param name="session">The page that the call is meant for; empty for the browser itself.</param>
    /// <exception cref="IOException">The browser refuses the call, or has ended.</exception>
    internal Task<JsonNode> Call(string session, string method, object? values = null)
    {
        var answer = new TaskCompletionSource<JsonNode>(TaskCreationOptions.RunContinuationsAsynchronously);
        int id = Interlocked.Increment(ref _lastId);
        _calls[id] = answer;
        if (!Write(id, session, method, values)) answer.TrySetException(new IOException("The browser has ended"));
        return answer.Task;
    }

    /// <summary>A call whose answer nobody waits for.</summary>
    internal void Send(string session, string method, object? values = null) => Write(Interlocked.Increment(ref _lastId), session, method, values);

    bool Write(int id, string session, string method, object? values) =>
        _unsent.Writer.TryWrite([.. JsonSerializer.SerializeToUtf8Bytes(new { id, method, @params = values ?? new object(), sessionId = session }), 0]);

    async Task Run(ProcessStartInfo start)
    {
        try
        {
            using Process browser = Process.Start(start)!;
            Task reading = Read(browser.StandardOutput.BaseStream);
            await WriteAll(browser.StandardInput.BaseStream);
            if (await Task.WhenAny(reading, Task.Delay(TimeSpan.FromSeconds(3))) != reading) browser.Kill(entireProcessTree: true);
            await browser.WaitForExitAsync();
        }
        finally
        {
            Dispose();
            foreach (var call in _calls.Values) call.TrySetException(new IOException("The browser has ended"));
        }
    }

    async Task WriteAll(Stream pipe)
    {
        try
        {
            await using (pipe)
                await foreach (byte[] message in _unsent.Reader.ReadAllAsync()) await pipe.WriteAsync(message);
        }
        catch (IOException)
        {
            // it has ended by itself
        }
    }

    async Task Read(Stream stream)
    {
        var pipe = PipeReader.Create(stream, new(bufferSize: 1 << 16));
        try
        {
            while (await pipe.ReadAsync() is { IsCompleted: false, Buffer: var rest })
            {
                for (; rest.PositionOf((byte)0) is { } end; rest = rest.Slice(end).Slice(1)) Handle(rest.Slice(0, end).ToArray());
                pipe.AdvanceTo(rest.Start, rest.End);
            }
        }
        finally
        {
            Dispose();
        }
    }

    /// <summary>A page may put half a character into its texts, which can't be read.</summary>
    void Handle(byte[] json)
    {
        try
        {
            Handle(JsonNode.Parse(json)!);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            EngineLog.LogWarningFormat("A message of the browser can't be read: {0}", error.Message);
        }
    }

    void Handle(JsonNode message)
    {
        if (message["id"] is not { } id) _told((string?)message["sessionId"] ?? "", (string)message["method"]!, message["params"] ?? new JsonObject());
        else if (!_calls.TryRemove((int)id, out var call)) return;
        else if (message["error"] is { } error) call.SetException(new IOException((string?)error["message"]));
        else call.SetResult(message["result"]!);
    }

    public void Dispose() => _unsent.Writer.TryComplete();
}
