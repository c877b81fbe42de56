using Engine;

/// <summary>Marks an object that takes the clicks and drags which others pass on.</summary>
public class OnClickRayBack : Component
{
    /// <summary>The marked objects under the pointer, front to back, but for the one that asks.</summary>
    internal static List<SceneObject> Under(PointerEvent e, SceneObject asker)
    {
        List<SceneObject> hits = [];
        if (EventSystem.Current != null) EventSystem.Current.HitAll(e.Position, hits);
        hits.RemoveAll(hit => hit == asker || hit.GetComponent<OnClickRayBack>() == null);
        return hits;
    }

    internal static void Send<T>(SceneObject target, Action<T> call) where T : class
    {
        if (target == null) return;

        foreach (T handler in target.GetComponents<T>())
            if (handler is Component part && part.ActiveAndEnabled) call(handler);
    }
}

/// <summary>Passes a click through to all marked objects underneath.</summary>
public class OnClickRay : Component, IPointerClick
{
    // Marked objects that pass clicks on themselves would send one to and fro
    static bool _passes;

    /// <summary>Is told whether anything got the click.</summary>
    [NotStored] public Action<bool>? clickSomeThing;

    public void OnPointerClick(PointerEvent? e)
    {
        if (e == null || _passes) return;

        List<SceneObject> marked = OnClickRayBack.Under(e, Owner);
        marked.Remove(e.Hit!);
        _passes = true;
        try
        {
            foreach (SceneObject target in marked) OnClickRayBack.Send<IPointerClick>(target, handler => handler.OnPointerClick(e));
        }
        finally { _passes = false; }
        clickSomeThing?.Invoke(marked.Count > 0);
    }
}

/// <summary>On an area that scrolls up and down: a sideways slip that ends on the marked object where it began is a click on that.</summary>
public class OnDragCallClickEvent : Component, IDragBegin, IDrag, IDragEnd
{
    /// <summary>Pixels up or down in one step, from which on it is a real drag.</summary>
    public float ScrollValueY;

    SceneObject? _begunOn;

    public void OnDragBegin(PointerEvent? e) => _begunOn = e != null && Math.Abs(e.Delta.y) < ScrollValueY ? OnClickRayBack.Under(e, Owner).FirstOrDefault() : null;

    public void OnDrag(PointerEvent? e)
    {
        if (e != null && Math.Abs(e.Delta.y) > ScrollValueY) _begunOn = null;
    }

    public void OnDragEnd(PointerEvent? e)
    {
        SceneObject? begunOn = _begunOn;
        _begunOn = null;
        if (e != null && begunOn != null && begunOn == OnClickRayBack.Under(e, Owner).FirstOrDefault())
            OnClickRayBack.Send<IPointerClick>(begunOn, handler => handler.OnPointerClick(e));
    }
}

/// <summary>Passes a drag on to the marked objects above its own.</summary>
public class OnDragRay : Component, IDragBegin, IDrag, IDragEnd
{
    readonly List<SceneObject> _targets = [];

    public void OnDragBegin(PointerEvent? e)
    {
        _targets.Clear();
        for (Transform? above = Transform.Parent; above != null; above = above.Parent)
            if (above.Owner.GetComponent<OnClickRayBack>() != null) _targets.Add(above.Owner);
        Send<IDragBegin>(handler => handler.OnDragBegin(e));
    }

    public void OnDrag(PointerEvent? e) => Send<IDrag>(handler => handler.OnDrag(e));

    public void OnDragEnd(PointerEvent? e)
    {
        Send<IDragEnd>(handler => handler.OnDragEnd(e));
        _targets.Clear();
    }

    void Send<T>(Action<T> call) where T : class
    {
        foreach (SceneObject target in _targets) OnClickRayBack.Send(target, call);
    }
}
