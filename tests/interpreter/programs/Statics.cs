/*
 * Shows when static state is initialised: by constructors, per generic instance, per thread,
 * lazily and at module load. Log appends to _order, and the methods that read this trace clear it
 * first. Type initialisers run only once, so ConstructorOrder and PreciseInitialisation give their
 * full trace only on the first call.
 */
namespace Programs;

public static class Statics
{
    static string _order = "";
    static int Log(string s) { _order += s; return 1; }

    class Base0
    {
        static Base0() { Log("B"); }
        public Base0() { Log("b"); Init(); }
        protected virtual void Init() => Log("?");
    }

    class Derived : Base0
    {
        /// <summary>
        /// Field initialisers run before the base constructor, so _x is already 1 when Base0 calls
        /// the overridden Init.
        /// </summary>
        readonly int _x = Log("x");
        static readonly int Y = Log("Y");
        static Derived() { Log("D"); }
        public Derived() { Log("d" + _x + Y); }
        protected override void Init() => Log("i" + _x);
    }

    /// <summary>
    /// The first object logs "YDxBbi1d11", the second only "xbi1d11", because the static parts do
    /// not run again.
    /// </summary>
    public static string ConstructorOrder() { _order = ""; new Derived(); new Derived(); return _order; }

    /// <summary>
    /// The explicit static constructor delays the initialiser of Value until the first Touch.
    /// Constant is compiled in and triggers nothing, so "before " comes first.
    /// </summary>
    class Precise { public static int Value = Log("precise "); static Precise() { } public static void Touch() { } public const int Constant = 4; }

    public static string PreciseInitialisation()
    {
        _order = "";
        int constant = Precise.Constant;
        Log("before ");
        Precise.Touch();
        Precise.Touch();
        return _order + constant;
    }

    /// <summary>
    /// When Left is read first, Right sees Left.Value still at 1 and becomes 101, then Left becomes
    /// 111.
    /// </summary>
    static class Left { public static int Value = 1; static Left() { Value = Right.Value + 10; } }
    static class Right { public static int Value = 2; static Right() { Value = Left.Value + 100; } }
    public static string Circle() => $"{Left.Value} {Right.Value}";

    /// <summary>
    /// Each type argument gets its own Names list and its own run of the static constructor.
    /// </summary>
    class Registry<T> { public static readonly List<string> Names = [typeof(T).Name]; static Registry() => Names.Add("made"); }
    public static string PerInstance() { Registry<int>.Names.Add("x"); return string.Join(',', Registry<int>.Names) + "|" + string.Join(',', Registry<string>.Names); }

    [ThreadStatic] static int _perThread;
    public static string ThreadStatics()
    {
        _perThread = 5;
        int other = -1;
        // The new thread starts with its own zero and reaches 1, while the caller keeps 5.
        var thread = new Thread(() => { _perThread++; other = _perThread; });
        thread.Start();
        thread.Join();
        return $"{_perThread} {other}";
    }

    class Singleton { static readonly Lazy<Singleton> Only = new(() => new Singleton()); public static int Made; Singleton() => Made++; public static Singleton Instance => Only.Value; }
    public static string LazySingleton() { bool same = ReferenceEquals(Singleton.Instance, Singleton.Instance); return $"{same} {Singleton.Made}"; }

    /// <summary>
    /// The sleep holds the initialiser open while other threads arrive; they must wait and then see
    /// 7.
    /// </summary>
    static class Slow { public static int Ready; static Slow() { Thread.Sleep(20); Ready = 7; } }
    public static string ManyThreadsWaitForIt()
    {
        int[] seen = new int[8];
        var threads = Enumerable.Range(0, 8).Select(i => new Thread(() => seen[i] = Slow.Ready)).ToArray();
        foreach (Thread t in threads) t.Start();
        foreach (Thread t in threads) t.Join();
        return string.Concat(seen);
    }

    static int _prepared;

    /// <summary>
    /// The runtime calls this once, before other code of the module uses its statics.
    /// </summary>
    [System.Runtime.CompilerServices.ModuleInitializer]
    internal static void Prepare() => _prepared++;

    public static int ModuleInitialiser() => _prepared;
}
