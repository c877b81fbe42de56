/*
 * Lets keys drive a dropdown in two states, told apart by whether OpenList is null. While it is
 * closed, InputCallback answers one opening key: Open copies Value into selectedIdx and
 * SelectOption(0) puts the focus on that option. While it is open, keys go to WalkList, which
 * moves selectedIdx through SelectOption or closes the list. Walking changes only selectedIdx and
 * the focus; Value follows when "A" takes the option, so cancelling leaves it as it was.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>A dropdown whose list a gamepad can open, walk through and close.</summary>
public class PubDropdown : Dropdown, IUIControl
{
    public SceneObject? attachObject;
    public SceneObject? AttachObject { get => attachObject; set => attachObject = value; }

    public BindBtn bindExBtn = BindBtn.Null;
    public BindBtn BindExBtn { get => bindExBtn; set => bindExBtn = value; }

    /// <summary>"A" opens the list in place of <see cref="bindExBtn"/>. It takes an option in either case.</summary>
    public bool respondA = true;
    public bool RespondA { get => respondA; set => respondA = value; }

    public BindBtn bindCancelBtn = BindBtn.B, bindUpBtn = BindBtn.LeftStickUp, bindDownBtn = BindBtn.LeftStickDown;
    public BindBtn BindCancelBtn { get => bindCancelBtn; set => bindCancelBtn = value; }
    public BindBtn BindUpBtn { get => bindUpBtn; set => bindUpBtn = value; }
    public BindBtn BindDownBtn { get => bindDownBtn; set => bindDownBtn = value; }

    public SceneObject? selectActiveObject;
    public SceneObject? SelectActiveObject { get => selectActiveObject; set => selectActiveObject = value; }

    public StickController stickController = new();
    public StickController StickController { get => stickController; set => stickController = value; }

    [NotStored] public UIGroup? parent;

    public virtual void SetParent(UIGroup? parent) => this.parent = parent;

    protected override void OnCreated()
    {
        base.OnCreated();
        stickController.Init(Owner);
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

    public virtual bool InputCallback(string key, PressEvent type)
    {
        if (!IsAlive(this)) return false;
        if (UISelection.Now == Owner && stickController.IsRespondStick(key)) return stickController.Move(key, type);
        if (!Owner.ActiveInScene) return false;
        // An open list has the focus on an option, not on Owner, so the stick check above lets the
        // stick pass and the default up and down bindings work here.
        if (OpenList != null) return WalkList(key, type);
        if (type != PressEvent.WasPressed || !(respondA ? key == EventDef.A : bindExBtn.Is(key))) return false;

        Open();
        SelectOption(0);
        return true;
    }

    public override void Open()
    {
        // Only a list that is still closed starts from Value; a second call while it is open keeps
        // the option walked to.
        if (OpenList == null) selectedIdx = Value;
        base.Open();
    }

    bool WalkList(string key, PressEvent type)
    {
        // Tested before the type, so a press, a hold or a release of the cancel key closes the
        // list alike.
        if (bindCancelBtn.Is(key))
        {
            Close();
            return true;
        }
        if (type != PressEvent.WasPressed) return false;

        if (key == EventDef.A)
        {
            // Close comes first, so the focus has left the options by the time Value changes.
            Close();
            Value = selectedIdx;
            return true;
        }
        int way = bindUpBtn.Is(key) ? -1 : bindDownBtn.Is(key) ? 1 : 0;
        if (way == 0) return false;

        SelectOption(way);
        return true;
    }

    int selectedIdx;    // the option that "A" would take

    [Living] Transform? Items => OpenList?.Transform.Find("Viewport/Content");

    Transform? Item
    {
        get
        {
            Transform? items = Items;
            // Null while the list is closed or the index is past the options, as 0 is when there
            // are none.
            if (items == null || selectedIdx >= Options.Count) return null;

            string name = $"Item {selectedIdx}: {Options[selectedIdx]}";    // no path: an option may hold a slash
            // The index is part of the name, so options with equal texts are still told apart.
            for (int i = 0; i < items.Count; i++)
                if (items[i].Name == name) return items[i];
            return null;
        }
    }

    /// <param name="direction">-1 for the option above, 1 for the one below, 0 for the present one.</param>
    public virtual void SelectOption(int direction)
    {
        // Stops at both ends: with 3 options, 2 + 1 is clamped back to 2. The inner Max keeps the
        // upper bound at 0 for an empty list, since Math.Clamp throws when it is below the lower
        // one.
        selectedIdx = Math.Clamp(selectedIdx + direction, 0, Math.Max(0, Options.Count - 1));
        Transform? item = Item;
        if (item != null) UISelection.Now = item.Owner;
        KeepInViewPort();
    }

    /// <summary>Below the first screenful, the option stands at the view's lower edge.</summary>
    public virtual void KeepInViewPort()
    {
        Transform? items = Items, item = Item;
        if (items == null || item == null) return;

        // How far the item's lower edge lies below the top of the content. With a view 100 high,
        // an end of 130 moves the content up by 30, and an end of 80 leaves it at 0.
        float end = items.Rect.height + items.Rect.y - item.LocalPosition.y - item.Rect.y;
        items.AnchoredPosition = items.AnchoredPosition with { y = Math.Max(0, end - items.Parent!.Rect.height) };
    }

    /// <summary>The selection comes back out of the list.</summary>
    public override void Close()
    {
        // Asked before base.Close, because ContainsUI finds the options through OpenList. A focus
        // that is already elsewhere is not pulled back.
        bool isInside = UISelection.Now is var now && now != Owner && ContainsUI(now);
        base.Close();
        if (isInside && Owner.ActiveInScene) UISelection.Now = Owner;
    }

    public virtual bool ContainsUI(SceneObject? uiObject) =>
        uiObject != null && (uiObject == Owner || (Items is { } items && uiObject.Transform.Parent == items));

    public virtual void SetSelect(bool select)
    {
        if (select && Owner.ActiveInScene)
        {
            // Focus on the dropdown itself closes its list. Focus on it or on one of its options
            // then stays where it is, and UIControls.Select is not reached.
            if (UISelection.Now == Owner) Close();
            if (ContainsUI(UISelection.Now)) return;
        }
        UIControls.Select(Owner, select, selectActiveObject, parent);
    }

    public void SelectActive(bool active) => UIControls.Show(selectActiveObject, active);

    public virtual void SetAttachShow(bool show) => UIControls.ShowHint(attachObject, show);
}
