using Engine;
using Q7B3;
using Q7B3.Res;
using VTPublic;

namespace LogicGame;

/// <summary>
/// The running match, for the main thread. What is sent to it is queued for a worker, which never keeps the caller waiting;
/// its answers come with the next frames.
/// </summary>
public static class LogicGameMgr
{
    // Also cleared by a worker that ends by itself
    static volatile PyLogicThread? PyLogicThread;
    static volatile VThreadJobMgr? ThreadJobMgr;
    static bool isRunning;

    public static bool IsRunning() => isRunning;

    /// <summary>Does nothing while a match runs.</summary>
    /// <param name="hotFixScriptBuffer">Runs before the match begins.</param>
    public static void CreateGame(int heroID, int clientLogicMode, byte[] initBuffer, byte[]? hotFixScriptBuffer)
    {
        if (isRunning) return;

        CreateThread();
        if (hotFixScriptBuffer != null) HotFix(hotFixScriptBuffer);
        ThreadJobMgr?.PushJob(PyGameInitJob.Get().Init(heroID, initBuffer, clientLogicMode));
        isRunning = true;
        SetFrameNum(0, 0);
    }

    /// <summary>The match logic belongs to a worker from now on.</summary>
    internal static event Action? WorkerComes;

    static bool HasWorker => PyLogicThread is { ThreadState: THREAD_STATE.Init or THREAD_STATE.Run };

    /// <summary>
    /// Starts a worker without a match, unless there is one. What it is sent waits for the next match. Each match has a worker of its
    /// own, whose jobs the end of the last one cannot touch.
    /// </summary>
    public static void CreateThread()
    {
        if (HasWorker) return;

        var jobs = new VThreadJobMgr();
        jobs.PushJob(PyEnvInitJob.Get().Init(GetEnvPath(), GetInitScript()));
        WorkerComes?.Invoke();
        var worker = new PyLogicThread(jobs, PyLogicThread);
        worker.SetFinishCallBack(() => ReleaseThread(worker, jobs));
        (PyLogicThread, ThreadJobMgr) = (worker, jobs);
        worker.ThreadStart();
    }

    /// <summary>Ends the worker, and drops what waits for it or has come from it.</summary>
    public static void ReleaseThread()
    {
        ExitThread();
        Interlocked.Exchange(ref ThreadJobMgr, null)?.Clear();
    }

    static void ReleaseThread(PyLogicThread worker, VThreadJobMgr jobs)
    {
        // The next match may have put its own in their places
        Interlocked.CompareExchange(ref ThreadJobMgr, null, jobs);
        Interlocked.CompareExchange(ref PyLogicThread, null, worker);
        jobs.Clear();
    }

    /// <summary>What the match has said so far is still delivered.</summary>
    public static void ExitGame()
    {
        if (!isRunning) return;

        List<IVThreadJob> last = [];    // taken first, since the ending worker clears its queues
        while (ThreadJobMgr is { } jobs && jobs.PopResponseJob(out IVThreadJob? job)) last.Add(job);
        ExitThread();
        isRunning = false;
        last.ForEach(Finish);
    }

    public static void ExitThread() => PyLogicThread?.ThreadStop();

    /// <summary>For who needs the match logic itself: a worker may still be at its last step.</summary>
    /// <returns>False if it does not end.</returns>
    internal static bool WaitForEnd() => isRunning || PyLogicThread is not { } worker || worker.WaitForEnd(TimeSpan.FromSeconds(1));

    /// <summary>Each frame.</summary>
    public static void Update()
    {
        if (!isRunning) return;

        PyLogicThread?.Wake();
        Deliver();
    }

    static void Deliver()
    {
        // A receiver may end the match, and begin the next
        while (isRunning && ThreadJobMgr is { } jobs && jobs.PopResponseJob(out IVThreadJob? job)) Finish(job);
    }

    /// <summary>A job that fails must not take the next ones with it.</summary>
    internal static void Finish(IVThreadJob job)
    {
        try
        {
            job.Exec();
        }
        catch (Exception error)
        {
            EngineLog.LogException(error);
        }
        job.Release();
    }

    // Without a worker, what is sent is dropped.

    public static void AddC2LFrameCmd(int cmdId, int msgId, byte[] cmd, int length) =>
        ThreadJobMgr?.PushJob(PySendC2LCmdJob.Get().Init(cmdId, msgId, cmd, length));

    /// <summary>Takes the stream over.</summary>
    public static void AddC2LFrameCmd(int cmdId, int msgId, MemoryStream stream) =>
        ThreadJobMgr?.PushJob(PySendC2LCmdJob.Get().Init(cmdId, msgId, stream));

    public static void AddS2LFrameCmd(byte[] cmd) => ThreadJobMgr?.PushJob(PySendS2LCmdJob.Get().Init(cmd));

    /// <summary>Takes the stream over.</summary>
    public static void AddS2LFrameCmd(MemoryStream stream) => ThreadJobMgr?.PushJob(PySendS2LCmdJob.Get().Init(stream));

    public static void HotFix(byte[] hotFixScriptBuffer) => ThreadJobMgr?.PushJob(PyHotFixJob.Get().Init(hotFixScriptBuffer));

    public static void SetGameAIReplayFrameDatas(byte[] frameDataBuffer) =>
        ThreadJobMgr?.PushJob(PySetGameAIReplayFrameDatasJob.Get().Init(frameDataBuffer));

    // The game's logic keeps these here; each match begins at 0.

    static int FrameNum, EffectiveFrameNum;

    public static void SetFrameNum(int frameNum, int effectiveFrameNum) => (FrameNum, EffectiveFrameNum) = (frameNum, effectiveFrameNum);
    public static int GetFrameNum() => FrameNum;
    public static int GetEffectiveFrameNum() => EffectiveFrameNum;

    /// <summary>Where the scripts import from: the archive itself, which has to lie in the persistent data folder.</summary>
    public static string GetEnvPath()
    {
        const string Archive = "PythonRes/logic.fls";
        string path = PersistentPath.Of(Archive);
        if (!File.Exists(path)) Copy(Archive, path);
        return $"{path}:{path}/lib:{path}/thirdparty";
    }

    static void Copy(string archive, string path)
    {
        try
        {
            using Stream packaged = ResManager.Instance.fileLoader.OpenRead(archive, ReadMode.CheckALL) ?? throw new FileNotFoundException(archive);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            Disk.Replace(path, packaged.CopyTo);
        }
        catch (Exception error)
        {
            throw new IOException("Copy Fls文件失败!!!!\n" + error.Message, error);
        }
    }

    public static string GetInitScript() =>
        AppPublishConfig.isPublishMode ? "import os;" : "import os;os.environ['IS_ENGINE_DEVELOP']='YES';";
}
