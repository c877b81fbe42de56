using System.Collections;
using Engine;
using Q7B3;

/// <summary>Runs one routine after the other, for as long as the factory makes them.</summary>
public class Coroutines
{
    /// <summary>Hosts the task; the main object does if it is missing.</summary>
    public Component? target;
    public Func<IEnumerator?>? getEnumerator;

    public void StartCoroutine()
    {
        if (target != null) target.StartTask(RunAll());
        else AppMain.coroutineUtility.StartCoroutine(RunAll());
    }

    IEnumerator RunAll()
    {
        while (getEnumerator?.Invoke() is { } routine)
            while (routine.MoveNext()) yield return routine.Current;
    }
}
