using System.Collections;

namespace Engine;

/// <summary>A routine that runs over many frames. However it ends, its finally blocks run.</summary>
public sealed class SceneTask : IWait
{
    // Frame times are rounded: without some leeway, 50 frames of 0.02 s would fall short of a second.
    const double Leeway = 1e-5;

    // A routine waits for the end of the one above it.
    readonly Stack<IEnumerator> _routines = new();
    bool _running;
    object? _waitsFor;
    double _waitEnd;

    internal SceneTask(Component owner, IEnumerator steps)
    {
        Owner = owner;
        _routines.Push(steps);
    }

    internal Component Owner { get; }

    public bool Done { get; private set; }

    internal bool WaitsForDrawing => ReferenceEquals(_waitsFor, Wait.Drawn);

    internal bool WaitsForEndedTask => _waitsFor is SceneTask { Done: true };

    /// <summary>Goes on if the wait is over, up to the next one.</summary>
    internal void Continue()
    {
        if (Done || _running) return;

        _running = true;
        try
        {
            if (IsWaitOver())
                while (!Done && TakeStep()) { }
        }
        catch (Exception error)
        {
            Done = true;
            EngineLog.LogCaught(error, Owner);
        }
        _running = false;
        if (Done) CleanUp();
    }

    bool IsWaitOver() => _waitsFor switch
    {
        WaitSeconds wait => wait.Now >= _waitEnd - Leeway,
        WaitUntil wait => wait.Done,
        IWait wait => wait.Done,
        _ => true,
    };

    /// <summary>Answers whether the task can go on in this frame.</summary>
    bool TakeStep()
    {
        _waitsFor = null;
        IEnumerator routine = _routines.Peek();
        if (!routine.MoveNext())
        {
            CleanUp(_routines.Pop());
            Done |= _routines.Count == 0;
            return true;
        }

        _waitsFor = routine.Current;
        switch (_waitsFor)
        {
            case WaitSeconds wait:
                _waitEnd = wait.End;
                return false;
            case WaitUntil or IWait:
                return IsWaitOver();
            case IEnumerator inner:
                _routines.Push(inner);
                return true;
            default:
                return false;
        }
    }

    /// <summary>One that stops itself still runs up to its next wait.</summary>
    internal void Stop()
    {
        if (Done) return;

        Done = true;
        if (!_running) CleanUp();
    }

    void CleanUp()
    {
        while (_routines.TryPop(out IEnumerator? routine)) CleanUp(routine);
    }

    void CleanUp(IEnumerator routine)
    {
        try
        {
            (routine as IDisposable)?.Dispose();
        }
        catch (Exception error)
        {
            EngineLog.LogCaught(error, Owner);
        }
    }
}
