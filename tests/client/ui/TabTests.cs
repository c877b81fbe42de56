/*
 * Checks how tab groups choose, show and report their open tab when it is changed by clicks, by
 * code or by gamepad buttons. MakeTabs builds a group with tabs that have both looks, and GiveKeys
 * places a group under a UIGroup so that pad presses can reach it. Open then reads the state back
 * from the scene as a string of indexes, while _heard or a local list collects the callbacks. What
 * is shown and what is told are therefore checked apart from each other.
 */
using Engine;
using VTPublic.UI;

namespace ClientTests;

public sealed class TabTests : GamepadTest
{
    readonly List<string> _heard = [];

    void Hear(int index, bool on) => _heard.Add($"{index} {(on ? "on" : "off")}");

    /// <summary>
    /// The change callback runs after the tabs are listed but before the group is activated, so
    /// whatever it sets is already there when the group comes alive.
    /// </summary>
    T MakeTabs<T>(int count, Action<T>? change = null) where T : TabGroup
    {
        T group = Make<T>("Tabs");
        for (int i = 0; i < count; i++)
        {
            Tab tab = Make<Tab>($"{i}", new Vector2(i * 120, 0), group.Transform);
            // Each look gets a child named Text that holds the Label; the test of tabs made from
            // names reads the captions from there.
            foreach (string look in new[] { "Selected", "UnSelected" }) new SceneObject("Text", new SceneObject(look, tab.Transform).Transform).AddComponent<Label>();
            tab.Owner.Active = true;
            group.TabList.Add(tab);
        }
        change?.Invoke(group);
        group.Owner.Active = true;
        return group;
    }

    UIGroup GiveKeys(PubTabGroup group)
    {
        UIGroup keys = Make<UIGroup>("Keys");
        keys.uiGameObjects = [group.Owner];
        keys.Owner.Active = true;
        return keys;
    }

    /// <summary>
    /// A tab counts as open only if its flag and both of its looks agree. Two open tabs would give
    /// "0 2" and none gives an empty string, so one comparison also catches a surplus tab.
    /// </summary>
    static string Open(TabGroup group) => string.Join(' ', group.TabList.Where(tab => tab.IsOn && tab.Selected!.Active && !tab.UnSelected!.Active).Select(tab => tab.GroupIndex));

    /// <summary>
    /// Tab 0 is open at the start and tab 2 is clicked twice. By default the second click changes
    /// nothing. With AllowSwitchOff it closes tab 2 and leaves none open. With IgnoreGroup tab 2
    /// goes on and off by itself while tab 0 stays open.
    /// </summary>
    [Theory]
    [InlineData(false, false, "2 on, 0 off", "2")]
    [InlineData(false, true, "2 on, 0 off, 2 off", "")]
    [InlineData(true, false, "2 on, 2 off", "0")]
    public void Group_keeps_one_tab_open(bool ignoreGroup, bool allowsNone, string heard, string open)
    {
        var group = MakeTabs<TabGroup>(3);
        (group.IgnoreGroup, group.AllowSwitchOff) = (ignoreGroup, allowsNone);
        group.Init(Hear, 0);
        // Drops what Init has reported, so that only the two clicks are compared.
        _heard.Clear();
        Click(group.TabList[2].Owner);
        Click(group.TabList[2].Owner);
        Assert.Equal((heard, open), (string.Join(", ", _heard), Open(group)));
        // Index 5 does not exist among three tabs. Assert.Throws wants exactly this exception
        // type, so a derived one would fail here.
        Assert.Throws<ArgumentException>(() => group.SetChk(5, true));
    }

    [Fact]
    public void Settings_page_opens_at_its_first_tab()
    {
        TabSettingMenu menu = new SceneObject("Menu").AddComponent<TabSettingMenu>();
        (menu.tabGroup, menu.textTitle) = (MakeTabs<TabGroup>(3), menu.Owner.AddComponent<Label>());
        menu.textTitle.Text = "设置";
        Step();
        Assert.Equal("0", Open(menu.tabGroup));
        Click(menu.tabGroup.TabList[2].Owner);
        Assert.Equal("2", Open(menu.tabGroup));
        // The logged line contains the title's text as set above and the index of the clicked tab.
        Assert.Contains(Logged, line => line.Contains("现在选择了设置的一个ToggleTab，位置为:2", StringComparison.Ordinal));
    }

    [Fact]
    public void Tabs_are_made_from_names()
    {
        var group = MakeTabs<TabGroup>(1);
        group.TemplateTab = group.TabList[0];
        // The template leaves the list but remains a child of the group, which is why it still
        // counts among the children below.
        group.TabList.Clear();
        group.InitByTabNames(["声音", "画面", "其他"], Hear);
        // Without a start index no tab is opened.
        Assert.Equal("", Open(group));
        group.InitByTabNames(["常规", "声音"], Hear, 1);
        Assert.Equal("1", Open(group));
        Assert.Equal(["常规", "声音"], group.TabList.Select(tab => tab.UnSelected!.Transform.Child<Label>("Text").Text));
        // Template plus two tabs: the three tabs of the first call must be gone, or there would be
        // six children.
        Assert.Equal(3, group.Transform.Count);    // the template stays, hidden
        Assert.False(group.TemplateTab.Owner.Active);
    }

    [Fact]
    public void Gamepad_leafs_through_the_tabs_that_are_seen()
    {
        PlugIn();
        var group = MakeTabs<PubTabGroup>(4);
        (group.bindUpBtn, group.bindDownBtn, group.bindSwitchBtn) = (BindBtn.LeftBumper, BindBtn.RightBumper, BindBtn.X);
        for (int i = 0; i < 4; i++) group.defaultSelectedUIList[i] = Make<PubButton>($"Control {i}", new Vector2(0, 100 + i)).Owner;
        // A hidden tab keeps its index, so the buttons have to step over 2.
        group.TabList[2].Owner.Active = false;
        group.Init(null, 1);
        UIGroup keys = GiveKeys(group);

        string walked = "";
        foreach (PadButton button in new[] { PadButton.RightShoulder, PadButton.RightShoulder, PadButton.LeftShoulder, PadButton.LeftShoulder, PadButton.LeftShoulder, PadButton.West })
        {
            Press(button);
            walked += Open(group);
            // Just the control that belongs to the open tab may be active, whichever button led
            // there.
            Assert.Equal(Open(group), string.Concat(Enumerable.Range(0, 4).Where(i => group.defaultSelectedUIList[i]!.Active)));
        }
        // From 1 the right bumper skips 2 and reaches 3, then stays at that end. The left one goes
        // to 1, then 0, and stays there. X leads from 0 to 1.
        Assert.Equal("331001", walked);

        keys.SetSelectObject(group.Owner);      // asked first for having the focus, it is not asked again
        Press(PadButton.West);
        // A single press of X leads from 1 back to 0.
        Assert.Equal("0", Open(group));
    }

    /// <summary>Whoever has opened it, and also among fewer than before.</summary>
    [Fact]
    public void Gamepad_goes_on_from_the_tab_that_is_open()
    {
        PlugIn();
        var group = MakeTabs<PubTabGroup>(5);
        (group.bindUpBtn, group.bindDownBtn) = (BindBtn.LeftBumper, BindBtn.RightBumper);
        for (int i = 0; i < 5; i++) group.defaultSelectedUIList[i] = Make<PubButton>($"Control {i}", new Vector2(0, 100 + i)).Owner;
        // The template is borrowed from a second group, so it is none of the five tabs under test.
        group.TemplateTab = MakeTabs<TabGroup>(1).TabList[0];
        group.Init(null, 0);
        GiveKeys(group);
        string Controls() => string.Concat(Enumerable.Range(0, 5).Where(i => group.defaultSelectedUIList[i]!.Active));

        Press(PadButton.RightShoulder);
        Click(group.TabList[3].Owner);
        group.SetSelect(true);      // the stick comes
        // Selecting the group must keep the clicked tab 3 and not return to tab 1, where the
        // bumper had stopped.
        Assert.Equal(("3", "3"), (Open(group), Controls()));
        Click(group.TabList[2].Owner);
        Press(PadButton.South);
        Press(PadButton.LeftShoulder);
        // One step left of the clicked tab 2 is 1. Counting from the bumper's own last stop, 1,
        // would have ended at 0.
        Assert.Equal(("1", "1"), (Open(group), Controls()));

        group.SetChk(4, true);
        group.InitByTabNames(["常规", "声音", "画面"], null, 1);
        Press(PadButton.RightShoulder);
        // Index 4 no longer exists among three tabs, so the step has to start from the newly
        // opened 1.
        Assert.Equal("2", Open(group));
    }

    [Fact]
    public void Tabs_may_ask_for_patience()
    {
        var group = MakeTabs<WaitTabGroup>(3);
        List<int> accepted = [];
        group.SetChkCallback = accepted.Add;
        group.Init(0);
        Click(group.TabList[2].Owner);
        Click(group.TabList[0].Owner);
        Assert.Equal("0", Open(group));    // no time to wait

        group.SetWaitTime(3);
        Click(group.TabList[1].Owner);
        Pass(1.5f);
        Click(group.TabList[2].Owner);
        Assert.Equal("1", Open(group));
        // The click comes 1.5 s into a wait of 3 s, and the remaining 1.5 s are told as 2.
        Assert.Equal("操作过于频繁，请2秒后再试", Scene.FindComponent<Tips>()!.tipsMessage);
        // Now 3.5 s have gone by since the accepted click, so the wait is over.
        Pass(2);
        Click(group.TabList[2].Owner);
        Assert.Equal("2", Open(group));
        // Neither the opening by Init nor the refused click is in the list.
        Assert.Equal([2, 0, 1, 2], accepted);
    }

    [Fact]
    public void Change_from_code_without_a_wait_is_told_once()
    {
        var group = new SceneObject("Tabs").AddComponent<WaitTabGroup>();
        for (int i = 0; i < 2; i++)
        {
            var tab = new SceneObject("Tab", group.Transform);
            // Both looks exist before the Tab component is added, and they have no Label here.
            _ = (new SceneObject("Selected", tab.Transform), new SceneObject("UnSelected", tab.Transform));
            group.TabList.Add(tab.AddComponent<Tab>());
        }
        List<int> told = [];
        group.SetChkCallback = told.Add;
        group.Init(0);
        group.SetChk(1, true);
        // Init must stay silent and SetChk must report a single time; a doubled callback would
        // give two entries.
        Assert.Equal([1], told);
    }

    [Fact]
    public void Tabs_that_find_their_looks_by_name_get_the_animation_behind_their_text()
    {
        var group = MakeTabs<Q7B3.UI.B3TabGroup>(2, tabs => tabs.animator = new SceneObject("Shine"));
        // The copy of the animation takes place 0 among the children and moves Text to place 1.
        Assert.All(group.TabList, tab => Assert.Equal((2, "Text"), (tab.Selected!.Transform.Count, tab.Selected.Transform[1].Name)));
    }
}
