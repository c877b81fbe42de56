/*
 * Holds longer programs that combine many features: a formula parser, a physics simulation, a grid
 * search, a bounded cache and a table of random matches. Each public method of Whole runs one of
 * them on fixed input and returns a short summary. They share no state except _seed, which
 * MatchTable sets before drawing numbers, so repeated runs start from the same point.
 */
namespace Programs;

/// <summary>Larger pieces, written as a game writes them.</summary>
public static class Whole
{
    /// <summary>A recursive descent parser with its own tokens, tree and errors.</summary>
    class Formula
    {
        class SyntaxException(string what, int at) : Exception($"{what} at {at}") { public int At => at; }
        abstract class Term { public abstract double Value(IReadOnlyDictionary<string, double> names); }
        sealed class Number(double value) : Term { public override double Value(IReadOnlyDictionary<string, double> names) => value; }
        sealed class Name(string name) : Term { public override double Value(IReadOnlyDictionary<string, double> names) => names.TryGetValue(name, out double v) ? v : throw new KeyNotFoundException(name); }
        sealed class Operation(char sign, Term left, Term right) : Term
        {
            /// <summary>
            /// The operands are doubles, so dividing by zero gives infinity or NaN, not an
            /// exception.
            /// </summary>
            static readonly Dictionary<char, Func<double, double, double>> Signs = new() { ['+'] = (a, b) => a + b, ['-'] = (a, b) => a - b, ['*'] = (a, b) => a * b, ['/'] = (a, b) => a / b };
            public override double Value(IReadOnlyDictionary<string, double> names) => Signs[sign](left.Value(names), right.Value(names));
        }

        readonly string _text;
        readonly Term _term;
        int _at;

        /// <summary>
        /// Parses the whole text at once, so syntax errors surface here and unknown names only in
        /// Value. Text left after a full sum is an error: "4 4" stops with "unexpected '4' at 2".
        /// </summary>
        public Formula(string text) { _text = text; _term = Sum(); if (_at < text.Length) throw new SyntaxException($"unexpected '{text[_at]}'", _at); }
        public double Value(params (string, double)[] names) => _term.Value(names.ToDictionary(n => n.Item1, n => n.Item2));

        /// <summary>
        /// Sum calls Product and Product calls Atom, which is what makes * and / bind tighter.
        /// Wrapping left in each round groups from the left, so 8 - 3 - 2 is 3.
        /// </summary>
        Term Sum() { Term left = Product(); while (Next('+', '-') is { } sign) left = new Operation(sign, left, Product()); return left; }
        Term Product() { Term left = Atom(); while (Next('*', '/') is { } sign) left = new Operation(sign, left, Atom()); return left; }

        Term Atom()
        {
            // Next also skips blanks when it finds no bracket, so the word below starts at a
            // visible character. A bracket restarts at Sum; "2*(3" fails with "missing ) at 4".
            if (Next('(') != null) { Term inner = Sum(); return Next(')') != null ? inner : throw new SyntaxException("missing )", _at); }
            int start = _at;
            while (_at < _text.Length && char.IsLetterOrDigit(_text[_at])) _at++;
            ReadOnlySpan<char> word = _text.AsSpan(start, _at - start);
            // A word that reads as a number becomes one; other words are names, looked up on
            // evaluation. An empty word, as at the $ in "1 + $", is an error.
            return word.Length == 0 ? throw new SyntaxException("nothing to read", _at) : double.TryParse(word, out double n) ? new Number(n) : new Name(word.ToString());
        }

        /// <summary>
        /// Consumes and returns the next character if it is one of signs. Otherwise it returns null
        /// and leaves that character for another rule, though blanks before it are gone.
        /// </summary>
        char? Next(params ReadOnlySpan<char> signs)
        {
            while (_at < _text.Length && _text[_at] == ' ') _at++;
            return _at < _text.Length && signs.Contains(_text[_at]) ? _text[_at++] : null;
        }
    }

    public static string Formulas()
    {
        string Try(string text) { try { return new Formula(text).Value(("x", 3)).ToString("0.##", System.Globalization.CultureInfo.InvariantCulture); } catch (Exception e) { return e.Message; } }
        // x is 3, so the first formula is 1 + 2 * 2 / 4 and prints "2"; the other four return
        // their error messages.
        return string.Join('|', Try("1 + 2*(x - 1)/4"), Try("2*(3"), Try("y"), Try("1 + $"), Try("4 4"));
    }

    /// <summary>A fixed-step simulation: systems over components kept in arrays of structs.</summary>
    public static string Simulation()
    {
        var world = new World(50);
        for (int i = 0; i < 300; i++) world.Step(1 / 30f);
        return world.ToString();
    }

    struct Body { public float X, Y, VX, VY; public int Hits; }
    interface ISystem { void Run(Span<Body> bodies, float step); }
    /// <summary>
    /// The ref loop variable changes the bodies in the array; a plain one would be a copy.
    /// </summary>
    sealed class Gravity : ISystem { public void Run(Span<Body> bodies, float step) { foreach (ref Body b in bodies) b.VY -= 9.8f * step; } }
    sealed class Movement : ISystem
    {
        public void Run(Span<Body> bodies, float step)
        {
            foreach (ref Body b in bodies)
            {
                b.X += b.VX * step;
                b.Y += b.VY * step;
                // Below the floor the body is mirrored back up, its speed reversed at 80 percent
                // and a hit counted. A height of exactly 0 is not a hit.
                if (b.Y >= 0) continue;
                b.Y = -b.Y;
                b.VY = -b.VY * 0.8f;
                b.Hits++;
            }
        }
    }

    sealed class World
    {
        readonly Body[] _bodies;
        /// <summary>
        /// The order matters: Gravity updates the speed first, and Movement then uses the new speed
        /// in the same step.
        /// </summary>
        readonly ISystem[] _systems = [new Gravity(), new Movement()];
        public World(int count) => _bodies = [.. Enumerable.Range(0, count).Select(i => new Body { Y = i % 10, VX = i * 0.1f })];
        public void Step(float step) { foreach (ISystem system in _systems) system.Run(_bodies, step); }
        /// <summary>
        /// Prints the raw bits of the position sum, so rounding differences that a short decimal
        /// would hide can show.
        /// </summary>
        public override string ToString() => $"{_bodies.Sum(b => b.Hits)} {BitConverter.SingleToInt32Bits(_bodies.Sum(b => b.X + b.Y)):x}";
    }

    /// <summary>Shortest ways over a grid, with a heap and a comparer of our own.</summary>
    public static string PathFinding()
    {
        string[] map = ["S..#....", ".#.#.##.", ".#...#..", ".####.#.", "......#E"];
        var from = (x: 0, y: 0);
        var cost = new Dictionary<(int x, int y), int> { [from] = 0 };
        var open = new PriorityQueue<(int x, int y), int>();
        open.Enqueue(from, 0);
        while (open.TryDequeue(out var at, out int soFar))
        {
            // Cells leave the queue cheapest first, so the first arrival at E is a shortest way:
            // "15 steps, 27 seen".
            if (map[at.y][at.x] == 'E') return $"{soFar} steps, {cost.Count} seen";
            foreach (var (dx, dy) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
            {
                var next = (x: at.x + dx, y: at.y + dy);
                // The bounds are tested before the map is indexed. TryAdd both records the cost
                // and rejects known cells; the first cost found is final because each move costs
                // 1, which would not hold with unequal costs.
                if (next.x < 0 || next.y < 0 || next.y >= map.Length || next.x >= map[0].Length || map[next.y][next.x] == '#' || !cost.TryAdd(next, soFar + 1)) continue;
                open.Enqueue(next, soFar + 1);
            }
        }
        return "no way";
    }

    /// <summary>
    /// Keeps at most size entries and drops the least recently used one. _map and _order must hold
    /// the same entries, with the newest first in _order; size must be at least 1, since evicting
    /// from an empty list throws.
    /// </summary>
    sealed class Cache<TKey, TValue>(int size) where TKey : notnull
    {
        readonly Dictionary<TKey, LinkedListNode<(TKey Key, TValue Value)>> _map = [];
        readonly LinkedList<(TKey Key, TValue Value)> _order = new();
        public TValue Get(TKey key, Func<TKey, TValue> make)
        {
            // A hit moves the same node to the front, so the reference in _map stays valid.
            if (_map.TryGetValue(key, out var node)) { _order.Remove(node); _order.AddFirst(node); return node.Value.Value; }
            // The key is read from the last node before that node is removed; it is needed to
            // clear the matching _map entry.
            if (_map.Count == size) { _map.Remove(_order.Last!.Value.Key); _order.RemoveLast(); }
            _map[key] = _order.AddFirst((key, make(key)));
            return _map[key].Value.Value;
        }
    }

    public static string RecentlyUsed()
    {
        int made = 0;
        var cache = new Cache<string, int>(2);
        // a, b, c, b and c are made, while the other three lookups are hits, so the result is 5.
        foreach (string key in "a b a c a b c c".Split(' ')) cache.Get(key, k => { made++; return k[0]; });
        return made.ToString();
    }

    static uint _seed;
    /// <summary>
    /// The multiplication wraps within 32 bits. Only the upper 16 bits are used, so the cast cannot
    /// go negative and the result lies in 0 to below - 1.
    /// </summary>
    static int Random(int below) { _seed = _seed * 1664525 + 1013904223; return (int)(_seed >> 16) % below; }

    public static string MatchTable()
    {
        _seed = 42;
        string[] names = new[] { "lin", "lee", "chen", "tai", "kento" };
        var points = names.ToDictionary(n => n, _ => 0);
        for (int i = 0; i < names.Length; i++)
            for (int j = i + 1; j < names.Length; j++)
            {
                int a = 0, b = 0;
                while (Math.Max(a, b) < 21 || Math.Abs(a - b) < 2 && Math.Max(a, b) < 30) if (Random(100) < 50 + i - j) a++; else b++;
                points[a > b ? names[i] : names[j]] += Math.Abs(a - b);
            }
        // Equal totals are ordered by name with ordinal comparison, which keeps the text
        // independent of culture.
        return string.Join(' ', points.OrderByDescending(p => p.Value).ThenBy(p => p.Key, StringComparer.Ordinal).Select(p => $"{p.Key}{p.Value}"));
    }
}
