using System.Collections.Concurrent;
using System.IO.Pipes;
using System.Text.Json;
using Desktop;
using VTPublic.XLog;

namespace GameTests;

/// <summary>A player's game. It starts as the desktop program does, but has no loop: frames come when the test asks for them.</summary>
static class GameProcess
{
    static readonly ConcurrentQueue<string> Errors = new();

    /// <summary>In place of an outcome. The test answers whether its servers are busy.</summary>
    internal const string AskingAfterServers = "?";

    static Rest _rest = null!;

    internal static SkippingClock Wall { get; } = new();

    /// <param name="args">The pipe to the test, then the desktop program's options.</param>
    static int Main(string[] args)
    {
        using var pipe = new NamedPipeClientStream(args[0]);
        pipe.Connect();
        EngineLog.Received += (text, stack, kind) => Note(kind is LogKind.Error or LogKind.Assert or LogKind.Exception, $"{text}\n{stack}");
        Logger.logMessageReceived += (text, _, level) => Note(level >= LogLevel.LevelError, text);
        Window.Unwatched = args.Contains("--offscreen");
        Clock.Wall = Wall;

        using var errands = new StreamReader(pipe);
        var outcomes = new StreamWriter(pipe) { AutoFlush = true };
        _rest = new Rest(() =>
        {
            outcomes.WriteLine(AskingAfterServers);
            return errands.ReadLine() == bool.TrueString;
        });
        _rest.WatchRequests();
        if (Launch.Start(args[1..]) is { } exitCode) return exitCode;

        while (App.Running && errands.ReadLine() is { } line)
            outcomes.WriteLine(JsonSerializer.Serialize(Run(JsonSerializer.Deserialize<Errand>(line)!)));
        App.Stop();
        return 0;
    }

    static void Note(bool isError, string text)
    {
        if (isError) Errors.Enqueue(text);
    }

    static Outcome Run(Errand errand)
    {
        try
        {
            return new Outcome(JsonSerializer.SerializeToNode(errand.Run(), Errand.Form), null, [.. TakeErrors()], App.Running);
        }
        catch (Exception error)
        {
            string hint = error is NullReferenceException ? "This ran inside the game, where Servers and other players don't exist; the run's own Until can ask them.\n" : "";
            return new Outcome(null, hint + error, [.. TakeErrors()], App.Running);
        }
    }

    static IEnumerable<string> TakeErrors()
    {
        while (Errors.TryDequeue(out string? error)) yield return error;
    }

    internal static void Step(int frames = 1, float seconds = GameTest.Frame)
    {
        _rest.Await();
        for (int i = 0; i < frames && App.Running; i++)
        {
            _allocated -= GC.GetAllocatedBytesForCurrentThread();
            App.Step(seconds);
            _allocated += GC.GetAllocatedBytesForCurrentThread();
            _rest.Await();
        }
    }

    static long _allocated;

    /// <summary>Steps, and tells the bytes that the main thread has allocated in these frames.</summary>
    internal static long BytesOfFrames(int frames, float seconds = GameTest.Frame)
    {
        _allocated = 0;
        Step(frames, seconds);
        return _allocated;
    }

    /// <summary>Draws one frame, in which no time passes.</summary>
    internal static Picture Draw()
    {
        bool unwatched = Window.Unwatched;
        Window.Unwatched = false;
        Step(seconds: 0);
        Window.Unwatched = unwatched;
        return App.TakePicture();
    }
}
