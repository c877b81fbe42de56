namespace Engine;

public class Toggle : Control, IPointerClick, ISubmit
{
    [Stored] bool on;
    public bool On
    {
        get => on;
        set
        {
            if (on == value || !value && IsNeeded) return;

            on = value;
            ShowMark();
            if (on && group != null) group.SwitchOffOthers(this);
            changed.Raise(on);
        }
    }

    // The last one that is on, in a group that wants one
    bool IsNeeded => group != null && ActiveAndEnabled && !group.AllowNone && !group.IsOtherOn(this);

    [Stored] ToggleGroup? group;
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            if (group != null) group.Leave(this);
            group = value;
            if (group != null && ActiveAndEnabled) group.Join(this);
        }
    }

    [Stored] Signal<bool> changed = new();
    public Signal<bool> Changed => changed;

    [Stored] Transform? mark;    // seen only while it is on, with all below it

    void ShowMark()
    {
        if (mark != null) mark.Owner.Active = on;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowMark();
        if (group != null) group.Join(this);
    }

    protected internal override void OnDisabled()
    {
        if (group != null) group.Leave(this);
        base.OnDisabled();
    }

    public virtual void OnPointerClick(PointerEvent? e)
    {
        if (IsMain(e) && Usable) On = !On;
    }

    public virtual void OnSubmit(UiEvent? e)
    {
        if (Usable) On = !On;
    }
}
