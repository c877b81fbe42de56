using Engine;

namespace VTPublic.UI;

/// <summary>Keeps one of its tabs on, and tells which.</summary>
public class TabGroup : Component
{
    static readonly PubLog m_logger = new("pubui");

    /// <summary>Lets several tabs be on.</summary>
    public bool IgnoreGroup;

    /// <summary>Lets players switch the last one off.</summary>
    public bool AllowSwitchOff;

    public List<Tab> TabList = [];

    /// <summary>What tabs are made from; without it, the first one in the group.</summary>
    public Tab? TemplateTab;

    public Action<int, bool>? GroupSelectTabChanged;

    /// <summary>For the logic; the group itself goes by the layout on its own object.</summary>
    public LinearLayout? layoutGroup;

    public void Init(Action<int, bool>? listener) => Init(listener, -1);

    /// <param name="selectIdx">The tab to switch on; -1 for none.</param>
    public void Init(Action<int, bool>? listener, int selectIdx)
    {
        GroupSelectTabChanged = listener;
        for (int i = 0; i < TabList.Count; i++) TakeIn(TabList[i], i);
        if (selectIdx >= 0) TabList[selectIdx].SetChk(true);
    }

    void TakeIn(Tab tab, int index)
    {
        tab.Set(false);
        tab.SetTabGroup(this, index);
        tab.AddListener(NotifyTabOn);
    }

    public void InitByTabNames(List<string> names, Action<int, bool>? listener) => InitByTabNames(names, listener, -1);

    readonly List<SceneObject> _made = [];

    /// <summary>Makes a tab for each name, in place of those before.</summary>
    public void InitByTabNames(List<string> names, Action<int, bool>? listener, int selectIdx)
    {
        Clear();
        Tab? template = TemplateTab.Living() ?? FirstTab();
        if (template == null)
        {
            m_logger.Error("not exist template tab, please check!");
            return;
        }
        template.Owner.Active = false;
        GroupSelectTabChanged = listener;
        for (int i = 0; i < names.Count; i++)
        {
            Tab tab = Copy(template, Transform);
            _made.Add(tab.Owner);
            TabList.Add(tab);
            TakeIn(tab, i);
            tab.SetTabName(names[i]);
            tab.Owner.Active = true;
        }
        if (selectIdx >= 0) TabList[selectIdx].SetChk(true);
    }

    Tab? FirstTab() => Transform.Count > 0 ? Transform[0].Owner.GetComponent<Tab>() : null;

    /// <summary>Tabs that the group has not made lose only their component.</summary>
    public void Clear()
    {
        foreach (Tab tab in TabList) DestroyNow(tab);
        foreach (SceneObject made in _made) DestroyNow(made);
        TabList.Clear();
        _made.Clear();
        GroupSelectTabChanged = null;
    }

    public void SetSpacing(int space)
    {
        LinearLayout? layout = Owner.GetComponent<LinearLayout>();
        if (layout == null)
        {
            layout = Owner.AddComponent<LinearLayout>();
            layout.Vertical = true;
        }
        layout.Spacing = space;
    }

    /// <exception cref="ArgumentException">The tab is not one of these.</exception>
    public void ValidateTabIsInGroup(Tab? tab)
    {
        if (tab == null || !TabList.Contains(tab)) throw new ArgumentException($"Tab {tab} is not part of TabGroup {this}");
    }

    Tab TabAt(int index)
    {
        Tab? tab = TabList.ElementAtOrDefault(index);
        ValidateTabIsInGroup(tab);
        return tab!;
    }

    public virtual void SetChk(int index, bool isOn) => TabAt(index).SetChk(isOn);

    /// <summary>Hears from each tab that has changed.</summary>
    public void NotifyTabOn(int index, bool value)
    {
        Tab changed = TabAt(index);
        GroupSelectTabChanged?.Invoke(index, value);
        if (!value || IgnoreGroup) return;

        foreach (Tab tab in TabList.ToArray())    // a listener may build the tabs anew
            if (tab != changed && tab != null) tab.Set(false);
    }

    public bool AnyTabsOn() => TabList.Exists(tab => tab.IsOn);
}
