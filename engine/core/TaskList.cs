/*
 * Keeps the components' running tasks in one shared list and moves them on. Start gives a task its
 * first step at once, Run goes through the list and then again for tasks whose awaited task has
 * ended, and RunAfterDrawing serves those that wait for drawing. Tasks that are done stay in the
 * list until the next Run takes them out, so the loops keep their places while a step starts or
 * stops others.
 */
using System.Collections;

namespace Engine;

/// <summary>The running tasks, in the order in which they started.</summary>
static class TaskList
{
    static readonly List<SceneTask> Tasks = [];

    internal static bool MayRun(Component owner) => owner.Owner.ActiveInScene && !owner.Has(Stage.Leaving);

    internal static SceneTask Start(Component owner, IEnumerator steps)
    {
        if (!EngineObject.IsAlive(owner)) throw new InvalidOperationException($"{owner} has been destroyed and starts no task");

        var task = new SceneTask(owner, steps);
        // The caller gets a task in this case too, but a stopped one that never enters the list.
        if (!MayRun(owner))
        {
            EngineLog.LogWarning($"{owner} is not active, so its task {steps.GetType().Name} does not start", owner);
            task.Stop();
            return task;
        }

        // Flag and list entry come before the first step, because that step may call StopAll for
        // its own owner, which returns early without the flag and finds only listed tasks.
        owner.Stage |= Stage.HasTasks;
        Tasks.Add(task);
        task.Continue();
        return task;
    }

    internal static void StopAll(Component owner)
    {
        if (!owner.Has(Stage.HasTasks)) return;

        // Tasks are only stopped here, not removed, since this may be called from a step while Run
        // is going through the list by index.
        owner.Stage &= ~Stage.HasTasks;
        for (int i = 0; i < Tasks.Count; i++)
            if (ReferenceEquals(Tasks[i].Owner, owner)) Tasks[i].Stop();
    }

    internal static void Run()
    {
        // The only removal, done before the loops begin to count on indexes.
        Tasks.RemoveAll(static task => task.Done);
        int count = Tasks.Count;    // what starts meanwhile has had its first step
        for (int i = 0; i < count; i++)
            if (!Tasks[i].WaitsForDrawing) Tasks[i].Continue();
        // Repeats until a pass moves nobody on. If C waits for B and B for A, listed as C, B, A,
        // and A ends in the loop above, the first pass continues B; if that ends B, the second
        // continues C.
        while (ContinueWaiters()) { }
    }

    /// <summary>Who waited for a task that ended later in the list goes on in the same frame.</summary>
    static bool ContinueWaiters()
    {
        bool any = false;
        for (int i = 0; i < Tasks.Count; i++)
        {
            if (Tasks[i].Done || !Tasks[i].WaitsForEndedTask) continue;

            Tasks[i].Continue();
            any = true;
        }
        return any;
    }

    internal static void RunAfterDrawing()
    {
        // Counted beforehand, so a task that one of these steps starts is not continued a second
        // time here.
        int count = Tasks.Count;
        for (int i = 0; i < count; i++)
            if (Tasks[i].WaitsForDrawing) Tasks[i].Continue();
    }
}
