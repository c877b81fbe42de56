using Engine;
using Q7B3;

namespace LogicGame;

/// <summary>Runs one match: all calls into the match logic come from here. It takes a step for each frame of the main thread.</summary>
/// <param name="before">The last match's worker, if it has not ended yet. The logic is its own until then.</param>
public class PyLogicThread(VThreadJobMgr jobs, PyLogicThread? before) : VThread
{
    /// <summary>The others wait for the next step, so that a flood does not hold the match up.</summary>
    const int JobsInStep = 1000;

    readonly VThreadJobMgr m_jobMgr = jobs;
    readonly ManualResetEventSlim m_resetEvent = new();
    PyLogicThread? _before = before;

    /// <summary>For the next step. One that still runs uses the call up, so that none are made up for.</summary>
    public void Wake() => m_resetEvent.Set();

    public override void ThreadStop()
    {
        base.ThreadStop();
        Wake();
    }

    protected override void ThreadProc()
    {
        _before?.WaitForEnd(Timeout.InfiniteTimeSpan);
        _before = null;
        try
        {
            base.ThreadProc();
        }
        finally
        {
            PyEnv.Release();
            EngineLog.LogWarning("Python多线程退出啦!");
        }
    }

    protected override void ThreadProcCycle()
    {
        PyEnv.ReadLog();
        for (int i = 0; i < JobsInStep && m_jobMgr.PopJob(out IVThreadJob? job); i++) LogicGameMgr.Finish(job);
        StepFrame();
        while (PyEnv.RecvL2CData() is { } command) m_jobMgr.PushResponseJob(PyRecvL2CCmdJob.Get().Init(command));
        while (PyEnv.RecvL2SData() is { } command) m_jobMgr.PushResponseJob(PyRecvL2SCmdJob.Get().Init(command));

        m_resetEvent.Reset();
        if (ThreadState == THREAD_STATE.Run) m_resetEvent.Wait();    // the reset may have swallowed the call to stop
    }

    static void StepFrame()
    {
        try
        {
            PyEnv.StepFrame(0);
        }
        catch (Exception error)
        {
            EngineLog.LogErrorFormat("PyThread Error {0}, {1}, {2}", error.Message, error.Source, error.StackTrace);
        }
    }
}
