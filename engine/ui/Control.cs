namespace Engine;

/// <summary>
/// Something to press, turn or type into. To make your own, override, do your part and call the base.
/// Code presses controls too, and then hands over no event.
/// </summary>
public class Control : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, ISelect, IDeselect
{
    internal override bool IsOnCanvas => true;

    [Stored] bool interactable = true;
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            UpdateLook();
        }
    }

    /// <summary>Switched on, interactable, and no group around it says otherwise.</summary>
    public bool Usable => interactable && ActiveAndEnabled && CanvasGroup.LetsUse(Transform);

    [Stored] Graphic? target;

    /// <summary>The graphic that shows the state; without one named, the one on the same object.</summary>
    public Graphic? Target
    {
        get => target;
        set
        {
            target = value;
            UpdateLook(instant: true);
        }
    }

    [Stored] LookChange lookChange = LookChange.Tint;
    public LookChange LookChange
    {
        get => lookChange;
        set
        {
            lookChange = value;
            UpdateLook(instant: true);
        }
    }

    [Stored] Looks looks = new();
    public Looks Looks
    {
        get => looks;
        set
        {
            looks = value;
            UpdateLook(instant: true);
        }
    }

    [Stored] Graphic? lettering;    // what is written on it; being disabled shows there, too

    protected internal override void OnCreated()
    {
        if (target == null) target = Owner.GetComponent<Graphic>();
    }

    protected internal override void OnEnabled()
    {
        _hovered = _pressed = false;
        UpdateLook(instant: true);
    }

    protected internal override void OnDisabled() => _hovered = _pressed = false;

    bool _hovered, _pressed, _selected;

    public virtual void OnPointerEnter(PointerEvent? e) => Change(ref _hovered, true);

    public virtual void OnPointerExit(PointerEvent? e) => Change(ref _hovered, false);

    public virtual void OnPointerDown(PointerEvent? e)
    {
        if (IsMain(e)) Change(ref _pressed, true);
    }

    public virtual void OnPointerUp(PointerEvent? e)
    {
        if (IsMain(e)) Change(ref _pressed, false);
    }

    public virtual void OnSelect(UiEvent? e) => Change(ref _selected, true);

    public virtual void OnDeselect(UiEvent? e) => Change(ref _selected, false);

    private protected static bool IsMain(PointerEvent? e) => e == null || e.Button == PointerButton.Left;

    void Change(ref bool state, bool value)
    {
        state = value;
        UpdateLook();
    }

    internal void UpdateLook(bool instant = false)
    {
        if (!ActiveAndEnabled) return;

        Look look = !Usable ? Look.Disabled
            : _pressed ? Look.Pressed
            : _hovered ? Look.Hover
            : _selected ? Look.Selected
            : Look.Normal;
        Show(look, instant);
    }

    /// <summary>Runs when the state changes; instant when there is nothing to change from.</summary>
    protected internal virtual void Show(Look look, bool instant)
    {
        if (lettering != null) lettering.Tint = looks.LetteringTint(look);
        if (target == null) return;

        if (lookChange == LookChange.Tint) target.Tint = looks.Tint(look);
        if (lookChange == LookChange.Sprite && target is Image image) image.OverrideSprite = looks.Sprite(look);
    }
}
