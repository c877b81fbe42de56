/*
 * Runs work on several threads and returns totals that do not depend on scheduling. Shared values
 * are guarded by a lock, Interlocked, a volatile flag or a concurrent dictionary, and the explicit
 * threads are joined before their results are read.
 */
using System.Collections.Concurrent;

namespace Programs;

public static class Threads
{
    public static int Counters()
    {
        int plain = 0, atomic = 0;
        object gate = new();
        // Both totals reach 499500, so the method returns 999000. Neither update may lose its
        // protection, as the passes overlap.
        Parallel.For(0, 1000, i => { lock (gate) plain += i; Interlocked.Add(ref atomic, i); });
        return plain + atomic;
    }

    class Inbox
    {
        readonly Queue<int> _items = new();
        public void Put(int item) { lock (_items) { _items.Enqueue(item); Monitor.Pulse(_items); } }
        /// <summary>
        /// Wait releases the lock while sleeping, and the loop checks the count again after waking,
        /// since a pulse alone does not prove that an item is left.
        /// </summary>
        public int Take() { lock (_items) { while (_items.Count == 0) Monitor.Wait(_items); return _items.Dequeue(); } }
    }

    public static int ProducerAndConsumer()
    {
        var inbox = new Inbox();
        int sum = 0;
        var consumer = new Thread(() => { for (int i = 0; i < 200; i++) sum += inbox.Take(); });
        consumer.Start();
        for (int i = 0; i < 200; i++) inbox.Put(i);
        consumer.Join();
        return sum;
    }

    static volatile bool _go;
    public static string Volatile()
    {
        _go = false;
        int spins = 0;
        // _go must be volatile, or the loop could keep using an old value and never end.
        var waiter = new Thread(() => { while (!_go) spins = 1; spins = 2; });
        waiter.Start();
        Thread.Sleep(2);
        _go = true;
        waiter.Join();
        return spins.ToString();
    }

    public static string Concurrent()
    {
        var map = new ConcurrentDictionary<int, int>();
        // The 400 updates fall on 7 keys; the update function may be retried, so it must stay free
        // of side effects.
        Parallel.For(0, 400, i => map.AddOrUpdate(i % 7, 1, (_, n) => n + 1));
        using var timer = new ManualResetEventSlim();
        // The timer fires once after a millisecond, and the wait below gives up after five
        // seconds.
        using var t = new Timer(_ => timer.Set(), null, 1, Timeout.Infinite);
        return $"{map.Values.Sum()} {map.Count} {timer.Wait(5000)} {Enumerable.Range(0, 100).AsParallel().Where(n => n % 3 == 0).Sum()}";
    }
}
