using Host;

namespace Border;

/// <summary>Script objects of a host class on all ways to the host and back. They have to be the same ones on both sides.</summary>
public static class Views
{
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

    public static string OwnClass() => Market.Row((Item[])new Sword[] { new("row") }) + Market.All(new List<Sword> { new("list") });

    public static string ByReference()
    {
        var sword = new Sword("ref");
        Item item = sword;
        string seen = Market.Swap(ref item, out Item other);
        return $"{seen} {other == sword} {item.Name}";
    }

    public static string OutOfCallback() => Market.Found(Find);

    public static string Exchanged()
    {
        Item first = new Sword("1"), second = new Sword("2"), place = first;
        Item was = Interlocked.CompareExchange(ref place, second, first);
        return $"{was == first} {place == second} {place is Sword}";
    }

    public static string Tuples()
    {
        var sword = new Sword("pair");
        (Item Item, int Count) pair = (sword, 1);
        var pairs = new List<(Item, int)> { pair };
        return $"{pair.Item == sword} {pairs[0].Item1 == sword} {pairs.IndexOf((sword, 1))}";
    }

    public static string Lookups()
    {
        var sword = new Sword("key");
        var byItem = new Dictionary<Item, string> { [sword] = "found" };
        var byName = new Dictionary<string, Item> { ["key"] = sword };
        return $"{byItem[sword]} {byName.TryGetValue("key", out Item? item)} {item == sword} {byName.Values.Single() == sword}";
    }

    class PurseError(int missing) : TradeError("the purse is empty", missing) { public int Missing => missing; }

    public static string Errors()
    {
        string own = "";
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

    public static string OwnClassInLinq()
    {
        Sword[] swords = [new("b"), new("a")];
        return string.Join(' ', swords.OrderBy(sword => sword.Name).Cast<Item>().Select(item => item.Describe())) + swords.Max(sword => sword.Worth);
    }
}
