/*
 * Exercises events: field-like, static, with custom accessors, virtual, and raised by a host
 * collection. Handlers append to a log or counter that the method returns, so the text records
 * both which handlers ran and their order. Door.AnyOpened is static and outlives its door, so a
 * subscriber must be removed before its test ends or later doors would still call it.
 */
namespace Programs;

public static class Events
{
    class Arrived(string who) : EventArgs { public string Who => who; }

    interface IDoor { event EventHandler<Arrived>? Opened; }

    class Door : IDoor
    {
        public event EventHandler<Arrived>? Opened;
        public static event Action<int>? AnyOpened;
        readonly List<Action> _closers = [];
        /// <summary>
        /// Inserting at the front makes closers run newest first. Remove relies on delegate
        /// equality, so a freshly converted method group still matches the stored one.
        /// </summary>
        public event Action Closed { add => _closers.Insert(0, value); remove => _closers.Remove(value); }
        public void Open(string who) { Opened?.Invoke(this, new Arrived(who)); AnyOpened?.Invoke(who.Length); }
        /// <summary>
        /// Walks a snapshot, so a closer may unsubscribe during the loop without breaking the
        /// enumeration.
        /// </summary>
        public void Close() { foreach (Action closer in _closers.ToArray()) closer(); }
        public int Listeners => Opened?.GetInvocationList().Length ?? 0;
    }

    class Guest(string name, StringBuilder log) { public void OnOpened(object? sender, Arrived e) => log.Append($"{name}<{e.Who}{sender is Door} "); }

    public static string Subscriptions()
    {
        var log = new StringBuilder();
        var door = new Door();
        Guest a = new("a", log), b = new("b", log);
        door.Opened += a.OnOpened;
        ((IDoor)door).Opened += b.OnOpened;
        door.Open("x");
        door.Opened -= a.OnOpened;
        // Removing a handler that is no longer there does nothing, so only b hears "yy" and one
        // listener remains.
        door.Opened -= a.OnOpened;
        door.Open("yy");
        return log.Append(door.Listeners).ToString();
    }

    public static string StaticAndOwnAccessors()
    {
        var log = new StringBuilder();
        void Count(int n) => log.Append(n);
        void First() => log.Append('1');
        void Second() => log.Append('2');
        var door = new Door();
        Door.AnyOpened += Count;
        door.Open("four");
        Door.AnyOpened -= Count;
        door.Open("three");
        door.Closed += First;
        door.Closed += Second;
        // Second was added last and runs first, writing "21"; after its removal Close writes "1",
        // so with the earlier 4 the log reads "4211".
        door.Close();
        door.Closed -= Second;
        door.Close();
        return log.ToString();
    }

    abstract class Clock { public virtual event Action? Tick; protected void Raise() => Tick?.Invoke(); public abstract void Run(); }
    /// <summary>
    /// Raise reads the storage of the base event, so the overriding accessors must forward to
    /// base.Tick or the handler would never run. The log reads "+t-".
    /// </summary>
    class Loud(StringBuilder log) : Clock { public override event Action? Tick { add { log.Append('+'); base.Tick += value; } remove { log.Append('-'); base.Tick -= value; } } public override void Run() => Raise(); }

    public static string VirtualEvents()
    {
        var log = new StringBuilder();
        Clock clock = new Loud(log);
        Action tick = () => log.Append('t');
        clock.Tick += tick; clock.Run(); clock.Tick -= tick; clock.Run();
        return log.ToString();
    }

    public static string HostEvents()
    {
        var items = new System.Collections.ObjectModel.ObservableCollection<int>();
        int changes = 0;
        // A removal carries no NewItems and counts as 10: 1 + 1 + 10 = 12.
        items.CollectionChanged += (_, e) => changes += e.NewItems?.Count ?? 10;
        items.Add(1); items.Add(2); items.RemoveAt(0);
        return changes.ToString();
    }

    public static string RemovedWhileRaising()
    {
        var log = new StringBuilder();
        var door = new Door();
        EventHandler<Arrived>? once = null;
        // The variable is assigned before the lambda is built so that the lambda can name itself.
        // Delegates are immutable, so removal during a raise leaves the running list intact: "once
        // always always ".
        once = (_, _) => { log.Append("once "); door.Opened -= once; };
        door.Opened += once;
        door.Opened += (_, _) => log.Append("always ");
        door.Open(""); door.Open("");
        return log.ToString();
    }
}
