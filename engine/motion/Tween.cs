namespace Engine;

public enum TweenKind { Move, Rotate, Scale, Fade }

/// <summary>Takes one value of its object from one state to another. Curves of clips do more; this is set up in a template.</summary>
public sealed class Tween : Component
{
    public TweenKind Kind = TweenKind.Scale;

    /// <summary>Place, angles or size in the parent's space; for the alpha of a canvas group only x counts.</summary>
    public Vector3 From = Vector3.one, To = Vector3.one;

    /// <summary>The part of the way, over the part of the time; it may swing beyond either end.</summary>
    public Curve Way = Curve.Linear(0, 0, 1, 1);

    /// <summary>Seconds.</summary>
    public float Length = 0.3f;

    public bool PlayOnStart = true;

    /// <summary>Takes the tween off its object when it is through.</summary>
    public bool RemoveAtEnd = true;

    float _time;

    public bool Playing { get; private set; }

    protected internal override void OnStarted()
    {
        if (PlayOnStart) Restart();
    }

    public void Restart()
    {
        (_time, Playing) = (0, true);
        Show(0);
    }

    void End()
    {
        Playing = false;
        Show(1);
        if (RemoveAtEnd) Destroy(this);
    }

    protected internal override void OnFrame()
    {
        if (!Playing) return;

        _time += Clock.Delta;
        if (_time >= Length) End();
        else Show(_time / Length);
    }

    void Show(float passed)
    {
        Vector3 now = From + (To - From) * Way.Evaluate(passed);
        switch (Kind)
        {
            case TweenKind.Move: Transform.LocalPosition = now; break;
            case TweenKind.Rotate: Transform.LocalEulerAngles = now; break;
            case TweenKind.Scale: Transform.LocalScale = now; break;
            case TweenKind.Fade when Owner.GetComponent<CanvasGroup>() is { } group: group.Alpha = now.x; break;
        }
    }
}
