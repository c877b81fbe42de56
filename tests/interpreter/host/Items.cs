/*
 * Provides host types for scripts to extend, implement, create and pass. Item and Bag record which
 * of their members ran, so a test can see whether an override or the host's own code was reached.
 * Market calls back into objects and delegates that scripts hand over, and returns what it saw as
 * text.
 */
namespace Host;

/// <summary>A host class with a constructor that takes something, and members to override.</summary>
public class Item(string name, int price = 1)
{
    public readonly List<string> Calls = [];
    public string Name => name;
    protected int Price = price;

    public virtual bool IsRare() { Calls.Add("host.IsRare"); return true; }
    public virtual void Open(string by) => Calls.Add("host.Open " + by);
    public virtual int Worth => Price;
    /// <summary>
    /// Both IsRare and Worth are virtual calls, made in that order, so an override decides the text
    /// and Calls grows by what IsRare adds.
    /// </summary>
    public string Describe() => $"{name} {IsRare()} {Worth}";
    public override string ToString() => name.ToUpperInvariant();
}

/// <summary>A host class that is a collection, and that ends in its own way.</summary>
public class Bag : IEnumerable<KeyValuePair<string, int>>, IDisposable
{
    readonly Dictionary<string, int> _counts = [];

    public string Label = "bag";

    /// <summary>Counts the finalizers that have run: the host's, then the script's.</summary>
    public int[] Ended = [0, 0];

    /// <summary>
    /// Reading an unknown name throws KeyNotFoundException; writing adds the name or replaces its
    /// count.
    /// </summary>
    public int this[string name] { get => _counts[name]; set => _counts[name] = value; }
    public IEnumerator<KeyValuePair<string, int>> GetEnumerator() => _counts.GetEnumerator();
    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => GetEnumerator();
    /// <summary>
    /// A disposed bag skips its finalizer, so Ended[0] stays unchanged for it; an override that
    /// doesn't call this one leaves the finalizer due.
    /// </summary>
    public virtual void Dispose() { _counts.Clear(); GC.SuppressFinalize(this); }
    /// <summary>
    /// Finalizers run on a thread of their own, hence the interlocked count.
    /// </summary>
    ~Bag() => Interlocked.Increment(ref Ended[0]);
}

public interface IShop
{
    string Title { get; }
    bool Sell(Item item, int purse);
    void Greet(string who, Action<string> answer);
}

/// <summary>A host class that no test registers an adaptor for.</summary>
public class Closed { public virtual string Name => "closed"; }

public interface IUnheard { void Listen(); }

public static class Market
{
    public static string Visit(IShop shop, Item item)
    {
        string heard = "";
        shop.Greet("host", answer => heard += answer);
        // The parts are evaluated from left to right, so Title already reflects the sale. An
        // answer counts only if Greet gives it before returning.
        return $"{shop.Sell(item, 10)} {shop.Title} {heard}";
    }

    public static string Name(Closed closed) => closed.Name;
    public static void Hear(IUnheard listener) => listener.Listen();
    public static bool Same(object a, object b) => ReferenceEquals(a, b);

    // Each of these gets items in another way.
    public static string Made(Func<Item> make) => make().Describe();
    public static string All(IEnumerable<Item> items) => string.Join(' ', items.Select(item => item.Describe()));
    public static string Row(params Item[] items) => string.Join(' ', items.Select(item => item.Describe()));
    public static T Checked<T>(T item) where T : Item => item.Name == null ? throw new ArgumentException("no name") : item;
    public static string Each<T>(List<T> items) where T : Item => items[0].Name;
    public static string Swap(ref Item item, out Item other)
    {
        string seen = item.Describe();
        // The old item must be handed out before the next line replaces the caller's variable.
        other = item;
        item = new Item("swapped");
        return seen;
    }
    public static string Found(Finder find) => find("x", out Item? item) ? item!.Describe() : "none";
}

public class TradeError(string text, int code) : Exception(text)
{
    public int Code => code;
    public static string Catch(Action trade)
    {
        // A code of 1 or less fails the filter, so that error passes on to the caller, as do other
        // exception types.
        try { trade(); return "no error"; }
        catch (TradeError error) when (error.Code > 1) { return $"{error.Message} {error.Code}"; }
    }
}

public delegate bool Finder(string name, out Item? item);
