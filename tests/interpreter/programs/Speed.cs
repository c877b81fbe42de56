/*
 * Runs small workloads for arithmetic, calls, generics, closures, collections and host objects,
 * with a few entry points for the host. The methods of Loops take a size n and return a value
 * computed by the work, so two ways of running them can be compared by result as well as by time.
 * Fields resets the static _counter before use, while the count in Frames carries over between
 * calls. Spinner is the component that Searches and Attach add to a SceneObject.
 */
using Host;

namespace Speed;

/// <summary>Loops that each spend their time on one thing. The benchmarks run them natively and as a module's methods.</summary>
public static class Loops
{
    static int _counter;

    /// <summary>
    /// For n = 4 the sum reaches 6 at i = 3, where the test on the low three bits takes off 5,
    /// leaving 1.
    /// </summary>
    public static int Integers(int n) { int s = 0; for (int i = 0; i < n; i++) { s += i ^ (s >> 3); if ((i & 7) == 3) s -= 5; } return s; }

    /// <summary>
    /// The loop starts at 1, so it never divides by zero. For n = 2, a is 1 and then 1.75.
    /// </summary>
    public static double Division(int n) { double a = 0, b = 1; for (int i = 1; i <= n; i++) { a += b / i; b = a * 0.5 + 1; } return a; }

    public static int Recursion(int n) => n < 2 ? n : Recursion(n - 1) + Recursion(n - 2);

    public static int Sieve(int n)
    {
        // One slot more than n makes n itself a valid index.
        bool[] found = new bool[n + 1];
        int primes = 0;
        for (int i = 2; i <= n; i++)
        {
            if (found[i]) continue;
            primes++;
            // Smaller multiples of i were already marked by smaller primes, so marking starts at
            // the square. It needs long because i * i exceeds int from 46341 on.
            for (long j = (long)i * i; j <= n; j += i) found[j] = true;
        }
        return primes;
    }

    class Body
    {
        public int Health = 100;
        public double X, Speed = 1.5;
        public virtual int Hit(int damage) => Health -= damage;
    }

    class Armoured : Body { public override int Hit(int damage) => base.Hit(damage / 2); }

    public static int Fields(int n)
    {
        var body = new Body();
        _counter = 0;
        // The mask keeps Health within 0 to 1023. For n = 2 the result is 101 + 3 + 2 = 106.
        for (int i = 0; i < n; i++) { body.X += body.Speed; body.Health = (body.Health + i) & 1023; _counter++; }
        return body.Health + (int)body.X + _counter;
    }

    public static int Virtuals(int n)
    {
        Body a = new(), b = new Armoured();
        int s = 0;
        // Even passes hit a and odd ones b, whose integer halving turns damage 1 into 0 and 3 into
        // 1. For n = 4 the sum is 100 + 100 + 98 + 99 = 397.
        for (int i = 0; i < n; i++) s += ((i & 1) == 0 ? a : b).Hit(i & 3);
        return s;
    }

    interface IStep { int Step(int value); }
    class Plus(int add) : IStep { public int Step(int value) => value + add; }

    public static int Interfaces(int n) { IStep plus = new Plus(3); int s = 0; for (int i = 0; i < n; i++) s = plus.Step(s) & 0xFFFF; return s; }

    public static int Closures(int n)
    {
        int sum = 0, r = 0;
        // The lambda captures the variable sum, not its value, so the return line sees the
        // updates. For n = 3, r is 4 and sum is 3, giving 7.
        Func<int, int> add = v => { sum += v; return sum & 255; };
        for (int i = 0; i < n; i++) r += add(i);
        return r ^ sum;
    }

    class Ring<T>
    {
        /// <summary>
        /// The length must stay a power of two that matches the mask 15 used in Push and Last.
        /// </summary>
        readonly T[] _items = new T[16];
        public int Count { get; private set; }
        /// <summary>
        /// Count keeps rising while the slot wraps, so the 17th item overwrites the first.
        /// </summary>
        public void Push(T item) => _items[Count++ & 15] = item;
        public T Last => _items[(Count - 1) & 15];
    }

    /// <summary>
    /// The first push has no earlier item to build on and stores 1. For n = 3 the items are 1, 2
    /// and 4.
    /// </summary>
    public static int Generics(int n) { var ring = new Ring<int>(); for (int i = 0; i < n; i++) ring.Push(ring.Count == 0 ? 1 : ring.Last + i); return ring.Last; }

    public static int HostCalls(int n) { int s = 0; for (int i = 0; i < n; i++) s += Callbacks.Clamp(i, 10, 1000); return s; }

    public static int Finally(int n) { int s = 0; for (int i = 0; i < n; i++) { try { s += i; if ((i & 1023) == 0) s++; } finally { s ^= 1; } } return s; }

    public static int Lists(int n) { var list = new List<int>(); for (int i = 0; i < n; i++) list.Add(i); int s = 0; foreach (int v in list) s += v; return s; }

    public static float Vectors(int n) { var at = new Vector(0, 0, 0); var speed = new Vector(1, 2, 3); for (int i = 0; i < n; i++) at += speed * 0.01f; return at.X + at.Y + at.Z; }

    class Player(int id) { public int Id => id; }

    public static int NewClosures(int n)
    {
        List<Player> players = [new(0), new(1), new(2), new(3)];
        int s = 0;
        // id is declared inside the loop, so each pass captures its own variable in a new
        // delegate. Find always succeeds, because i & 3 stays within the ids 0 to 3.
        for (int i = 0; i < n; i++) { int id = i & 3; s += players.Find(p => p.Id == id)!.Id; }
        return s;
    }

    class Pool<T> where T : class, new()
    {
        readonly Stack<T> _free = [];
        readonly List<T> _used = [];
        public T Get() { T item = _free.Count > 0 ? _free.Pop() : new T(); _used.Add(item); return item; }
        /// <summary>
        /// The last entry of _used is removed without looking at item, so items have to be returned
        /// in the reverse order of Get.
        /// </summary>
        public void Return(T item) { _used.RemoveAt(_used.Count - 1); _free.Push(item); }
    }

    /// <summary>
    /// The body goes back before the next Get, so one instance serves all passes and each adds 100.
    /// </summary>
    public static int Pools(int n) { var pool = new Pool<Body>(); int s = 0; for (int i = 0; i < n; i++) { Body body = pool.Get(); s += body.Health; pool.Return(body); } return s; }

    public static int Searches(int n) { var owner = new SceneObject("spinner"); owner.AddComponent<Spinner>(); int s = 0; for (int i = 0; i < n; i++) if (owner.GetComponent<Spinner>() != null) s++; return s; }

    class Tree<T>(T value) where T : IComparable<T>
    {
        Tree<T>? _left, _right;
        public T Value => value;
        /// <summary>
        /// side is a reference to the field itself, so assigning it links the new node into the
        /// tree. Equal values go to the right.
        /// </summary>
        public void Add(T other) { ref Tree<T>? side = ref other.CompareTo(Value) < 0 ? ref _left : ref _right; if (side == null) side = new(other); else side.Add(other); }
        public IEnumerable<Tree<T>> Children() { if (_left != null) yield return _left; if (_right != null) yield return _right; }
        /// <summary>
        /// Both subtrees are folded before the node's own value is added, left before right.
        /// </summary>
        public TSum Fold<TSum>(TSum sum, Func<TSum, T, TSum> add) { foreach (Tree<T> child in Children()) sum = child.Fold(sum, add); return add(sum, Value); }
    }

    public static int SmallCalls(int n)
    {
        int s = 0;
        // Integer division means that n below 100 does no rounds and returns 0.
        for (int round = 0; round < n / 100; round++)
        {
            var tree = new Tree<int>(50);
            // As 101 is prime, the 100 values are distinct: 0 to 100 without 64. With the root's
            // 50 a round adds 4986 + 50 = 5036.
            for (int i = 0; i < 100; i++) tree.Add(i * 37 % 101);
            s += tree.Fold(0, (sum, value) => sum + value);
        }
        return s;
    }
}

/// <summary>What the host calls in each frame.</summary>
public static class Frames
{
    static int _count;
    public static void Tick() => _count++;
    public static void Pause(bool paused) { if (paused) _count++; }
    public static int Add(int a, int b) => a + b;
    public static void Attach(SceneObject to) => to.AddComponent<Spinner>();
    public static int Callback(int times) { int sum = 0; for (int i = 0; i < times; i++) sum = Callbacks.Call(v => v + 1, sum); return sum; }
}

public class Spinner : Component
{
    int _frames;
    public override void OnCreated() { }
    public override void OnFrame() => _frames++;
    public override void OnFocus(bool focused) { }
}
