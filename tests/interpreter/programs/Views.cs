/*
 * Passes objects of script classes such as Sword, Dagger and Purse to the host and back, and
 * checks that they are still the same objects. The routes include return values, arrays, ref and
 * out parameters, callbacks, generics, reflection, exceptions and finalizers. Public methods
 * return a string that joins what Market reported with identity checks made here. Many of these
 * checks use == on references, so a wrapped or copied object would show up as False. The nested
 * classes supply shapes for single routes, such as a generic base or a reimplemented interface.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Host;

namespace Border;

/// <summary>Script objects of a host class on all ways to the host and back. They have to be the same ones on both sides.</summary>
public static class Views
{
    /// <summary>
    /// The iterator is lazy: the sword and the item are created only when the receiver enumerates
    /// them.
    /// </summary>
    static IEnumerable<Item> Blades() { yield return new Sword("a"); yield return new Item("b"); }

    static bool Find(string name, out Item? item) { item = new Sword(name); return true; }

    public static string Result() => Market.Made(() => new Sword("made"));

    public static string Iterator() => Market.All(Blades());

    public static string Array()
    {
        var sword = new Sword("row");
        Item[] row = [sword, new Item("plain")];
        return $"{Market.Row(row)} {row[0] == sword} {row[0] is Sword} {System.Array.IndexOf(row, sword)}";
    }

    /// <summary>
    /// The cast makes no new array. The host gets an Item[] whose runtime element type is still
    /// Sword.
    /// </summary>
    public static string OwnClass() => Market.Row((Item[])new Sword[] { new("row") }) + Market.All(new List<Sword> { new("list") });

    public static string ByReference()
    {
        var sword = new Sword("ref");
        Item item = sword;
        // item can be replaced through ref, so the name read below is that of whatever it refers
        // to after the call.
        string seen = Market.Swap(ref item, out Item other);
        return $"{seen} {other == sword} {item.Name}";
    }

    public static string OutOfCallback() => Market.Found(Find);

    public static string Exchanged()
    {
        Item first = new Sword("1"), second = new Sword("2"), place = first;
        // place still refers to first, so it is replaced by second and the old reference comes
        // back.
        Item was = Interlocked.CompareExchange(ref place, second, first);
        return $"{was == first} {place == second} {place is Sword}";
    }

    public static string Tuples()
    {
        var sword = new Sword("pair");
        (Item Item, int Count) pair = (sword, 1);
        var pairs = new List<(Item, int)> { pair };
        // IndexOf compares tuples member by member, so a newly built pair with the same sword and
        // count is found at 0.
        return $"{pair.Item == sword} {pairs[0].Item1 == sword} {pairs.IndexOf((sword, 1))}";
    }

    public static string Lookups()
    {
        var sword = new Sword("key");
        var byItem = new Dictionary<Item, string> { [sword] = "found" };
        var byName = new Dictionary<string, Item> { ["key"] = sword };
        return $"{byItem[sword]} {byName.TryGetValue("key", out Item? item)} {item == sword} {byName.Values.Single() == sword}";
    }

    /// <summary>
    /// The number goes both to the base constructor and into this class, which lets Errors compare
    /// the two copies.
    /// </summary>
    class PurseError(int missing) : TradeError("the purse is empty", missing) { public int Missing => missing; }

    public static string Errors()
    {
        string own = "";
        // The filter runs before the catch is entered; if the two numbers differ, the exception
        // leaves Errors.
        try { TradeError.Catch(() => throw new PurseError(1)); }
        catch (PurseError error) when (error.Missing == error.Code) { own = error.Message; }
        return $"{own} {TradeError.Catch(() => throw new PurseError(7))}";
    }

    class Box<T>(T value) : IEnumerable<T>
    {
        public IEnumerator<T> GetEnumerator() { yield return value; }
        System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => GetEnumerator();
    }

    public static string Generic() => Market.All(new Box<Item>(new Sword("boxed")));

    /// <summary>
    /// T is passed through, so the caller gets its own static type back: Sword in one call, Item in
    /// another.
    /// </summary>
    static T Check<T>(T item) where T : Item => Market.Checked(item);

    public static string Constrained()
    {
        var sword = new Sword("bound");
        return $"{Check(sword) == sword} {Check<Item>(sword) == sword} {Market.Checked(sword).Ask()} {Check(new Item("plain")).Name}";
    }

    public static string Texts()
    {
        var sword = new Sword("text");
        return $"{sword} {(sword, 1)} {string.Join(',', new List<Sword> { sword })} " + sword;
    }

    public static string Grid()
    {
        var sword = new Sword("grid");
        var grid = new Item[2, 2];
        grid[0, 1] = sword;
        // cell is a reference to the array element, so the assignment below writes into the grid.
        // OfType then skips the two null cells and counts 2.
        ref Item cell = ref grid[1, 1];
        cell = sword;
        return $"{grid[0, 1] == sword} {grid[1, 1] == sword} {grid.OfType<Sword>().Count()}";
    }

    class Shelf<T>
    {
        readonly List<T> _items = [];
        /// <summary>
        /// Returns the shelf's own list, not a copy, so later calls to Put show up in it.
        /// </summary>
        public List<T> Put(T item) { _items.Add(item); return _items; }
    }

    class ItemShelf : Shelf<Item>;

    interface IPacker { List<T> Pack<T>(T item); }
    /// <summary>
    /// Pack passes its type parameter on to Wrap, so the list's element type is known only from the
    /// call through the interface.
    /// </summary>
    class Packer : IPacker { public List<T> Pack<T>(T item) => Wrap(item); static List<T> Wrap<T>(T item) { List<T> all = []; all.Add(item); return all; } }

    /// <summary>No call names these type parameters together with the host class.</summary>
    public static string HiddenTypeArguments() => Market.All(new ItemShelf().Put(new Sword("base"))) + Market.All(((IPacker)new Packer()).Pack<Item>(new Sword("virtual")));

    public static string Filtered()
    {
        var sword = new Sword("kind");
        List<Item> items = [new("plain"), sword];
        List<IShop> shops = [new Stall()];
        // The untyped view still checks at run time: adding something other than a Sword would
        // throw.
        System.Collections.IList swords = new List<Sword>();
        swords.Add(sword);
        return $"{items.OfType<Sword>().Single() == sword} {items.Skip(1).Cast<Sword>().Single() == sword} {shops.OfType<Stall>().Count()} {shops.Cast<object>().Contains(shops[0])} {swords.Contains(sword)} {Market.All(swords.Cast<Item>())}";
    }

    class Dagger() : Item("dagger"), IDisposable
    {
        public int Edge;
        public Sword? Mate { get; set; }
        public bool Joins(Sword sword, out Item self) { self = this; return sword == Mate; }
        public void Dispose() => Edge = -1;
    }

    public static string Reflected()
    {
        var dagger = new Dagger();
        var sword = new Sword("mate");
        typeof(Dagger).GetField("Edge")!.SetValue(dagger, 9);
        typeof(Dagger).GetProperty("Mate")!.SetValue(dagger, sword);
        // The null holds the place of the out parameter. Invoke writes the result back into this
        // array, so arguments[1] must be read after the call, as the order in the string below
        // ensures.
        object?[] arguments = [sword, null];
        Func<Sword, bool> isMate = other => other == dagger.Mate;
        // Dagger does not declare Calls; the lookup finds it among the inherited public fields.
        return $"{typeof(Dagger).GetField("Edge")!.GetValue(dagger)} {typeof(Dagger).GetMethod("Joins")!.Invoke(dagger, arguments)} {arguments[1] == dagger} {isMate.DynamicInvoke(sword)} "
            + $"{typeof(Dagger).GetField("Calls")!.GetValue(dagger) == dagger.Calls} {typeof(Dagger).IsInstanceOfType(dagger)}";
    }

    public static string StandardInterface()
    {
        var dagger = new Dagger();
        List<IDisposable> open = [dagger];
        // The same dagger is now in the list twice, so both Remove calls below return True.
        // Disposing it through either entry sets the one Edge to -1.
        open.Add(dagger);
        open[1].Dispose();
        return $"{open.Remove(dagger)} {open.Remove(dagger)} {dagger.Edge}";
    }

    static Sword Forge() => new("forged");

    public static string ResultOfOwnClass()
    {
        Func<Sword> forge = Forge;
        // The first call passes an existing Func<Sword>, the second lets the compiler convert the
        // method group to the parameter's type.
        return Market.Made(forge) + Market.Made(Forge);
    }

    public static string ArraysOfBothClasses()
    {
        Sword[] swords = [new("b"), new("c"), new("a")];
        // The array is sorted in place through its base type, with an ordinal comparison that does
        // not depend on the culture.
        System.Array.Sort<Item>(swords, (x, y) => string.CompareOrdinal(x.Name, y.Name));
        var items = new Item[4];
        swords.CopyTo(items, 0);
        // The fourth slot gets the first sorted sword again, so the names arrive as a, b, c, a.
        System.Array.Copy(swords, 0, items, 3, 1);
        return Market.Row(items);
    }

    public static string BoundByReflection()
    {
        var sword = new Sword("bound");
        // Both delegates have sword bound as their target, so they take no arguments.
        return ((Func<string>)Delegate.CreateDelegate(typeof(Func<string>), sword, "Ask"))() + typeof(Sword).GetMethod("Ask")!.CreateDelegate<Func<string>>(sword)();
    }

    public static string OwnClassInLinq()
    {
        Sword[] swords = [new("b"), new("a")];
        return string.Join(' ', swords.OrderBy(sword => sword.Name).Cast<Item>().Select(item => item.Describe())) + swords.Max(sword => sword.Worth);
    }

    class Purse : Bag
    {
        public int Coins;
        /// <summary>
        /// MemberwiseClone runs no constructor and copies references as they are; only fields such
        /// as Coins become independent.
        /// </summary>
        public Purse Copy() => (Purse)MemberwiseClone();
        /// <summary>
        /// Finalizers run on a thread of their own, hence the atomic increment. Ended needs at
        /// least two slots.
        /// </summary>
        ~Purse() => Interlocked.Increment(ref Ended[1]);
    }

    public static string Copied()
    {
        var purse = new Purse { Coins = 3, ["gold"] = 1 };
        // After the assignment below purse still has 3 coins and copy has 4, as an int field is
        // copied by value.
        Purse copy = purse.Copy();
        (copy.Coins, copy.Label, copy["gold"]) = (4, "copy", 2);        // the two share what they refer to
        return $"{copy == purse} {Market.Same(copy, purse)} {purse.Coins} {purse.Label} {purse["gold"]} {copy.Coins} {copy.Label} {copy.Copy().Label}";
    }

    public static string Collection()
    {
        using var purse = new Purse { ["gold"] = 1, ["iron"] = 2 };
        int sum = 0;
        foreach ((_, int count) in purse) sum += count;
        return $"{purse.Any()} {purse.Count()} {new Dictionary<string, int>(purse)["iron"]} {string.Join(',', purse)} {sum}";
    }

    /// <summary>
    /// Naming the interface again makes calls through it reach the GetEnumerator declared here,
    /// where "new" alone would only hide the inherited one. Joining a Reverse therefore shows "own"
    /// and not the stored "gold".
    /// </summary>
    sealed class Reverse : Bag, IEnumerable<KeyValuePair<string, int>>
    {
        public bool Closed;
        public new IEnumerator<KeyValuePair<string, int>> GetEnumerator() { yield return new("own", 1); }
        /// <summary>
        /// The call through IDisposable ends up here. Closed is set before the base does its own
        /// work.
        /// </summary>
        public override void Dispose() { Closed = true; base.Dispose(); }
    }

    public static string OwnCollection()
    {
        var reverse = new Reverse { ["gold"] = 1 };
        string all = string.Join(',', reverse);
        ((IDisposable)reverse).Dispose();
        return $"{all} {reverse.Closed}";
    }

    /// <summary>
    /// Keeping this out of the caller means that no reference to a purse stays in the caller's
    /// frame. Each pass makes an original and a clone that share ended, so 20 objects are left to
    /// finalize.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static void Drop(int[] ended) { for (int i = 0; i < 10; i++) new Purse { Ended = ended }.Copy(); }

    public static string Finalizers()
    {
        int[] ended = [0, 0];
        Drop(ended);
        // One collection may not finalize everything, so it tries up to ten times and stops once
        // both counters reach 20.
        for (int i = 0; i < 10 && (ended[0] < 20 || ended[1] < 20); i++) { GC.Collect(); GC.WaitForPendingFinalizers(); }
        return string.Join(' ', ended);
    }

    class Trader() : Sword("trader"), IShop
    {
        public string Title => "at " + Name;
        public bool Sell(Item item, int purse) => item == this;
        public void Greet(string who, Action<string> answer) => answer(who);
    }

    /// <summary>
    /// One object fills both parameters, once as a shop and once as an item.
    /// </summary>
    public static string ClassAndInterface() { var trader = new Trader(); return Market.Visit(trader, trader) + trader.Describe(); }

    /// <summary>
    /// Subtracting the other way round sorts the largest first; it holds as long as b - a fits in
    /// an int.
    /// </summary>
    class Descending : IComparer<int> { public int Compare(int a, int b) => b - a; }
    static readonly Descending _order = new();

    /// <summary>
    /// Returns a reference into the array, so the caller can change the largest element in place.
    /// </summary>
    static ref int First(int[] all) { System.Array.Sort(all, _order); return ref all[0]; }
    /// <summary>
    /// After a descending sort the jump is not taken. The array needs two elements for the test,
    /// and the span shares its memory.
    /// </summary>
    static Span<int> Rest(int[] all) { again: System.Array.Sort(all, _order); if (all[0] < all[1]) goto again; return all.AsSpan(1); }
    /// <summary>
    /// For a count of 4 the sorted span ends in 0, so the result is 0 + 4. The count must be at
    /// least 1 for room[^1] to exist.
    /// </summary>
    static int Lowest(int count) { Span<int> room = stackalloc int[count]; for (int i = 0; i < count; i++) room[i] = i; room.Sort(_order); return room[^1] + count; }
    static T Best<T>(T[] all, IComparer<T> order) { System.Array.Sort(all, order); return all[0]; }
    static int Refuse(int[] all) { System.Array.Sort(all, _order); throw new InvalidOperationException("none of " + all[0]); }
    readonly struct Podium { public readonly int Winner; public Podium(int[] all) { System.Array.Sort(all, _order); Winner = all[0]; } }

    /// <summary>Results of any kind leave a method that calls the host.</summary>
    public static string ResultsBesideHostCalls()
    {
        int[] all = [1, 3, 2];
        // Sorting gives 3, 2, 1, and adding through the reference turns the 3 into 7. The later
        // calls sort the same array again, so they all see 7 as the largest value.
        First(all) += 4;
        string refusal = "";
        try { Refuse(all); } catch (InvalidOperationException e) { refusal = e.Message; }
        return $"{all[0]} {string.Join(',', Rest(all).ToArray())} {Lowest(4)} {Best(all, _order)} {new Podium(all).Winner} {refusal}";
    }

    /// <summary>What the translation adds stays hidden.</summary>
    public static string OwnReflection() =>
        $"{typeof(Sword).BaseType == typeof(Item)} {typeof(FastMover).BaseType!.Name} {string.Join(',', typeof(Stall).GetInterfaces().Concat(typeof(Purse).GetTypeInfo().ImplementedInterfaces).Select(type => type.Name).Order())} "
        + string.Join(',', typeof(Purse).GetMethods().Select(method => method.Name).Distinct().Order());
}
