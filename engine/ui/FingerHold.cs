namespace Engine;

/// <summary>Who moves a thing that several fingers touch: the one that took hold first, as long as it stays.</summary>
struct FingerHold
{
    int? _finger;

    internal readonly bool IsTaken => _finger != null;

    internal readonly bool IsFreeFor(PointerEvent e) => _finger is not { } first || e.Finger == first || !Pointers.IsDown(first);

    internal bool Take(PointerEvent e)
    {
        if (!IsFreeFor(e)) return false;

        _finger = e.Finger;
        return true;
    }

    internal readonly bool IsOf(PointerEvent e) => e.Finger == _finger;

    internal void End() => _finger = null;
}
