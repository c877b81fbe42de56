/*
 * Drives the Java bridge with a C# class in place of a Java one. The constructor registers
 * Recorder under a Java class name, and the tests then reach its constructor, methods and fields
 * through Java handles by name alone. One test goes the other way: Recorder starts a thread that
 * calls back into a JavaProxy, and the outcome returns through static fields and an event.
 */
using Engine;

namespace EngineTests;

public sealed class JavaTests
{
    public sealed class Recorder
    {
        public static int LEVEL = 21;
        public static string Last = "";

        readonly string _name;

        public Recorder(string name) => _name = name;

        public static string join(string[] parts) => string.Join("+", parts);
        public static string kind(object value) => "object";
        public static string kind(int value) => "int";
        public static void fail() => throw new InvalidOperationException("no microphone");
        public string getName() => _name;
        public Recorder next(Recorder other) => new(_name + other._name);

        /// <summary>
        /// Last is written before the event is set, so whoever has waited for _answered finds the
        /// finished text.
        /// </summary>
        public void start(JavaProxy listener) => new Thread(() =>
        {
            Last = $"{listener.Call("onStart", _name, this)} on another thread: {Environment.CurrentManagedThreadId != _caller}";
            _answered.Set();
        }).Start();
    }

    sealed class Listener : JavaProxy
    {
        /// <summary>
        /// For a Recorder named "abc" the name arrives as an argument and again through getName,
        /// which makes 6 characters.
        /// </summary>
        public int onStart(string name, Java recorder) => (name + recorder.Call<string>("getName")).Length;
    }

    /// <summary>
    /// Has to be set before start is called, because the new thread compares its own id with it.
    /// </summary>
    static int _caller;
    static readonly ManualResetEventSlim _answered = new();

    readonly Java _class;

    public JavaTests()
    {
        Java.Provide("com.test.Recorder", typeof(Recorder));
        _class = Java.Class("com.test.Recorder");
    }

    [Fact]
    public void Members_are_found_by_name_and_arguments()
    {
        Java a = _class.New("a"), ab = a.Call<Java>("next", _class.New("b"));
        Assert.Equal("ab", ab.Call<string>("getName"));
        Assert.Equal("x+y", _class.Call<string>("join", new[] { "x", "y" }));    // one array, not two texts
        // The int 1 takes the closer overload, while 1f has no overload of its own and falls to
        // object.
        Assert.Equal(("int", "object"), (_class.Call<string>("kind", 1), _class.Call<string>("kind", 1f)));
        Assert.Equal(21, _class.Get<int>("LEVEL"));
    }

    [Fact]
    public void A_plugin_calls_its_listener_on_its_own_thread()
    {
        _caller = Environment.CurrentManagedThreadId;
        _class.New("abc").Call("start", new Listener());
        Assert.True(_answered.Wait(10000));
        Assert.Equal("6 on another thread: True", Recorder.Last);
    }

    [Fact]
    public void What_is_missing_or_fails_throws()
    {
        Assert.Throws<JavaException>(() => Java.Class("com.test.Other"));
        Assert.Throws<JavaException>(() => _class.New());
        Assert.Throws<JavaException>(() => _class.Call("stop"));
        Assert.Throws<JavaException>(() => _class.Call("getName"));    // needs an object
        Assert.Throws<JavaException>(() => _class.New("a").Call("getName", 1));
        // The method exists and runs without arguments, but its text cannot be had as an int.
        Assert.Throws<JavaException>(() => _class.New("a").Call<int>("getName"));
        Assert.Throws<JavaException>(() => _class.Get<string>("SDK"));
        Assert.Equal("no microphone", Assert.Throws<JavaException>(() => _class.Call("fail")).Message);
    }
}
