namespace Engine;

/// <summary>
/// Lies over what has come up by itself, and keeps presses from it until there was none for a moment: a finger that is tapping there
/// means what it has tapped before.
/// </summary>
public sealed class Glass : Graphic, IPointerDown
{
    const double Pause = 0.7;    // seconds

    public static Glass Over(Transform place)
    {
        var glass = new SceneObject("Glass");
        glass.Transform.SetParent(place, false);
        (glass.Transform.AnchorMin, glass.Transform.AnchorMax, glass.Transform.SizeDelta) = (Vector2.zero, Vector2.one, Vector2.zero);
        return glass.AddComponent<Glass>();
    }

    double _quietSince;

    protected internal override void OnCreated() => _quietSince = Clock.RealTime;

    public void OnPointerDown(PointerEvent? e) => _quietSince = Clock.RealTime;

    protected internal override void OnFrame()
    {
        if (Clock.RealTime - _quietSince > Pause) Destroy(Owner);
    }

    protected internal override void Build(List<UiVertex> quads) { }
}
