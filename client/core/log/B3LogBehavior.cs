using B3Log;
using Engine;

/// <summary>Writes the waiting events out once a second.</summary>
public class B3LogBehavior : Component
{
    float tempSecond;

    protected override void OnFrame()
    {
        if (tempSecond >= 1)
        {
            tempSecond = 0;
            ELog.FlushLogCash();
        }
        tempSecond += Clock.Delta;
    }

    protected override void OnDestroyed() => ELog.FlushLogCash();
}
