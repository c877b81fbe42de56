using System.Collections;
using Engine;

/// <summary>
/// Has an object, or the objects directly below it one after the other, slide, fade and swell into place; in reverse, out of it.
/// It runs when the object is switched on, unless the logic starts it through a <see cref="Q7B3.UI.UILink"/>.
/// </summary>
public class CurrencyAnimation : Component
{
    /// <summary>Off, nothing starts by itself, and what is running stands still.</summary>
    public static bool isCanAnimation = true;

    public bool obeyUILink;
    public string animationName = "";

    // Over the part of the time that has passed
    public Curve speedCurve = Rise();
    public Curve alphaCurve = Rise();
    public Curve scaleCurve = new(new CurveKey { Value = 1 }, new CurveKey { Time = 0.5f, Value = 1.2f }, new CurveKey { Time = 1, Value = 1 });

    static Curve Rise() => new(new CurveKey(), new CurveKey { Time = 0.5f, Value = 0.5f, InSlope = 3, OutSlope = 3 }, new CurveKey { Time = 1, Value = 1 });

    /// <summary>From the place of rest to where it comes from, or goes.</summary>
    public Vector2 startOffset;

    // Seconds; the cells' delay adds up from one to the next
    public float animationTime = 1;
    public float delayTime;
    public bool cellDelay;
    public bool reverse;
    public float cellDelayTime;

    bool isAnimationStart;
    float m_DelayTime, m_CellDelayTime;
    Action? m_Complete;

    /// <summary>Something that moves, and how it was at rest.</summary>
    sealed class Part(Transform transform, CanvasGroup group)
    {
        internal readonly Transform Transform = transform;
        internal readonly CanvasGroup Group = group;
        internal readonly float Alpha = group.Alpha;
        internal readonly Vector2 Place = (Vector2)transform.LocalPosition;
        internal float Time;
    }

    readonly List<Part> _parts = [];

    /// <summary>What a layout places, while the objects inside move.</summary>
    readonly List<SceneObject> rectTemp = [];

    public void AddListener(Action? callback) => m_Complete = callback;

    protected override void OnEnabled()
    {
        if (!obeyUILink && isCanAnimation) AnimationEnable();
    }

    protected override void OnDisabled() => AnimationDisable();

    public void AnimationEnable()
    {
        AnimationDisable();
        isAnimationStart = true;
        m_DelayTime = m_CellDelayTime = 0;
        if (cellDelay) PrepareCells();
        else Prepare(Transform);
        StartTask(PlaceInNextFrame());
    }

    IEnumerator PlaceInNextFrame()
    {
        yield return null;
        Rearrange();
    }

    bool HasLayout => Owner.GetComponent<LayoutGroup>() != null;

    void Rearrange()
    {
        if (HasLayout) Layout.Now(Transform);
    }

    void PrepareCells()
    {
        if (HasLayout) Unwrap();
        var cells = new Transform[Transform.Count];
        for (int i = 0; i < cells.Length; i++) cells[i] = Transform[i];
        foreach (Transform cell in cells)
        {
            if (HasLayout) Wrap(cell);
            Prepare(cell);
        }
    }

    void Unwrap()
    {
        foreach (SceneObject wrapper in rectTemp)
        {
            if (wrapper == null) continue;

            while (wrapper.Transform.Count > 0) wrapper.Transform[0].SetParent(Transform, keepPlace: false);
            DestroyNow(wrapper);
        }
        rectTemp.Clear();
    }

    void Wrap(Transform cell)
    {
        var wrapper = new SceneObject(cell.Name + "Temp", Transform) { Layer = Layers.Number("UI") };
        Transform place = wrapper.Transform;
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (cell.AnchorMin, cell.AnchorMax, cell.Pivot);
        (place.SizeDelta, place.AnchoredPosition) = (cell.SizeDelta, cell.AnchoredPosition);
        rectTemp.Add(wrapper);

        cell.SetParent(place, keepPlace: false);
        wrapper.Active = cell.Owner.Active;
        cell.Pivot = cell.AnchorMin = cell.AnchorMax = new Vector2(0.5f, 0.5f);
        cell.AnchoredPosition = Vector2.zero;
    }

    void Prepare(Transform moved)
    {
        CanvasGroup group = moved.Owner.GetOrAdd<CanvasGroup>();
        group.Enabled = true;
        group.BlocksRays = false;
        var part = new Part(moved, group);
        _parts.Add(part);
        if (!reverse) Show(part, 0, 0, 1);
    }

    /// <param name="arrived">The part of the way from the offset to the place of rest.</param>
    void Show(Part part, float arrived, float alpha, float scale)
    {
        Vector2 place = part.Place + startOffset * (1 - arrived);
        part.Transform.LocalPosition = new Vector3(place.x, place.y, 0);
        part.Transform.LocalScale = new Vector3(scale, scale, 1);
        part.Group.Alpha = alpha * part.Alpha;
    }

    protected override void OnFrame()
    {
        if (!isAnimationStart || !isCanAnimation || _parts.Count == 0) return;

        m_DelayTime += Clock.FixedStep;
        if (m_DelayTime < delayTime) return;

        m_CellDelayTime += Clock.FixedStep;
        Part last = _parts[0];
        for (int i = 0; i < _parts.Count; i++)
        {
            last = _parts[reverse ? _parts.Count - 1 - i : i];
            if (m_CellDelayTime >= cellDelayTime * i) Advance(last);
        }
        if (last.Time >= animationTime) Finish();
    }

    void Advance(Part part)
    {
        if (part.Time > animationTime)
        {
            Show(part, reverse ? 0 : 1, reverse ? 0 : 1, 1);
            return;
        }

        part.Time += Clock.FixedStep;
        float passed = part.Time / animationTime, way = speedCurve.Evaluate(passed), alpha = alphaCurve.Evaluate(passed);
        Show(part, reverse ? 1 - way : way, reverse ? 1 - alpha : alpha, scaleCurve.Evaluate(passed));
    }

    void Finish()
    {
        isAnimationStart = false;    // the callback may start it again
        // what has gone out stays hidden, and takes no touches, until it is switched off
        if (!reverse)
        {
            Release();
            Owner.GetComponent<CanvasGroup>()?.Enabled = false;
        }
        m_Complete?.Invoke();
        if (cellDelay) Rearrange();
    }

    void Release()
    {
        foreach (Part part in _parts)
        {
            part.Group.BlocksRays = true;
            part.Group.Enabled = false;
        }
    }

    /// <summary>Puts everything back in its place.</summary>
    public void AnimationDisable()
    {
        isAnimationStart = false;
        foreach (Part part in _parts)
            if (part.Transform != null) Show(part, 1, 1, 1);
        Release();
        _parts.Clear();
    }
}
