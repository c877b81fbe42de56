namespace VTPublic.WordsCheck;

/// <summary>
/// Keeps the word lists current: applies the cache, posts the versions now and then, and applies and saves what the server sends.
/// The game makes its checkers, sets the two callbacks and calls <see cref="InitUpdate"/>.
/// </summary>
public class CServerPbzTaskMgr : Singleton<CServerPbzTaskMgr>
{
    public delegate void InitCallBack();
    public delegate void UnInitCallBack();

    static PubLog Log => Config.m_Logger;
    static CSplitAddMgr Tasks => CSplitAddMgr.Instance;

    bool bInit;
    InitCallBack? InitCB;
    UnInitCallBack? UnInitCB;

    public void SetInit(bool bProcess) => bInit = bProcess;

    /// <summary>Runs after the server has told the mode. The update rests until the game starts it again.</summary>
    public void SetInitCallBack(InitCallBack? cb) => InitCB = cb;

    /// <summary>Runs when the server has told the mode, before anything is dropped.</summary>
    public void SetUnInitCallBack(UnInitCallBack? cb) => UnInitCB = cb;

    public void DoInitCallBack() => InitCB?.Invoke();

    public void DoUnInitCallBack() => UnInitCB?.Invoke();

    public void InitUpdate()
    {
        if (bInit)
        {
            Log.Info("已经进行过了初始化!!!");
            return;
        }
        bInit = true;
        if (_loading == Wanted) return;

        DropWork();
        if (HoldsLists)
        {
            LoadLocalPbzFinish();
            return;
        }
        if (ForgetApplied()) ShieldInfo.Instance.OnTmpShieldChanged();      // the cache brings them again
        CUpdateTool.DelUselessPbzFile();
        _loading = Wanted;
        DoLoadLocalPbzTask();
    }

    internal void SwitchMode(bool newMode)
    {
        Config.IsUseNewUpdate = newMode;
        bool goesOn = _loading == Wanted;
        if (!goesOn) DropWork();
        DoUnInitCallBack();
        StopPostVersionsTimer();
        SetInit(false);
        if (!goesOn && !HoldsLists)
        {
            ShieldInfo.Instance.ClearAllWordsList();
            ForgetApplied();
            ShieldInfo.Instance.OnTmpShieldChanged();
        }
        DoInitCallBack();
    }

    // What the checkers hold of each list. It may be ahead of a cache that can't be written.

    readonly Dictionary<string, int> _applied = [];
    string? _held, _loading;
    bool _inBatch;

    internal int AppliedVersion(string type) => _applied.GetValueOrDefault(type);

    /// <summary>The mode and its lists. Each login tells the mode; if both are still the same, all words stay, and what is loading goes on.</summary>
    static string Wanted => $"{CUpdateTool.GetFilePath()} {string.Join(' ', CUpdateTool.GetPbzTypeList())}";

    bool HoldsLists => !_inBatch && _held == Wanted;

    bool ForgetApplied()
    {
        _applied.Clear();
        (_held, _inBatch) = (null, false);
        return ShieldInfo.Instance.ForgetDeltas();
    }

    /// <summary>What is under way belongs to the other mode's files and form.</summary>
    void DropWork()
    {
        Tasks.DropTasks();
        CSaveShieldTmpDataMgr.EndBatch();
        CSaveShieldTmpDataMgr.ClearServerPbzTmpData();
        CSaveShieldTmpDataMgr.ClearLocalPbzTmpData();
        _batchWaits = false;
        _loading = null;
    }

    /// <summary>Queues a task of a <see cref="TASKCLASS"/> for each item; pFunction runs after the last.</summary>
    public void AddDoPbzTask(List<object> lData, int iType, TaskManager.TaskCallBack pFunction)
    {
        if (lData.Count == 0)
        {
            pFunction();
            return;
        }
        Tasks.SetCallback(pFunction);
        foreach (object item in lData) Tasks.AddTask(item, iType);
    }

    // The cache

    public void DoLoadLocalPbzTask()
    {
        Log.Info("执行加载本地屏蔽字库任务!!!");
        List<object> files = [.. CUpdateTool.GetLocalPbzFileNameList()];
        Tasks.SetTaskRun(true);
        AddDoPbzTask(files, (int)TASKCLASS.LOADPBZ, files.Count > 0 ? DoUpdateLocalPbzTask : LoadLocalPbzFinish);
    }

    public void DoUpdateLocalPbzTask()
    {
        Log.Info("执行更新本地屏蔽字到工作缓存任务!!!");
        AddDoPbzTask(CUpdateTool.GetAddLocalPbzDataList(), (int)TASKCLASS.UPDATEPBZ, LoadLocalPbzFinish);
    }

    public void LoadLocalPbzFinish()
    {
        CSaveShieldTmpDataMgr.ClearLocalPbzTmpData();
        Tasks.SetTaskRun(false);
        foreach (string type in CUpdateTool.GetPbzTypeList()) _applied[type] = CUpdateTool.GetMaxVersion(type);
        (_held, _loading) = (_loading ?? Wanted, null);
        SetPostVersionsTimer();
        Log.Info("加载本地屏蔽字任务完成!!!");
        _askedAgain = _batchWaits;      // that post asks for what such a batch may lack
        if (_batchWaits) DoServerTmpPbzTask();
    }

    // The posts

    PubTimer? oPostTimer;

    /// <summary>A gap is answered by one post. If that does not close it, further tries are left to the timer.</summary>
    bool _askedAgain;

    public void SetPostVersionsTimer()
    {
        StopPostVersionsTimer();
        oPostTimer = TimerManager.Instance.AddTimer(Config.RUN_INTERVAL, true, OnPostPbzVer);
        OnPostPbzVer();
    }

    public void StopPostVersionsTimer()
    {
        TimerManager.Instance.RemoveTimer(oPostTimer);
        oPostTimer = null;
    }

    public void OnPostPbzVer() => CUpdateTool.PostPbzVer();

    // What the server sends

    /// <summary>Hears of each chunk whether it could be stored, with a text for the log.</summary>
    public Action<bool, string>? ShieldUpdateCallBack;

    /// <summary>A last chunk came while tasks were running.</summary>
    bool _batchWaits;

    public void AddServerPbzData(string sData)
    {
        try
        {
            Dictionary<string, object> chunk = PbzJson.Map(sData);
            CSaveShieldTmpDataMgr.UpdateServerPbzTmpData(chunk.Keys.First(), chunk);
        }
        catch (Exception error)
        {
            Log.Error("AddServerPbzData: {0}, fail: {1}", sData, error.Message);
            ShieldUpdateCallBack?.Invoke(false, "[shield]屏蔽字库更新失败！");
            return;
        }
        ShieldUpdateCallBack?.Invoke(true, "[shield]屏蔽字库有更新，更新成功！");
    }

    /// <summary>The last chunk of a batch has come.</summary>
    public void DoServerTmpPbzTask()
    {
        _batchWaits = Tasks.IsPbzTaskRun();
        if (_batchWaits) return;

        CSaveShieldTmpDataMgr.DropHeldVersions();
        if (CSaveShieldTmpDataMgr.GetServerPbzTmpData().Count == 0) return;

        if (CUpdateTool.IsPbzVerContinuous()) DoUpdateServerPbzTask();
        else if (!_askedAgain)
        {
            _askedAgain = true;
            Log.Info("有缺包, 重新获取");
            CUpdateTool.PostPbzVer();
        }
        else if (CSaveShieldTmpDataMgr.DropBehindGaps()) DoUpdateServerPbzTask();
    }

    public void DoUpdateServerPbzTask()
    {
        Log.Info("执行更新服务端下发的屏蔽字库到工作缓存的任务!!!");
        _askedAgain = false;
        _inBatch = true;
        Tasks.SetTaskRun(true);
        CSaveShieldTmpDataMgr.BeginBatch();
        AddDoPbzTask(CUpdateTool.GetAddServerPbzDataList(), (int)TASKCLASS.UPDATEPBZ, DoSaveServerPbzTask);
    }

    public void DoSaveServerPbzTask()
    {
        Log.Info("执行保存服务端下发的屏蔽字库任务!!!");
        foreach ((string type, Dictionary<string, object> document) in CSaveShieldTmpDataMgr.GetServerPbzTmpData()) _applied[type] = PbzJson.Versions(document, type).Keys.Last();
        _inBatch = false;
        AddDoPbzTask(CUpdateTool.GetSaveServerPbzDataList(), (int)TASKCLASS.SAVERPBZ, SaveServerPbzFinish);
    }

    public void SaveServerPbzFinish()
    {
        CUpdateTool.SaveServerPbzMaxVersionToLocal();
        CSaveShieldTmpDataMgr.EndBatch();
        Tasks.SetTaskRun(false);
        Log.Info("保存服务端下发的屏蔽字库任务完成!!!");
        if (_batchWaits) DoServerTmpPbzTask();
    }
}
