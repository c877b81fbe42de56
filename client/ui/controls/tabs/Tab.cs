/*
 * Holds one on/off state and shows one of two child objects to match it. Clicks go through SetChk,
 * which may refuse to switch off; Set then makes the change, swaps the looks and tells the
 * listeners. A TabGroup enters itself by SetTabGroup and AddListener, and through that listener
 * can switch its other tabs off.
 */
using Engine;

namespace VTPublic.UI;

/// <summary>One tab of a group. It has an object for each of its two looks.</summary>
public class Tab : Control, IPointerClick
{
    static readonly PubLog m_logger = new("pubui");

    /// <summary>
    /// Starts on, so a group's first Set(false) counts as a change and brings up the UnSelected
    /// look.
    /// </summary>
    bool _isOn = true;
    public bool IsOn { get => _isOn; set => Set(value); }

    public SceneObject? Selected;
    public SceneObject? UnSelected;

    [NotStored] public int GroupIndex;
    [NotStored] public TabGroup? Group;
    public Action<int, bool>? TabValueChanged;
    public Action<bool>? TabValueChangedWithoutIdx;

    protected override void OnCreated()
    {
        base.OnCreated();
        FindLooks();
        ShowLook();
    }

    /// <summary>A group sets its tabs up before they come alive.</summary>
    internal void FindLooks()
    {
        if (Selected == null) Selected = FindLook("Selected");
        if (UnSelected == null) UnSelected = FindLook("UnSelected");
    }

    SceneObject? FindLook(string name)
    {
        SceneObject? found = Transform.Find(name)?.Owner;
        if (found == null) m_logger.Error($"not find GameObject {name}!");
        return found;
    }

    void ShowLook()
    {
        UIControls.Show(Selected, _isOn);
        UIControls.Show(UnSelected, !_isOn);
    }

    public void Set(bool value)
    {
        // A repeated value tells nobody, so a group may call Set(false) on tabs already off
        // without more callbacks.
        if (_isOn == value) return;

        _isOn = value;
        FindLooks();
        ShowLook();
        TabValueChanged?.Invoke(GroupIndex, value);
        TabValueChangedWithoutIdx?.Invoke(value);
    }

    /// <summary>Sets it as a player would: in most groups the last tab stays on.</summary>
    public void SetChk(bool isOn)
    {
        // In a plain group, a click on the lit tab asks for false and is dropped here; the group
        // itself uses Set, which has no such check.
        if (isOn || Group == null || Group.IgnoreGroup || Group.AllowSwitchOff) Set(isOn);
    }

    public virtual void OnPointerClick(PointerEvent? e)
    {
        // A null event counts as a left click; Usable is required either way.
        if (e is null or { Button: PointerButton.Left } && Usable) SetChk(!_isOn);
    }

    public void SetTabName(string name) => SetTabName(name, name);

    public void SetTabName(string selectedName, string unSelectedName)
    {
        FindLooks();
        SetText(Selected, selectedName, "warning, tab TabSelect not exit child Text");
        SetText(UnSelected, unSelectedName, "warning, tab TabUnselect not exit child Text");
    }

    static void SetText(SceneObject? look, string name, string warning)
    {
        Label? text = look.Living()?.Transform.Find("Text")?.Owner.GetComponent<Label>();
        if (text is PubText byKey) byKey.SetKey(name);
        else if (text != null) text.Text = name;
        else m_logger.Warning(warning);
    }

    /// <summary>
    /// Replaces the listener. A group keeps its own here, so setting another afterwards cuts the
    /// tab off from it.
    /// </summary>
    public void AddListener(Action<int, bool> listener) => TabValueChanged = listener;

    public void AddListener(Action<bool> listener) => TabValueChangedWithoutIdx = listener;

    public void SetTabGroup(TabGroup group, int index) => (Group, GroupIndex) = (group, index);
}
