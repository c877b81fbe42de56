/*
 * Checks how messages sent by object name and calls posted to the engine run inside a frame, and
 * how the log carries their failures. App.Send and App.Post only queue work; a Step runs the frame
 * that carries it out, so the tests queue, step and then compare what the receivers and the log
 * wrote down. The constructor hooks Note to the static log event once the base class has started
 * the engine, and Dispose unhooks it before the engine stops.
 */
using Engine;

namespace EngineTests;

public sealed class MessageTests : RunningEngine
{
    sealed class Receiver : Component
    {
        public readonly List<string> Got = [];
        /// <summary>
        /// Private and called by nobody here: App.Send finds the method by its name as text, so a
        /// rename breaks the tests that send to it.
        /// </summary>
        void GetMessage(string text) => Got.Add($"{text} in frame {Clock.Frame}");
        void Fail(string text) => throw new InvalidOperationException(text);
    }

    readonly List<string> _logged = [];

    public MessageTests() => EngineLog.Received += Note;

    public override void Dispose()
    {
        EngineLog.Received -= Note;
        base.Dispose();
    }

    void Note(string text, string stack, LogKind kind) => _logged.Add($"{kind}: {text}");

    [Fact]
    public void Message_reaches_each_component_with_the_method()
    {
        var target = new SceneObject("prefab/Target");
        Receiver first = target.AddComponent<Receiver>(), second = target.AddComponent<Receiver>();
        var thread = new Thread(() => App.Send("prefab/Target", "GetMessage", "hello"));
        thread.Start();
        // Join guarantees that the send is over before the check, so an empty list proves that the
        // message waits for a frame instead of running on the sending thread.
        thread.Join();
        Assert.Empty(first.Got);

        Step();
        Assert.Equal(["hello in frame 1"], first.Got);
        Assert.Equal(first.Got, second.Got);
        Assert.Empty(_logged);
    }

    [Theory]
    [InlineData("Nobody", "GetMessage", "Warning")]
    [InlineData("Target", "NoMethod", "Warning")]
    [InlineData("Target", "Fail", "Exception")]
    public void Message_that_fails_is_logged(string target, string method, string kind)
    {
        new SceneObject("Target").AddComponent<Receiver>();
        App.Send(target, method, "text");
        Step();
        // Single demands exactly one entry per failed message. Note writes the LogKind first, so
        // the prefix tells a missing object or method (Warning) from a method that threw
        // (Exception).
        Assert.StartsWith(kind, Assert.Single(_logged));
    }

    [Fact]
    public void Posted_calls_come_first_and_what_they_post_waits()
    {
        var order = new List<string>();
        Receiver receiver = new SceneObject("Target").AddComponent<Receiver>();
        App.Send("Target", "GetMessage", "sent");
        // Queued after the send yet run before it, hence 0 received. The inner post is made while
        // posted calls are running and so waits for frame 2.
        App.Post(() => { order.Add($"posted, {receiver.Got.Count} got"); App.Post(() => order.Add($"again in frame {Clock.Frame}")); });
        App.Post(() => throw new InvalidOperationException("on purpose"));
        Step();
        Assert.Equal(["posted, 0 got"], order);
        Assert.Single(receiver.Got);

        Step();
        Assert.Equal("again in frame 2", order[1]);
        Assert.Equal(["Exception: InvalidOperationException: on purpose"], _logged);
    }

    [Fact]
    public void Log_listener_that_throws_ends_no_frame()
    {
        static void Fail(string text, string stack, LogKind kind) => throw new InvalidOperationException("listener");
        EngineLog.Received += Fail;
        int frames = 0;
        App.Post(() => throw new InvalidOperationException("caught"));
        // The count goes up only if the listener's exception does not come out of LogError into
        // this call.
        App.Post(() => { EngineLog.LogError("seen"); frames++; });
        Step();
        EngineLog.Received -= Fail;
        Assert.Equal(1, frames);
    }

    sealed class Handler : ILogHandler
    {
        public readonly List<string> Got = [];
        /// <summary>
        /// A null context adds nothing after the last blank, which is why some expected entries end
        /// in a space.
        /// </summary>
        public void Write(LogKind kind, EngineObject? context, string text) => Got.Add($"{kind} {text} {context}");
        public void WriteException(Exception error, EngineObject? context) => Got.Add($"{error.Message} {context}");
    }

    [Fact]
    public void Other_handler_gets_the_entries_instead_save_what_the_engine_caught()
    {
        var handler = new Handler();
        SceneObject about = new("About");
        EngineLog.Handler = handler;
        EngineLog.Filter = LogKind.Warning;
        EngineLog.Log("filtered");
        // LogWarning does not format: {0} stays as written, and the second argument arrives as the
        // context.
        EngineLog.LogWarning("text {0}", about);
        EngineLog.LogErrorFormat("{0} of {1:0.0}", 1, 2.5);
        // A broken format, or null in place of the arguments, must not throw; the format is then
        // logged as it stands.
        EngineLog.LogErrorFormat("{0} {1} {", 1);
        EngineLog.LogErrorFormat("{0}", null!);
        EngineLog.LogException(new InvalidOperationException("thrown"));
        Assert.Equal(["Warning text {0} About (SceneObject)", "Error 1 of 2.5 ", "Error {0} {1} { ", "Error {0} ", "thrown "], handler.Got);
        Assert.Empty(_logged);

        // An exception that the engine itself catches goes to Received and passes the handler by,
        // so the handler's count stays at 5.
        App.Post(() => throw new InvalidOperationException("caught"));
        Step();
        Assert.Equal(["Exception: InvalidOperationException: caught"], _logged);
        Assert.Equal(5, handler.Got.Count);
    }
}
