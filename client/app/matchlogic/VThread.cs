using Engine;

namespace Q7B3;

/// <summary>A thread in the background that works in cycles until it is stopped. It does not keep the process alive.</summary>
public abstract class VThread
{
    volatile Thread? m_thread;
    volatile THREAD_STATE m_ThreadState;
    Action? m_FinishCallBackFunc;

    public THREAD_STATE ThreadState
    {
        get => m_ThreadState;
        set
        {
            m_ThreadState = value;
            Tell(value);
        }
    }

    public void SetState(THREAD_STATE state) => ThreadState = state;

    static void Tell(THREAD_STATE state) => EngineLog.LogWarning("ThreadState状态改变" + state);

    /// <summary>Runs on the thread, as the last thing it does.</summary>
    public void SetFinishCallBack(Action callback) => m_FinishCallBackFunc = callback;

    /// <summary>Runs before the thread is made; false keeps it from starting.</summary>
    public virtual bool ThreadInit() => true;

    public void ThreadStart()
    {
        if (!ThreadInit()) return;

        m_thread = new Thread(ThreadRun) { IsBackground = true, Name = GetType().Name };
        m_thread.Start();
    }

    public virtual void ThreadStop() => ThreadState = THREAD_STATE.Stop;

    /// <returns>False if the thread still works when the time is over.</returns>
    public bool WaitForEnd(TimeSpan limit) => m_thread is not { } thread || thread.Join(limit);

    void ThreadRun()
    {
        try
        {
            ThreadProc();
        }
        catch (Exception error)
        {
            EngineLog.LogException(error);      // it would end the process
        }
        ThreadState = THREAD_STATE.Finish;
        m_thread = null;
        m_FinishCallBackFunc?.Invoke();
    }

    protected virtual void ThreadProc()
    {
        // Who was stopped before its first cycle stays so
        if (Interlocked.CompareExchange(ref m_ThreadState, THREAD_STATE.Run, THREAD_STATE.Init) != THREAD_STATE.Init) return;

        Tell(THREAD_STATE.Run);
        while (ThreadState == THREAD_STATE.Run) ThreadProcCycle();
    }

    protected abstract void ThreadProcCycle();
}
