namespace VTPublic;

public delegate void TimerEventHandler();

/// <summary>Fires once the frame time it has gathered is above the trigger time. Times are seconds.</summary>
public class PubTimer
{
    public bool Tricking;
    public float CurTime;
    public float TriggerTime;
    public bool Loop;
    public event TimerEventHandler? Tick;

    public PubTimer(float triggerTime, bool loop)
    {
        TriggerTime = triggerTime;
        Loop = loop;
    }

    public void Start() => Tricking = true;
    public void Stop() => Tricking = false;
    public void Continue() => Tricking = true;

    public void Restart()
    {
        Tricking = true;
        CurTime = 0;
    }

    public void ResetTriggerTime(float triggerTime) => TriggerTime = triggerTime;

    /// <returns>False when the timer has finished.</returns>
    public bool Update(float deltaTime)
    {
        if (!Tricking) return true;

        CurTime += deltaTime;
        if (CurTime <= TriggerTime) return true;

        Tricking = false;    // and so it stays if a handler throws
        Tick?.Invoke();
        if (!Loop) return false;

        Restart();
        return true;
    }
}
