using System.Collections.Concurrent;

namespace Q7B3;

/// <summary>Each type of job has a pool, which all threads share.</summary>
public abstract class VThreadJobBase<T> : IVThreadJob where T : VThreadJobBase<T>, new()
{
    static readonly ConcurrentQueue<T> m_JobCaches = new();

    public static T Get() => m_JobCaches.TryDequeue(out T? job) ? job : new T();

    public abstract void Exec();

    public virtual void Reset() { }

    public static void Release(T job) => job.Release();

    public void Release()
    {
        Reset();
        m_JobCaches.Enqueue((T)this);
    }
}
