/*
 * Holds script code that crosses into the host. The first classes extend host types or implement
 * host interfaces, and Allowed sends them, delegates, structs and references through host calls
 * and returns what came back. Calls offers single crossings for a host to start. Faults holds
 * recursions that have no end of their own, in many forms, along with ordinary errors and
 * clean-up, while Named and Renamed offer overloads to choose from.
 */
using Host;

namespace Border;

/// <summary>A script class with a host base that takes arguments.</summary>
public class Sword(string name) : Item(name, 30)
{
    /// <summary>
    /// The host's version returns true, so this gives false; Calls receives "script.IsRare" and
    /// then "host.IsRare".
    /// </summary>
    public override bool IsRare() { Calls.Add("script.IsRare"); return !base.IsRare(); }
    public override void Open(string by) { Calls.Add("script.Open " + by); base.Open(by + "!"); }
    /// <summary>
    /// Price is 30 and base.Worth returns it, so the result is 90.
    /// </summary>
    public override int Worth => base.Worth * 2 + Price;
    public string Ask() => $"{base.IsRare()}/{IsRare()}";
}

public class Stall : IShop
{
    int _sold;
    public string Title => "stall " + _sold;
    /// <summary>
    /// The sale is counted even when the purse is too small, and a purse equal to the worth is
    /// refused.
    /// </summary>
    public bool Sell(Item item, int purse) { _sold++; return purse > item.Worth; }
    void IShop.Greet(string who, Action<string> answer) => answer("hello " + who);
}

public class Mover : Component
{
    public int Frames;
    public bool Focused;
    /// <summary>
    /// Runs inside AddComponent, so Frames already stands at 10 when the caller gets the object.
    /// </summary>
    public override void OnCreated() => Frames = 10;
    public override void OnFrame() => Owner.Name = "moved" + ++Frames;
    public override void OnFocus(bool focused) => Focused = focused;
    public void Jump() => Frames += 100;
}

public class FastMover : Mover;

public class Trespasser : Closed { public override string Name => "script"; }
public class Listener : IUnheard { public void Listen() { } }
/// <summary>
/// The operands are swapped, so sorting gives descending names.
/// </summary>
public class Backwards : IComparer<Sword> { public int Compare(Sword? a, Sword? b) => string.CompareOrdinal(b!.Name, a!.Name); }

/// <summary>With the client's registrations these give what they give natively.</summary>
public static class Allowed
{
    static int _ticks;
    static void OnTick() => _ticks++;
    static int Rate(Item item, int bonus) => item.Worth + bonus;

    public static string Extend()
    {
        var sword = new Sword("blade");
        string seen = sword.Describe();
        sword.Open("me");
        // Ask is evaluated before Calls is joined, so the list includes the three calls that Ask
        // causes, seven in all.
        return $"{seen} {sword.Ask()} {string.Join(',', sword.Calls)}";
    }

    public static string Visit() => Market.Visit(new Stall(), new Item("apple", 4));
    /// <summary>
    /// Item doesn't override Equals, so IndexOf finds the sword only if the very same reference
    /// comes back.
    /// </summary>
    public static bool StaysItself() { var sword = new Sword("same"); return Market.Same(sword, sword) && new List<Item> { new("x"), sword }.IndexOf(sword) == 1; }

    public static string Events()
    {
        // The counter is static, so it is reset for repeated runs; the result is "2 ticks, 0
        // left".
        _ticks = 0;
        Callbacks.Tick += OnTick;
        Callbacks.Fire();
        Callbacks.Fire();
        Callbacks.Tick -= OnTick;
        Callbacks.Fire();
        return $"{_ticks} ticks, {Callbacks.Listeners} left";
    }

    public static string MethodsOfObjects()
    {
        var mover = new SceneObject("go").AddComponent<Mover>();
        Callbacks.Tick += mover.Jump;
        Callbacks.Fire();
        // This creates a second delegate; the removal works only if it equals the first in target
        // and method. Frames then stays at 110 through the next Fire.
        Callbacks.Tick -= mover.Jump;
        Callbacks.Fire();

        var sword = new Sword("bound");
        Func<string> host = sword.Describe;
        Func<bool> both = sword.IsRare;
        return $"{mover.Frames} {Callbacks.Listeners} {host()} {both()} {string.Join(',', sword.Calls)}";
    }

    struct Point { public int X; }

    public static string Structs()
    {
        List<Point> points = [new() { X = 2 }, new() { X = 1 }];
        points.Sort((a, b) => a.X - b.X);                           // its converter wraps it
        // After sorting, X = 1 is first and X = 2 is at index 1, so the result is "1 1".
        return $"{points[0].X} {points.FindIndex(p => p.X == 2)}";  // its converter only renames it
    }

    public static int Registered() => Callbacks.Call(v => v + 1, 41);
    /// <summary>
    /// The pear's worth of 7 plus the bonus of 5 that the host passes gives 12.
    /// </summary>
    public static int Converted() => Callbacks.Rate(Rate, new Item("pear", 7));
    public static string Sorted() { List<Sword> swords = [new("a"), new("b")]; swords.Sort(new Backwards()); return swords[0].Name; }

    public static string Components()
    {
        var owner = new SceneObject("go");
        var mover = owner.AddComponent<Mover>();
        owner.Frame();
        owner.Frame();
        foreach (Component component in owner.Components) component.OnFocus(true);
        // Frames is 12 after two frames. A Mover is no FastMover, so that search gives null.
        return $"{mover.Frames} {owner.Name} {mover.Focused} {ReferenceEquals(owner.GetComponent<Mover>(), mover)} {owner.GetComponent<FastMover>() == null} {owner.AddComponent<Component>().GetType().Name}";
    }

    public static string ByReference()
    {
        string text = "n";
        string passed = Callbacks.Pass(5, ref text, out double half);
        return $"{passed} {text} {half}";
    }

    public static string Vectors()
    {
        var a = new Vector(3, 4);
        // Sum becomes (5,6,2), is doubled to (10,12,4), and then gets the length of a, 5, as its
        // Y.
        Vector sum = a + Vector.One * 2f;
        Vector.Scale(ref sum, 2);
        sum.Set(sum.X, a.Length, sum.Z);
        var list = new List<Vector> { a, new(1, 2, 3) };
        Vector[] row = [sum];
        // The array holds a copy, so row[0] becomes (11,7,7) while sum stays (10,5,4).
        row[0] += list[1];
        object boxed = row[0];
        var both = (a, sum);
        return $"{a} {sum} {row[0]} {(Vector)boxed == row[0]} {Vector.Dot(both.a, both.sum)} {2 * a != a} {row[0].Length}";
    }
}

/// <summary>What the host has to see first, or to refuse.</summary>
public static class Calls
{
    public static Item Make() => new Sword("given");
    /// <summary>
    /// A count of 0 becomes 1 and gives false; the next call gives true. The sword is handed out in
    /// both cases.
    /// </summary>
    public static bool Forge(string name, ref int made, out Item sword) { made++; sword = new Sword(name); return made > 1; }
    public static bool IsOwn(Item item) => item is Sword;
    /// <summary>
    /// The host passes 2 and 3 as long and int, so the result is 6.
    /// </summary>
    public static int Unregistered() => Callbacks.CallUnregistered((a, b) => a * b);
    public static void Unconverted() => Callbacks.Take(_ => { });
    public static string ClassWithoutAdaptor() => Market.Name(new Trespasser());
    public static string Shells() => Market.Each(new List<Sword> { new("shell") });
    public static void InterfaceWithoutAdaptor() => Market.Hear(new Listener());
    public static string? Stack() => Inner();
    static string? Inner() => Journal.GetStack();
    public static void Log(object? message) => Journal.Log(message);
}

public static class Faults
{
    public static void Outer() => Inner(2);

    static void Inner(int left)
    {
        if (left == 0)
            throw new InvalidOperationException("script fault");     // the stack names this line
        // Two such calls come before the throw, so the stack holds three frames of Inner below
        // Outer.
        Inner(left - 1);
    }

    /// <summary>
    /// The addition after the call keeps the frame needed, unlike in EndlessInTailPosition.
    /// </summary>
    static int Deep(int n) => Deep(n + 1) + 1;
    public static int Endless() => Deep(0);

    /// <summary>
    /// Joining Next to a text calls ToString on the same object again.
    /// </summary>
    class Ring { public Ring Next => this; public override string ToString() => Next + "."; }
    public static string EndlessThroughTheHost() => new Ring().ToString();

    /// <summary>
    /// The flag lets an exception pass through Invoke as it is, without a TargetInvocationException
    /// around it.
    /// </summary>
    public static object? EndlessThroughReflection() => typeof(Faults).GetMethod(nameof(EndlessThroughReflection))!.Invoke(null, System.Reflection.BindingFlags.DoNotWrapExceptions, null, null, null);
    public static void EndlessThroughCallbacks() => new List<int> { 1 }.ForEach(_ => EndlessThroughCallbacks());
    public static void EndlessInTailPosition() => EndlessInTailPosition();
    /// <summary>
    /// While the failure unwinds, the finally block makes four nested calls of its own, so clean-up
    /// needs stack near the very limit.
    /// </summary>
    public static void EndlessWithFinally() { try { EndlessWithFinally(); } finally { Inner(-1, 3); } }
    public static void EndlessWithRethrow() { try { EndlessWithRethrow(); } catch { Inner(-1, 3); throw; } }
    /// <summary>
    /// The filter is evaluated before the stack unwinds. A level that catches wraps the exception
    /// once more, so the chain of inner exceptions grows.
    /// </summary>
    public static void EndlessWithFilter() { try { EndlessWithFilter(); } catch (Exception e) when (e.Message != "") { throw new InsufficientExecutionStackException(e.Message, e); } }
    public static void EndlessWithThrowingHelper() { try { EndlessWithThrowingHelper(); } catch (Exception e) { Fail(e); } }
    /// <summary>
    /// An exception thrown in a finally block replaces the one under way.
    /// </summary>
    public static void EndlessWithThrowingFinally() { try { EndlessWithThrowingFinally(); } finally { Fail(new InvalidOperationException()); } }
    /// <summary>
    /// CleanUp throws even if Inner succeeds, so the outcome here is an exception from the clean-up
    /// itself.
    /// </summary>
    public static void EndlessWithFailingCleanUp() { try { EndlessWithFailingCleanUp(); } finally { try { Inner(-1, 3); } finally { CleanUp(true); } } }

    class Hatchling { public Hatchling() => Activator.CreateInstance<Hatchling>(); }
    public static object EndlessThroughNewObjects() => new Hatchling();

    /// <summary>
    /// Compare sorts with itself as the comparer before it can return, so the recursion passes
    /// through the host's sort.
    /// </summary>
    class Nested : IComparer<int> { public int Compare(int a, int b) { new List<int> { 3, 2, 1 }.Sort(this); return a - b; } }
    public static void EndlessThroughSorting() => new List<int> { 3, 2, 1 }.Sort(new Nested());

    /// <summary>
    /// The serialiser reads the property Text, which serialises the same object again.
    /// </summary>
    public class Save { public string Text => Newtonsoft.Json.JsonConvert.SerializeObject(this); }
    public static string EndlessThroughJson() => new Save().Text;

    class Handle : IDisposable { public void Dispose() => EndlessWithDispose(); }
    /// <summary>
    /// The inner call comes first; when it fails, leaving the scope disposes the handle, and that
    /// starts another descent.
    /// </summary>
    public static void EndlessWithDispose() { using var handle = new Handle(); EndlessWithDispose(); }
    /// <summary>
    /// The second call runs even after the first has failed, so a full run over n more levels would
    /// take about 2^n calls.
    /// </summary>
    public static void EndlessInFinally() { try { EndlessInFinally(); } finally { EndlessInFinally(); } }

    [System.Runtime.CompilerServices.InlineArray(512 * 1024)] struct Plane { byte _first; }
    static void Fill(ref Plane plane) => plane[^1]++;
    /// <summary>
    /// A frame needs 512 KiB for plane alone, so few levels fill a stack. The second Fill keeps the
    /// variable in use across the call.
    /// </summary>
    public static void EndlessWithLargeVariables() { Plane plane = default; Fill(ref plane); EndlessWithLargeVariables(); Fill(ref plane); }
    public static int EndlessWithLargeBuffers() { Span<byte> buffer = stackalloc byte[512 * 1024]; buffer[5] = 1; return EndlessWithLargeBuffers() + buffer[5]; }

    /// <summary>
    /// Length of Series&lt;int&gt; needs that of Series&lt;List&lt;int&gt;&gt;, and so on: the
    /// nesting is of static initialisers of ever new types, not of one method.
    /// </summary>
    static class Series<T> { public static readonly int Length = Series<List<T>>.Length + 1; }
    public static int EndlessInStaticConstructors() => Series<int>.Length;

    class Farewell { ~Farewell() => Journal.Log("gone"); }
    /// <summary>
    /// No reference to the ten objects is kept, so their finalizers, which write to the journal,
    /// can run once the collector finds them.
    /// </summary>
    public static void LeaveBehind() { for (int i = 0; i < 10; i++) _ = new Farewell(); }

    static void CleanUp(bool fails) { if (fails) throw new InsufficientExecutionStackException(); }
    static void Fail(Exception e) => throw new InsufficientExecutionStackException(e.Message);
    /// <summary>
    /// Sums downwards: Inner(-1, 3) passes through 2 and 4 to 5. A negative left would miss the end
    /// at 0.
    /// </summary>
    static int Inner(int sum, int left) => left == 0 ? sum : Inner(sum + left, left - 1);

    /// <summary>
    /// Meets the other participants twice: after the first meeting they know this call is inside
    /// the script, and it stays there until the second.
    /// </summary>
    public static void Wait(Barrier barrier) { barrier.SignalAndWait(); barrier.SignalAndWait(); }

    /// <summary>
    /// Turns the failure into the name of its type, which shows that the script can catch it and go
    /// on.
    /// </summary>
    public static string Recovered() { try { Deep(0); return "no"; } catch (Exception e) { return e.GetType().Name; } }
}

public class Named
{
    public static string Say() => "none";
    public static string Say(int number) => "number " + number;
    public static string Say(string text) => "text " + text;
    public static string Say(string a, int b) => a + b;
    public string Name { get; set; }
    public Named() => Name = "default";
    public Named(string name) => Name = name;
    /// <summary>
    /// Named(5) is called "no. 5"; the choice among the constructors rests on the argument's type
    /// alone.
    /// </summary>
    public Named(int number) => Name = "no. " + number;
    public virtual int Count(int a) => a;
    public static double Half(double d) => d / 2;
    public static long Long(long l, bool negative) => negative ? -l : l;
}

/// <summary>
/// The first Count replaces the inherited one even through a Named reference, so 3 gives 6; the
/// second is a separate overload.
/// </summary>
public class Renamed : Named { public override int Count(int a) => a * 2; public int Count(int a, int b) => a + b; }
