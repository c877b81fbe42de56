namespace VTPublic.WordsCheck;

/// <summary>Spreads the update's tasks over frames.</summary>
public class CSplitAddMgr : Singleton<CSplitAddMgr>
{
    /// <summary>A group of their own, so that dropping them costs nobody else a task.</summary>
    const string Group = "wordscheck";
    const float Pace = 1 / 30f;

    bool IsTaskRun;

    /// <summary>The cache is being loaded, or a batch applied or saved.</summary>
    public bool IsPbzTaskRun() => IsTaskRun;

    public void SetTaskRun(bool bRun) => IsTaskRun = bRun;

    /// <summary>Runs once, after the last task that waits.</summary>
    public void SetCallback(TaskManager.TaskCallBack oFunction) => TaskManager.Instance.SetCallBack(oFunction, Group);

    /// <param name="iType">A <see cref="TASKCLASS"/>.</param>
    public void AddTask(object Data, int iType)
    {
        if (CTaskFactory.CreateDataBase(iType) is not { } task) return;

        task.SetData(Data);
        TaskManager.Instance.PushTask(task.DoTask, Group, idleValue: Pace, ratio: 2, fps: Pace, preFrameTime: 0);
    }

    internal void DropTasks()
    {
        TaskManager.Instance.ClearTask(Group);
        IsTaskRun = false;
    }
}
