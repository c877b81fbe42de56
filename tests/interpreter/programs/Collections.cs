/*
 * Exercises collections from two sides: host collections that call back into comparers and element
 * types declared here, and collection types declared here that host code enumerates, copies or
 * extends. Hand supplies a fresh array of four cards per call, so sorting one result never
 * disturbs another. The public methods of the outer class are independent of each other and pack
 * their findings into one string.
 */
using System.Collections;
using System.Collections.ObjectModel;

namespace Programs;

public static class Collections
{
    class Card(int rank, string suit) : IComparable<Card>, IComparable
    {
        public int Rank => rank;
        public string Suit => suit;
        /// <summary>
        /// Orders by rank alone, so two cards of equal rank compare as 0 whatever their suits.
        /// Subtraction is enough for the small ranks used here, and a null argument fails.
        /// </summary>
        public int CompareTo(Card? other) => rank - other!.Rank;
        int IComparable.CompareTo(object? other) => CompareTo((Card)other!);
        public override string ToString() => $"{suit}{rank}";
    }

    static Card[] Hand() => [new(9, "h"), new(3, "c"), new(7, "s"), new(3, "a")];

    class BySuit : IComparer<Card> { public int Compare(Card? a, Card? b) => string.CompareOrdinal(a!.Suit, b!.Suit); }
    /// <summary>
    /// Equals and GetHashCode both rest on rank, as hashing needs: equal cards must land in the
    /// same bucket. The two threes in Hand collapse, leaving 3 of 4 cards.
    /// </summary>
    class SameRank : IEqualityComparer<Card> { public bool Equals(Card? a, Card? b) => a!.Rank == b!.Rank; public int GetHashCode(Card c) => c.Rank; }
    class Backwards : Comparer<int> { public override int Compare(int a, int b) => b.CompareTo(a); }
    /// <summary>
    /// The operands are swapped, so Array.Sort through the non-generic interface gives descending
    /// ranks: 9,7,3,3.
    /// </summary>
    class Untyped : IComparer { public int Compare(object? a, object? b) => ((Card)b!).Rank - ((Card)a!).Rank; }

    public static string Comparers()
    {
        var list = Hand().ToList();
        list.Sort(new BySuit());
        string bySuit = string.Join(',', list);
        Card[] array = Hand();
        Array.Sort(array, new Untyped());
        var sorted = new SortedSet<int>(new Backwards()) { 1, 3, 2 };
        // OrderBy with BySuit picks a3, whereas Min uses the card's own CompareTo and keeps the
        // first of the tied threes, c3.
        return $"{bySuit} {string.Join(',', array.Select(c => c.Rank))} {Hand().Distinct(new SameRank()).Count()} {new HashSet<Card>(Hand(), new SameRank()).Count} {string.Join("", sorted)} {Hand().OrderBy(c => c, new BySuit()).First()} {Hand().Min()}";
    }

    public static string SortedByOwnOrder()
    {
        Card[] hand = Hand();
        Array.Sort(hand, 0, hand.Length);
        var queue = new PriorityQueue<string, Card>();
        // Priorities combine rank with the last digit of the suit's character code, which
        // separates the threes: 'c' is 99, giving 39, and 'a' is 97, giving 37. The lowest leaves
        // first, so Dequeue returns "a".
        foreach (Card card in Hand()) queue.Enqueue(card.Suit, new Card(card.Rank * 10 + card.Suit[0] % 10, ""));
        var tree = new SortedDictionary<Card, int> { [new(5, "x")] = 1, [new(2, "y")] = 2 };
        return $"{string.Join("", hand.Select(c => c.Rank))} {queue.Dequeue()} {tree.First().Key} {Comparer<Card>.Default.Compare(hand[0], hand[3]) < 0}";
    }

    /// <summary>
    /// Forwards to a List. Add and the enumerator are what the collection initialiser needs, while
    /// host constructors that recognise ICollection&lt;T&gt; can use Count and CopyTo, so those two
    /// must agree.
    /// </summary>
    class Bag<T> : ICollection<T>, IReadOnlyCollection<T>
    {
        readonly List<T> _items = [];
        public int Count => _items.Count;
        public bool IsReadOnly => false;
        public void Add(T item) => _items.Add(item);
        public void Clear() => _items.Clear();
        public bool Contains(T item) => _items.Contains(item);
        public void CopyTo(T[] array, int at) => _items.CopyTo(array, at);
        public bool Remove(T item) => _items.Remove(item);
        public IEnumerator<T> GetEnumerator() => _items.GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    public static string OwnCollectionGivenToHosts()
    {
        var bag = new Bag<int> { 3, 1, 2 };
        var texts = new Bag<string> { "b", "a" };
        var cards = new Bag<Card> { new(1, "q") };
        return $"{new List<int>(bag).Count} {bag.Sum()} {string.Join(',', texts.Order())} {cards.Single()} {string.Join("-", bag)} {bag.ToArray().Length} {new Queue<int>(bag).Dequeue()}";
    }

    /// <summary>
    /// The new indexer hides the inherited one only for callers typed as Scores, and returns -1 for
    /// a missing key instead of throwing. The setter goes through base, since calling this[key]
    /// would recurse.
    /// </summary>
    class Scores : Dictionary<string, int> { public int Total => Values.Sum(); public new int this[string key] { get => TryGetValue(key, out int v) ? v : -1; set => base[key] = value; } }
    class Stackish<T> : List<T> { public void Push(T item) => Add(item); public T Pop() { T last = this[^1]; RemoveAt(Count - 1); return last; } }
    /// <summary>
    /// Collection&lt;T&gt;.Add routes through InsertItem, so the initialiser's 50 is stored as 10
    /// and the sum is 15.
    /// </summary>
    class Limited : Collection<int> { protected override void InsertItem(int at, int item) => base.InsertItem(at, Math.Min(item, 10)); }
    class ByName : KeyedCollection<string, Card> { protected override string GetKeyForItem(Card card) => card.Suit; }

    public static string HostCollectionsAsBases()
    {
        var scores = new Scores { ["a"] = 4, ["b"] = 5 };
        var stack = new Stackish<string>();
        stack.Push("x"); stack.Push("y");
        var limited = new Limited { 5, 50 };
        var cards = new ByName { new(4, "k") };
        return $"{scores.Total} {scores["none"]} {scores.Count} {stack.Pop()}{stack.Count} {limited.Sum()} {cards["k"].Rank} {stack is IList<string>}";
    }

    class Matrix(int size) : IEnumerable { readonly int[,] _cells = new int[size, size]; public int this[int x, int y] { get => _cells[x, y]; set => _cells[x, y] = value; } public void Add(int x, int y, int v) => _cells[x, y] = v; public IEnumerator GetEnumerator() => _cells.GetEnumerator(); }

    public static string Initialisers()
    {
        // The triples become Add(x, y, v) calls, which is why Matrix needs both IEnumerable and a
        // three-argument Add. Unset cells stay 0, so the sum is 5 + 6 = 11.
        var matrix = new Matrix(2) { { 0, 1, 5 }, { 1, 1, 6 } };
        int sum = 0;
        foreach (int cell in matrix) sum += cell;
        int[][] jagged = [[1], [2, 3], []];
        // Spreads keep their written order: 2, 3, 9, 1.
        List<int> spread = [.. jagged[1], 9, .. jagged[0]];
        return $"{matrix[0, 1]} {sum} {spread.Count} {jagged[^1].Length} {new int[2, 3, 4].GetLength(2)} {new string[] { "a", null! }[1] == null}";
    }

    public static string HostCollections()
    {
        var linked = new LinkedList<Card>(Hand());
        linked.AddAfter(linked.First!, new Card(1, "new"));
        var sorted = new SortedDictionary<string, Card> { ["b"] = new(2, "b"), ["a"] = new(1, "a") };
        string text = "";
        foreach (var (key, card) in sorted) text += key + card;
        var queue = new Queue<Card[]>(); queue.Enqueue(Hand());
        return $"{linked.First!.Next!.Value} {text} {queue.Peek().Length} {new ReadOnlyCollection<Card>(Hand())[1]} {Hand().ToList().Find(c => c.Rank == 7)} {Hand().ToList().ConvertAll(c => c.Rank).Max()}";
    }

    public static string ChangedWhileWalking()
    {
        var list = new List<int> { 1, 2 };
        // The first Add succeeds; it is the enumerator's next step that notices the changed list
        // and throws, so "changed" is returned after one addition.
        try { foreach (int i in list) list.Add(i); return "no"; } catch (InvalidOperationException) { return "changed"; }
    }

    /// <summary>
    /// The array keeps its runtime type when viewed as object[], so the name printed is "Card[]"
    /// and the type test holds.
    /// </summary>
    public static string Covariance() { object[] objects = new Card[] { new(1, "o") }; IReadOnlyList<object> list = Hand(); return $"{objects.GetType().Name} {list.Count} {objects is Card[]} {Array.Exists(Hand(), c => c.Rank == 9)}"; }
}
