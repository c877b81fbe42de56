/*
 * Exercises async methods in their various shapes: tasks, value tasks, async void, streams, async
 * disposal and an awaiter of its own. Double and Late are the small helpers that the others await,
 * and their pauses force a method to be suspended and resumed with its locals, handlers and
 * finally blocks intact. Results come back as text or numbers that don't depend on which thread
 * resumes first.
 */
using System.Runtime.CompilerServices;

namespace Programs;

public static class Asynchronous
{
    static async Task<int> Double(int value)
    {
        await Task.Yield();
        await Task.Delay(1);
        // The exception is thrown after the pauses, so it is stored in the task and surfaces where
        // that is awaited.
        return value >= 0 ? value * 2 : throw new ArgumentOutOfRangeException(nameof(value), "negative");
    }

    static async Task<string> Chain()
    {
        int a = await Double(4);
        try { await Double(-1); }
        catch (ArgumentOutOfRangeException e) when (e.ParamName == "value") { await Task.Yield(); return $"{a} {e.ParamName}"; }
        finally { a++; await Task.Yield(); }
        return "no";
    }

    public static string CatchAndFinally() => Chain().GetAwaiter().GetResult();

    public static async Task<string> WhenAll()
    {
        // Results keep the order of the arguments, not of completion: 6, 2, 4.
        int[] all = await Task.WhenAll(Double(3), Double(1), Double(2));
        Task failed = Task.WhenAll(Double(-1), Double(1), Double(-2));
        // Awaiting rethrows only one exception; the task's own Exception holds both, hence the
        // count of 2 below.
        try { await failed; } catch (ArgumentOutOfRangeException) { }
        return $"{string.Join(',', all)} {failed.Exception!.InnerExceptions.Count} {await await Task.WhenAny(Double(5))}";
    }

    /// <summary>
    /// An async void method returns nothing to await, so the caller learns of its end only through
    /// done.
    /// </summary>
    static async void Fire(TaskCompletionSource<int> done, int value) { await Task.Yield(); done.SetResult(value); }

    public static async Task<int> AsyncVoid() { var done = new TaskCompletionSource<int>(); Fire(done, 9); return await done.Task; }

    static async ValueTask<T> Late<T>(T value, bool wait) { if (wait) await Task.Delay(1); return value; }

    public static async Task<string> ValueTasks()
    {
        ValueTask<int> ready = Late(1, false);
        // Without a wait Late finishes before returning, so ready is already complete; it is
        // awaited just once, as a ValueTask requires.
        return $"{ready.IsCompletedSuccessfully} {await ready} {await Late("late", true)} {await Late((1, 'x'), true)}";
    }

    static async IAsyncEnumerable<int> Numbers(int to, [EnumeratorCancellation] CancellationToken stop = default)
    {
        // WithCancellation supplies the token in stop. The finally block runs on a normal end, on
        // a break in the consumer and on cancellation.
        try { for (int i = 0; i < to; i++) { stop.ThrowIfCancellationRequested(); await Task.Yield(); yield return i; } }
        finally { await Task.Yield(); _closed++; }
    }

    static int _closed;

    public static async Task<string> Streams()
    {
        _closed = 0;
        int sum = 0;
        // Adds 0 to 3 and leaves early, which disposes the stream. The second loop is cancelled at
        // 2 and adds 100, so the result is "106 2".
        await foreach (int n in Numbers(5)) { sum += n; if (n == 3) break; }
        using var stop = new CancellationTokenSource();
        try { await foreach (int n in Numbers(9).WithCancellation(stop.Token)) if (n == 2) stop.Cancel(); }
        catch (OperationCanceledException) { sum += 100; }
        return $"{sum} {_closed}";
    }

    class Connection(StringBuilder log) : IAsyncDisposable
    {
        public async ValueTask DisposeAsync() { await Task.Yield(); log.Append("closed"); }
    }

    public static async Task<string> AsyncUsing()
    {
        var log = new StringBuilder();
        await using (new Connection(log)) { await Task.Yield(); log.Append("open "); }
        return log.ToString();
    }

    /// <summary>An awaitable of our own, as frames and timers of games have.</summary>
    class Signal : INotifyCompletion
    {
        Action? _next;
        public Signal GetAwaiter() => this;
        public bool IsCompleted { get; private set; }
        public int Value;
        public int GetResult() => Value;
        public void OnCompleted(Action next) => _next += next;
        /// <summary>
        /// The flag and value must be set before the continuations run: they await the same signal
        /// again at once, and a continuation registered during this call would not be invoked by
        /// it.
        /// </summary>
        public void Raise(int value) { IsCompleted = true; Value = value; _next?.Invoke(); }
    }

    public static string OwnAwaiter()
    {
        var signal = new Signal();
        async Task<int> Wait(int add) => await signal + add + await signal;
        Task<int> a = Wait(1), b = Wait(2);
        bool before = a.IsCompleted;
        // Both waiters finish inside this call, with 20 + 1 + 20 and 20 + 2 + 20, so reading
        // Result afterwards doesn't block.
        signal.Raise(20);
        return $"{before} {a.Result} {b.Result}";
    }

    public static async Task<int> Lambdas()
    {
        int total = 0;
        // The twenty additions may overlap, so they are interlocked; the plain increment below
        // runs alone after WhenAll. The total is 211.
        Func<int, Task> add = async n => { await Task.Yield(); Interlocked.Add(ref total, n); };
        await Task.WhenAll(Enumerable.Range(1, 20).Select(add));
        await Task.Run(() => total++);
        return await Task.Run(async () => { await Task.Yield(); return total; });
    }

    static readonly AsyncLocal<string> Name = new();

    public static async Task<string> Context()
    {
        Name.Value = "outer";
        async Task Change() { Name.Value = "inner"; await Task.Yield(); }
        // An async method's changes to the execution context don't flow back to its caller, so
        // Name is still "outer" here.
        await Change();
        return Name.Value!;
    }

    public static async Task<string> ManyLocals()
    {
        int i = 1; long l = 2; double d = 3; string s = "4"; var p = (x: 5, y: "6"); int[] row = [7];
        for (int k = 0; k < 3; k++) { await Task.Yield(); i += k; l *= 2; d /= 2; s += k; p.x += k; row[0]++; }
        // A reference to an array element can't live across an await, so it is taken and used
        // between two of them; row[0] ends at 11.
        ref int first = ref row[0];
        first++;
        await Task.Yield();
        return $"{i} {l} {d} {s} {p} {row[0]}";
    }

    public static async Task<string> Continuations()
    {
        var task = Task.Factory.StartNew(() => 5).ContinueWith(t => t.Result * 2).ContinueWith(t => t.Result + 1);
        return $"{await task} {await Task.FromResult("x").ConfigureAwait(false)}";
    }
}
