namespace Engine;

/// <summary>
/// Lies for a moment over what has come up by itself, and keeps presses from it: a finger that is tapping there means what it has tapped
/// before.
/// </summary>
public sealed class Glass : Graphic, IPointerDown
{
    const double Pause = 0.7;    // seconds

    /// <param name="outlastsTaps">It stays until the player pauses: he taps on and on without looking.</param>
    public static Glass Over(Transform place, bool outlastsTaps = false)
    {
        var glass = new SceneObject("Glass");
        Transform t = glass.Transform;
        t.SetParent(place, false);
        (t.AnchorMin, t.AnchorMax, t.SizeDelta, t.AnchoredPosition) = (Vector2.zero, Vector2.one, Vector2.zero, Vector2.zero);
        var made = glass.AddComponent<Glass>();
        made._outlastsTaps = outlastsTaps;
        return made;
    }

    bool _outlastsTaps;
    double _since;

    protected internal override void OnCreated() => _since = Clock.RealTime;

    public void OnPointerDown(PointerEvent? e)
    {
        if (_outlastsTaps) _since = Clock.RealTime;
    }

    protected internal override void OnFrame()
    {
        if (Clock.RealTime - _since > Pause) Destroy(Owner);
    }

    protected internal override void Build(List<UiVertex> quads) { }
}
