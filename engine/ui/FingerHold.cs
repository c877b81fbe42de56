namespace Engine;

/// <summary>Who moves a thing that several fingers touch: the one that took hold first, until it leaves the glass.</summary>
public struct FingerHold
{
    int? _finger;
    int _press;

    internal readonly bool IsTaken => _finger != null;

    internal readonly bool IsFreeFor(PointerEvent e) =>
        _finger is not { } first || e.Finger == first || _press == 0 || Pointers.PressOf(first) != _press;

    public bool Take(PointerEvent e)
    {
        if (!IsFreeFor(e)) return false;

        (_finger, _press) = (e.Finger, Pointers.PressOf(e.Finger));
        return true;
    }

    public readonly bool IsOf(PointerEvent e) => e.Finger == _finger;

    internal void End() => _finger = null;
}
