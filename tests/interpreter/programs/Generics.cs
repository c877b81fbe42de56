/*
 * Exercises generics: statics per constructed type, generic virtual methods, constraints, static
 * abstract members, variance, nested type parameters and equality inside host collections. The
 * public methods of the outer class build a few instances, run them through the nested types and
 * return the outcome as text or a number. Node's counters are the only mutable statics, and
 * StaticsPerInstance resets those it uses before counting.
 */
using System.Numerics;

namespace Programs;

public static class Generics
{
    class Node<T> where T : new()
    {
        public static int Made;
        public readonly T Value = new();
        public Node() => Made++;
    }

    public static string StaticsPerInstance()
    {
        // Each constructed type has its own Made, so both are reset; the counts then reach 2 and 1
        // independently.
        Node<int>.Made = Node<StringBuilder>.Made = 0;
        new Node<int>();
        new Node<int>();
        new Node<StringBuilder>().Value.Append('x');
        return $"{Node<int>.Made} {Node<StringBuilder>.Made}";
    }

    interface IVisitor
    {
        string Visit<T>(T value);
        /// <summary>
        /// A default body that Printer and Loud do not implement, so it is reachable only through
        /// IVisitor. Its Visit calls still dispatch to the override, and the second one uses a
        /// tuple as T.
        /// </summary>
        string Twice<T>(T value) => Visit(value) + Visit((value, value));
    }

    class Printer : IVisitor
    {
        public virtual string Visit<T>(T value) => $"{typeof(T).Name}:{value} ";
    }

    class Loud : Printer
    {
        /// <summary>
        /// Upper-cases the type name and the value alike, so Visit("s") gives "STRING:S ".
        /// </summary>
        public override string Visit<T>(T value) => base.Visit(value).ToUpperInvariant();
    }

    public static string VirtualMethods()
    {
        IVisitor visitor = new Loud();
        Printer printer = new();
        return visitor.Visit(3) + visitor.Visit("s") + printer.Visit(2.5) + visitor.Twice('c') + visitor.Visit(new int[2]);
    }

    struct Pair<A, B>(A first, B second)
    {
        public A First = first;
        public B Second = second;
        public readonly Pair<B, A> Swap() => new(Second, First);
        /// <summary>
        /// Wraps the value one type level deeper per call, so Nest(4).Nest(5) on &lt;q,1&gt; prints
        /// &lt;&lt;&lt;q,1&gt;,4&gt;,5&gt;.
        /// </summary>
        public readonly Pair<Pair<A, B>, int> Nest(int depth) => new(this, depth);
        public override readonly string ToString() => $"<{First},{Second}>";
    }

    public static string Structs()
    {
        var pair = new Pair<int, string>(1, "q").Swap();
        var list = new List<Pair<string, int>> { pair, new("z", 9) };
        // Pair defines no equality of its own, so lookup uses the field-by-field comparison of
        // value types: (1, 2) is found and (2, 1) is not.
        var map = new Dictionary<Pair<int, int>, int> { [new(1, 2)] = 3 };
        return $"{pair} {list[1].Second} {map[new(1, 2)]} {pair.Nest(4).Nest(5)} {map.ContainsKey(new(2, 1))}";
    }

    /// <summary>
    /// Needs at least one value, since values[0] fails on an empty array. On a tie the earlier
    /// value stays.
    /// </summary>
    static T Largest<T>(params T[] values) where T : IComparable<T>
    {
        T best = values[0];
        foreach (T value in values) if (value.CompareTo(best) > 0) best = value;
        return best;
    }

    class Money(int cents) : IComparable<Money>
    {
        public int CompareTo(Money? other) => cents - other!._cents;
        /// <summary>
        /// A primary constructor parameter can be read only on the current instance, so comparing
        /// with another Money needs this field.
        /// </summary>
        readonly int _cents = cents;
        public override string ToString() => $"${_cents}";
    }

    public static string ComparableConstraint() =>
        $"{Largest(3, 9, 4)} {Largest("pear", "apple")} {Largest(new Money(5), new Money(50), new Money(7))}";

    static string Kind<T>() where T : struct, Enum => string.Join('|', Enum.GetNames<T>()) + default(T);
    static unsafe int Size<T>() where T : unmanaged => sizeof(T);
    static T Create<T>(Func<T>? make = null) where T : class, new() => make?.Invoke() ?? new T();
    enum Suit { Clubs = 1, Hearts = 4 }

    /// <summary>
    /// Suit has no member for 0, so default prints as a number: "Clubs|Hearts0". Pair&lt;int,
    /// long&gt; takes 16 bytes where long is 8-byte aligned, as 4 bytes of padding follow the int.
    /// </summary>
    public static string Constraints() => $"{Kind<Suit>()} {Size<Pair<int, long>>()} {Size<Suit>()} {Create<List<int>>().Count} {Create(() => new Loud()).GetType().Name}";

    /// <summary>
    /// Returns half the total, in T's own arithmetic: 7 / 2 is 3 for int, while 3.5 / 2 is 1.75 for
    /// double.
    /// </summary>
    static T Sum<T>(IEnumerable<T> values) where T : INumber<T>
    {
        T sum = T.Zero;
        foreach (T value in values) sum += value;
        return sum / T.CreateChecked(2);
    }

    public static string NumberInterfaces() => $"{Sum([1, 2, 4])} {Sum([1.5, 2])} {Sum([1m, 2m])}";

    interface IShape<TSelf> where TSelf : IShape<TSelf>
    {
        static abstract TSelf Unit { get; }
        /// <summary>
        /// Square inherits this label and Disc supplies its own; both are picked through the type
        /// parameter, without an instance.
        /// </summary>
        static virtual string Label => "shape";
        static abstract TSelf operator +(TSelf a, TSelf b);
        double Area { get; }
    }

    readonly struct Square(double side) : IShape<Square>
    {
        public static Square Unit => new(1);
        public static Square operator +(Square a, Square b) => new(a._side + b._side);
        readonly double _side = side;
        public double Area => _side * _side;
    }

    class Disc(double radius) : IShape<Disc>
    {
        public static Disc Unit => new(1);
        public static string Label => "disc";
        public static Disc operator +(Disc a, Disc b) => new(a._radius + b._radius);
        readonly double _radius = radius;
        public double Area => 3 * _radius * _radius;
    }

    /// <summary>
    /// Adding two units doubles the side or radius, so the areas are 2 * 2 = 4 and 3 * 2 * 2 = 12.
    /// </summary>
    static string Measure<T>() where T : IShape<T> => $"{T.Label} {(T.Unit + T.Unit).Area}";

    public static string StaticAbstracts() => Measure<Square>() + " " + Measure<Disc>();

    interface ISource<out T> { T Get(); }
    interface ISink<in T> { string Put(T value); }
    class Box<T>(T value) : ISource<T>, ISink<object> where T : notnull
    {
        public T Get() => value;
        public string Put(object thing) => $"{thing}";
    }

    public static string Variance()
    {
        ISource<object> source = new Box<string>("covariant");
        // Box<int> is an ISink<object>, and contravariance lets that stand in for ISink<string>,
        // whatever the box's own T.
        ISink<string> sink = new Box<int>(1);
        IEnumerable<object> objects = new List<string> { "a", "b" };
        Func<object> read = new Box<string>("f").Get;
        return $"{source.Get()} {sink.Put("contravariant")} {objects.Count()} {read()} {source is ISource<IComparable>}";
    }

    abstract class Repository<TKey, TValue> where TKey : notnull where TValue : class, new()
    {
        protected readonly Dictionary<TKey, TValue> Items = [];
        public event Action<TKey, TValue>? Added;
        /// <summary>
        /// Reading a missing key creates, stores and announces a value. It is stored before Added
        /// is raised, so a handler that reads the same key gets this instance instead of creating
        /// another.
        /// </summary>
        public TValue this[TKey key]
        {
            get
            {
                if (Items.TryGetValue(key, out TValue? value)) return value;
                Items[key] = value = new TValue();
                Added?.Invoke(key, value);
                return value;
            }
        }
        public abstract string Describe();
    }

    class Hero { public int Level; }
    class Heroes : Repository<Suit, Hero>
    {
        public override string Describe() => string.Join(';', Items.Select(p => $"{p.Key}={p.Value.Level}"));
    }

    public static string OwnGenericBase()
    {
        var heroes = new Heroes();
        int added = 0;
        heroes.Added += (suit, hero) => added += (int)suit;
        // The first read adds Hearts (4) and the next line adds Clubs (1), so added is 5; the
        // later Hearts read finds the stored hero and raises nothing.
        heroes[Suit.Hearts].Level += 2;
        heroes[Suit.Clubs].Level++;
        heroes[Suit.Hearts].Level++;
        return heroes.Describe() + " " + added;
    }

    class Outer<T>
    {
        /// <summary>
        /// A nested type also carries its enclosing type's parameters, so the argument count is 2
        /// though only U is declared here.
        /// </summary>
        public class Inner<U> { public string Names() => $"{typeof(T).Name} {typeof(U).Name} {typeof(Inner<U>).GetGenericArguments().Length}"; }
        public static string Local<V>(V value) { string Show<W>(W more) => $"{typeof(T).Name}{typeof(V).Name}{typeof(W).Name}{value}{more}"; return Show(1L); }
    }

    public static string NestedParameters() => new Outer<int>.Inner<string>().Names() + " " + Outer<byte>.Local('v');

    /// <summary>
    /// Each step recurses with T wrapped in another List, so every level is a new instantiation.
    /// Depth&lt;int&gt;(6) ends on a List type with 1 argument and adds 6, giving 7. Only 0 stops
    /// it, so left must not start negative.
    /// </summary>
    static int Depth<T>(int left) => left == 0 ? typeof(T).GetGenericArguments().Length : Depth<List<T>>(left - 1) + 1;
    public static int GrowingInstances() => Depth<int>(6);

    class Countable<T> : IEquatable<Countable<T>> where T : IEquatable<T>
    {
        public required T Value { get; init; }
        public bool Equals(Countable<T>? other) => other != null && Value.Equals(other.Value);
        public override bool Equals(object? o) => Equals(o as Countable<T>);
        /// <summary>
        /// Must agree with Equals: the set finds the second "a" only because both hash alike, which
        /// leaves 2 entries.
        /// </summary>
        public override int GetHashCode() => Value.GetHashCode();
    }

    public static string EqualityInHostCollections()
    {
        var set = new HashSet<Countable<string>> { new() { Value = "a" }, new() { Value = "a" }, new() { Value = "b" } };
        return $"{set.Count} {new List<Countable<int>> { new() { Value = 4 } }.IndexOf(new() { Value = 4 })}";
    }

    /// <summary>
    /// An empty int? compares equal to null, while a zero enum is neither null nor an int and falls
    /// through to ToString: "nullint 3null0".
    /// </summary>
    static string NullOrValue<T>(T value) => value == null ? "null" : value is int n ? $"int {n}" : value.ToString()!;
    public static string NullChecks() => NullOrValue<string?>(null) + NullOrValue(3) + NullOrValue<int?>(null) + NullOrValue(default(Suit));

    /// <summary>
    /// With T unconstrained, T? is plain T for a value type, so default is null for string but 0
    /// for int. The texts join to "sTrueTrue50".
    /// </summary>
    static (T[], T?) Arrays<T>(T seed) { var grid = new T[2, 2]; grid[1, 1] = seed; return ([grid[1, 1], grid[0, 0]], default); }
    public static string ArraysOfParameters() { var (row, none) = Arrays("s"); var (numbers, zero) = Arrays(5); return $"{row[0]}{row[1] == null}{none == null}{numbers[0]}{zero}"; }
}
