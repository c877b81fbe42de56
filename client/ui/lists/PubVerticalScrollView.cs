/*
 * Joins a top-to-bottom list to an ItemFocus, which holds the focused view and its index and reads
 * its settings back from this object through IFocusSettings. The list reports its creation, its
 * frames and the views that come and go; input and selection calls are handed on as they are.
 * Settings are read when they are needed, so a changed value counts from the next move, but the
 * stick controller is initialised only in OnCreated.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>A vertical list for gamepads. Without a count it serves views that the template has placed in it.</summary>
public class PubVerticalScrollView : VerticalScrollView, IUIControl, IFocusSettings
{
    public List<SceneObject> attachObjects = [];
    public List<SceneObject> AttachObjects { get => attachObjects; set => attachObjects = value; }

    public BindBtn bindDownBtn = BindBtn.LeftStickDown;
    public BindBtn BindDownBtn { get => bindDownBtn; set => bindDownBtn = value; }

    public BindBtn bindUpBtn = BindBtn.LeftStickUp;
    public BindBtn BindUpBtn { get => bindUpBtn; set => bindUpBtn = value; }

    public BindBtn bindLeftBtn = BindBtn.LeftStickLeft;
    public BindBtn BindLeftBtn { get => bindLeftBtn; set => bindLeftBtn = value; }

    public BindBtn bindRightBtn = BindBtn.LeftStickRight;
    public BindBtn BindRightBtn { get => bindRightBtn; set => bindRightBtn = value; }

    /// <summary>
    /// A new press moves at once; a held stick is swallowed until this time has passed, so 0.3
    /// gives about three items a second.
    /// </summary>
    public float interval = 0.3f;
    public float Interval { get => interval; set => interval = value; }

    public bool isSelectEndObject;
    public bool IsSelectEndObject { get => isSelectEndObject; set => isSelectEndObject = value; }

    /// <summary>
    /// The least speed: a move takes the larger of this and row size divided by interval. At 0.3
    /// seconds a row of 45 units goes at 200, one of 90 at 300.
    /// </summary>
    public float scrollSpeed = 200;
    public float ScrollSpeed { get => scrollSpeed; set => scrollSpeed = value; }

    /// <summary>
    /// Types missing here are refused before the focused item's own control is asked, so by default
    /// it gets no releases through this list.
    /// </summary>
    public List<PressEvent> eventType = [PressEvent.WasPressed, PressEvent.IsPressed];
    public List<PressEvent> EventType { get => eventType; set => eventType = value; }

    public SceneObject? selectActiveObject;
    public SceneObject? SelectActiveObject { get => selectActiveObject; set => selectActiveObject = value; }

    public StickController stickController = new();
    public StickController StickController { get => stickController; set => stickController = value; }

    readonly ItemFocus _focus;

    /// <summary>
    /// Here because a field initializer cannot use this.
    /// </summary>
    public PubVerticalScrollView() => _focus = new ItemFocus(this, this);

    protected override void OnCreated()
    {
        base.OnCreated();
        _focus.Init();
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

    protected override void OnFrame() => _focus.Advance();

    public override void InitScrollView(List<SceneObject> goPrefabs, int initialCount, Action<int, Transform>? cb, Func<int, string>? cb2 = null,
        float delayItemTime = -1, Action? cbAfterDelayInit = null, Action<Transform>? cbDelPool = null)
    {
        base.InitScrollView(goPrefabs, initialCount, cb, cb2, delayItemTime, cbAfterDelayInit, cbDelPool);
        _focus.Restore();
    }

    protected override void OnShown(int index, Transform view) => _focus.OnShown(index, view);
    /// <summary>
    /// Drops the view but keeps the index, so that OnShown can focus the item's next view.
    /// </summary>
    protected override void OnLeft(Transform view) => _focus.OnLeft(view);

    public virtual bool InputCallback(string key, PressEvent type) => _focus.InputCallback(key, type);
    public virtual void SetSelect(bool select) => _focus.SetSelect(select);
    public virtual void SetAttachShow(bool show) => _focus.SetAttachShow(show);
    public virtual bool ContainsUI(SceneObject? uiObject) => _focus.ContainsUI(uiObject);
    public virtual void SetParent(UIGroup? parent) => _focus.SetParent(parent);

    public void SelectActive(bool select) => UIControls.Show(selectActiveObject, select);

    /// <param name="dir">The name of a key.</param>
    public bool MoveItem(string dir) => _focus.MoveItem(dir);

    /// <returns>1 if the focus has moved, -1 if it waits for its item to come into view, 0 if there is none that way.</returns>
    public int UpdateSelect(BindBtn bindBtn) => _focus.UpdateSelect(bindBtn);

    public Transform? SelectUI => _focus.SelectUI;
    public Transform? BeforeUI => _focus.BeforeUI;

    /// <summary>
    /// The index follows only a direct child of the content; null or another view leaves it as it
    /// was.
    /// </summary>
    public virtual void SetSelectObject(Transform? uiObject) => _focus.Note(uiObject);

    public virtual void KeepInViewPort() => _focus.KeepInViewPort();

    /// <returns>The view's place in the content, or -1.</returns>
    public int GetCurIdxFromContent(Transform? selectUI) => selectUI != null && content != null && selectUI.Parent == content ? selectUI.Index : -1;
}
