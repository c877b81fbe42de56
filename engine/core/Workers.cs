using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>Work that falls into many parts which leave each other alone.</summary>
public interface IParallelJob
{
    void Execute(int index);
}

/// <summary>Shares a job between the main thread and pool threads, without allocating.</summary>
public static class Workers
{
    static readonly Helper TheHelper = new();
    static readonly Lock Gate = new();

    static IParallelJob? _job;
    static int _count, _batch, _next, _unfinished;
    static Exception? _error;

    /// <summary>How many threads may work at once, the main one among them.</summary>
    public static int Threads { get; set; } = Environment.ProcessorCount;

    /// <summary>Returns when all parts are done, and throws if one did. A single batch stays on the main thread.</summary>
    public static void Run(IParallelJob job, int count, int batch)
    {
        lock (Gate) (_job, _count, _batch, _next, _unfinished, _error) = (job, count, batch, 0, count, null);
        for (int helpers = Math.Min(Threads, (count + batch - 1) / batch) - 1; helpers > 0; helpers--)
            ThreadPool.UnsafeQueueUserWorkItem(TheHelper, preferLocal: false);

        // Only batches that others have begun are waited for; a helper that comes late finds nothing
        TheHelper.Execute();
        for (SpinWait wait = default; Volatile.Read(ref _unfinished) > 0;) wait.SpinOnce(sleep1Threshold: -1);
        _job = null;
        if (_error != null) ExceptionDispatchInfo.Throw(_error);
    }

    sealed class Helper : IThreadPoolWorkItem
    {
        public void Execute()
        {
            while (Take() is ({ } job, int from, int to))
            {
                try
                {
                    for (int i = from; i < to; i++) job.Execute(i);
                }
                catch (Exception error)
                {
                    _error = error;
                }
                Interlocked.Add(ref _unfinished, from - to);
            }
        }

        static (IParallelJob? Job, int From, int To) Take()
        {
            lock (Gate) return _next < _count ? (_job, _next, _next = Math.Min(_next + _batch, _count)) : default;
        }
    }
}
