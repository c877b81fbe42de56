using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Q7B3;

/// <summary>What a worker has to do, and what it has for the main thread.</summary>
public class VThreadJobMgr
{
    readonly ConcurrentQueue<IVThreadJob> m_jobs = new(), m_responseJobs = new();

    public void PushJob(IVThreadJob job) => m_jobs.Enqueue(job);
    public bool PopJob([NotNullWhen(true)] out IVThreadJob? job) => m_jobs.TryDequeue(out job);

    public void PushResponseJob(IVThreadJob job) => m_responseJobs.Enqueue(job);
    public bool PopResponseJob([NotNullWhen(true)] out IVThreadJob? job) => m_responseJobs.TryDequeue(out job);

    public int GetResponseJobCount() => m_responseJobs.Count;

    /// <summary>Releases all jobs undone.</summary>
    public void Clear()
    {
        while (PopJob(out IVThreadJob? job) || PopResponseJob(out job)) job.Release();
    }
}
