using System.Collections;
using Engine;

namespace VTPublic;

/// <summary>
/// Works off small tasks, at most one a frame: one at each check while frames are short, and one at each check, too,
/// once too long ones have gone on for a while. Tasks with the same flag form a group with one callback at its end.
/// </summary>
public class TaskManager : MonoSingleton<TaskManager>
{
    public delegate void FrameTask();
    public delegate void TaskCallBack();

    static readonly PubLog m_Logger = new("baselogic");

    readonly Dictionary<string, TaskCallBack> taskCallBackDict = [];
    readonly List<KeyValuePair<string, FrameTask>> taskList = [];

    // seconds
    float idleTime;         // a frame is short if it takes at most half of this
    float busyTime;         // so much time in long frames holds tasks up
    float fpsTime;          // between two checks
    float busyTimeCount;
    float fpsTimeCount;

    /// <summary>The pacing holds for all tasks that wait, not only for this one.</summary>
    /// <param name="preFrameTime">How long a task may hang back once its frame has come. It never does: it runs in that frame.</param>
    public void PushTask(FrameTask taskFunc, string? flag, float idleValue, float ratio, float fps, float preFrameTime)
    {
        idleTime = idleValue;
        busyTime = idleValue * ratio;
        fpsTime = fps;
        taskList.Add(new(Group(flag), taskFunc));
    }

    public void SetCallBack(TaskCallBack pFunc, string? flag) => taskCallBackDict[Group(flag)] = pFunc;

    /// <summary>Drops the group's tasks and its callback.</summary>
    public void ClearTask(string? flag)
    {
        taskList.RemoveAll(task => task.Key == Group(flag));
        taskCallBackDict.Remove(Group(flag));
    }

    static string Group(string? flag) => string.IsNullOrEmpty(flag) ? "default" : flag;

    protected override void OnFrame()
    {
        if (taskList.Count == 0) return;

        fpsTimeCount += Clock.Delta;
        if (fpsTimeCount < fpsTime) return;

        if (Clock.Delta * 2 <= idleTime)
        {
            StartTask(Run());
            busyTimeCount = 0;
        }
        else if (busyTimeCount >= busyTime) StartTask(Run());
        else busyTimeCount += fpsTime;
        fpsTimeCount = 0;
    }

    /// <summary>A task of the engine, so that one that throws ends only itself.</summary>
    IEnumerator Run()
    {
        (string flag, FrameTask task) = taskList[0];
        taskList.RemoveAt(0);
        task();
        if (!taskList.Exists(left => left.Key == flag) && taskCallBackDict.Remove(flag, out TaskCallBack? finished)) finished();
        if (taskList.Count == 0) m_Logger.Info("本次分帧任务已完成");
        yield break;
    }
}
