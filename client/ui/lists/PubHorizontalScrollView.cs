/*
 * Passes what happens to a left-to-right list on to its focus object, which keeps track of the
 * item the gamepad is on. The list reports its creation, its frames and the views that come and
 * go, while input and selection calls go straight through. Refilling the list ends by restoring
 * the focus.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>A horizontal list for gamepads.</summary>
public class PubHorizontalScrollView : HorizontalScrollView, IUIControl
{
    public ItemFocus focus = new();

    protected override void OnCreated()
    {
        base.OnCreated();
        focus.Init(this);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetAttachShow(true);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        SetAttachShow(false);
    }

    protected override void OnFrame() => focus.Advance();

    public override void InitScrollView(List<SceneObject> goPrefabs, int initialCount, Action<int, Transform>? cb, Func<int, string>? cb2 = null,
        float delayItemTime = -1, Action? cbAfterDelayInit = null, Action<Transform>? cbDelPool = null)
    {
        base.InitScrollView(goPrefabs, initialCount, cb, cb2, delayItemTime, cbAfterDelayInit, cbDelPool);
        // Last, since the focus is looked for among the views that the list holds by now.
        focus.Restore();
    }

    protected override void OnShown(int index, Transform view) => focus.OnShown(index, view);
    protected override void OnLeft(Transform view) => focus.OnLeft(view);

    public virtual bool InputCallback(string key, PressEvent type) => focus.InputCallback(key, type);
    public virtual void SetSelect(bool select) => focus.SetSelect(select);
    public virtual void SetAttachShow(bool show) => focus.SetAttachShow(show);
    public virtual bool ContainsUI(SceneObject? uiObject) => focus.ContainsUI(uiObject);
    public virtual void SetParent(UIGroup? parent) => focus.SetParent(parent);
}
