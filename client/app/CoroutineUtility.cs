/*
 * Lets code that is no component start and stop tasks through the one it holds.
 */
using System.Collections;
using Engine;

/// <summary>Starts tasks on one component.</summary>
public class CoroutineUtility(Component hook)
{
    readonly Component m_Hook = hook;

    public SceneTask StartCoroutine(IEnumerator steps) => m_Hook.StartTask(steps);

    public void StopCoroutine(SceneTask? task) => m_Hook.StopTask(task);
}
