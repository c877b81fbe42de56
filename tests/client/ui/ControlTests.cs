using Engine;
using VTPublic.UI;

namespace ClientTests;

public sealed class ControlTests : GamepadTest
{
    /// <summary>Brings the control alive in a group, with the focus.</summary>
    UIGroup Show(params Component[] controls)
    {
        UIGroup group = Make<UIGroup>("Group");
        foreach (Component control in controls)
        {
            control.Owner.Active = true;
            group.uiGameObjects.Add(control.Owner);
        }
        group.defaultSelectedUI = controls[0].Owner;
        group.Owner.Active = true;
        Step();
        return group;
    }

    [Theory]
    [InlineData(0.5f, 0, 0)]
    [InlineData(1, 1, 1)]
    [InlineData(3, 1, 1)]
    public void Long_press_clicks_once_its_bar_is_full(float seconds, int clicks, float bar)
    {
        PlugIn();
        PubButton button = Make<PubButton>("Button");
        (button.longTouchButton, button.respondA, button.longTouchSlider) = (true, true, Make<PubSlider>("Bar", new Vector2(0, 100)));
        int heard = 0;
        button.Clicked.Add(() => heard++);
        Show(button);
        Hold(PadButton.South, seconds);
        Assert.Equal(clicks, heard);
        Assert.Equal(bar == 1, button.longTouchSlider.Value == 1);
        Release(PadButton.South);
        Assert.Equal((clicks, 0, false), (heard, button.longTouchSlider.Value, button.longTouchSlider.Owner.Active));
    }

    /// <summary>The second one closes its dialog.</summary>
    [Fact]
    public void Long_press_needs_the_focus_and_counts_each_time()
    {
        PlugIn();
        PubButton other = Make<PubButton>("Other"), button = Make<PubButton>("Button", new Vector2(0, 100));
        (other.respondA, button.respondA, button.longTouchButton, button.longTouchSlider) = (true, true, true, Make<PubSlider>("Bar", new Vector2(0, 200)));
        int heard = 0;
        button.Clicked.Add(() =>
        {
            heard++;
            button.Owner.Active = false;
        });
        Show(other, button);
        Hold(PadButton.South, 1);
        Assert.False(button.longTouchSlider.Owner.Active);
        button.SetSelect(true);
        Pass(1);
        Assert.Equal(0, heard);     // this press was the other button's

        for (int i = 1; i <= 3; i++)
        {
            Release(PadButton.South);
            button.Owner.Active = true;
            button.SetSelect(true);
            Hold(PadButton.South, 1);
            Assert.Equal((i, false), (heard, button.longTouchSlider.Owner.Active));
        }
        button.Owner.Active = true;     // while the key is still down
        button.SetSelect(true);
        Pass(2);
        Assert.Equal(3, heard);
    }

    [Fact]
    public void Held_button_clicks_again_and_again()
    {
        PlugIn();
        PubButton button = Make<PubButton>("Button");
        (button.bindExBtn, button.eventType) = (BindBtn.Y, [PressEvent.WasPressed, PressEvent.IsPressed]);
        int heard = 0;
        button.Clicked.Add(() => heard++);
        Show(button);
        Hold(PadButton.North, 2);
        Assert.Equal(3, heard);
        button.Interactable = false;
        Pass(2);
        Assert.Equal(3, heard);
    }

    [Fact]
    public void Slider_moves_in_steps()
    {
        PlugIn();
        PubSlider slider = Make<PubSlider>("Slider");
        (slider.bindUpBtn, slider.bindDownBtn) = (BindBtn.DPadUp, BindBtn.DPadDown);
        slider.Value = 0.5f;
        Show(slider);
        Hold(PadButton.DPadUp, 0.1f);
        Assert.Equal(0.6f, slider.Value, 1e-4f);
        Press(PadButton.DPadDown);
        Assert.Equal(0.6f, slider.Value, 1e-4f);
        Release(PadButton.DPadUp);
        Hold(PadButton.DPadUp, 0.84f);
        Assert.Equal(0.8f, slider.Value, 1e-4f);
    }

    [Fact]
    public void Field_opens_and_drops_what_nobody_can_read()
    {
        PlugIn();
        PubInputField field = Make<PubInputField>("Field");
        Show(field);
        Press(PadButton.South);
        Assert.True(field.Focused);
        App.Push(RawInput.Typed("陈风🏸 chen.feng-1@mail_box.cn"));
        Step();
        Assert.Equal("陈风 chen.feng-1@mail_box.cn", field.Text);
    }

    /// <summary>A release makes the group forget its member, but not the player.</summary>
    [Fact]
    public void Confirming_key_goes_to_the_control_with_the_focus()
    {
        PlugIn();
        PubButton button = Make<PubButton>("Button");
        button.respondA = true;
        PubInputField field = Make<PubInputField>("Field", new Vector2(0, 100));
        int heard = 0;
        button.Clicked.Add(() => heard++);
        Show(field, button).defaultSelectedUI = button.Owner;
        button.SetSelect(true);
        for (int i = 0; i < 3; i++) Press(PadButton.South);
        Assert.Equal((3, false), (heard, field.Focused));
    }

    [Fact]
    public void Gamepad_switches_a_toggle_until_it_leaves_the_group()
    {
        PlugIn();
        PubToggle toggle = Make<PubToggle>("Toggle");
        (toggle.bindExBtn, toggle.respondA, toggle.On) = (BindBtn.Y, false, false);
        UIGroup group = Show(Make<PubButton>("Button"), toggle);
        Hold(PadButton.North, 1);
        Release(PadButton.North);
        Assert.True(toggle.On);

        group.RemoveUIControl(toggle.Owner);
        Press(PadButton.North);
        Assert.True(toggle.On);

        EngineObject.DestroyNow(group.Owner);
        Assert.DoesNotContain(Logged, line => line.Contains("物体为空", StringComparison.Ordinal));
        group.SetSelect(true);
        Assert.Contains(Logged, line => line.EndsWith("UIGroup::Group物体为空", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(true, "Yes")]
    [InlineData(false, "Later")]    // the last of the others
    public void Confirming_key_presses_the_default_button_of_a_set(bool usable, string pressed)
    {
        PlugIn();
        List<string> heard = [];
        ButtonGroup set = Make<ButtonGroup>("Set");
        foreach (string name in (string[])["Yes", "No", "Later"])
        {
            PubButton button = Make<PubButton>(name, default, set.Transform);
            button.respondA = button.Owner.Active = true;
            button.Clicked.Add(() => heard.Add(name));
            set.uiGameObjects.Add(button.Owner);
        }
        set.deafultBtn = set.uiGameObjects[0].GetComponent<Button>()!;
        set.deafultBtn.Interactable = usable;
        Show(set);
        Press(PadButton.South);
        Assert.Equal([pressed], heard);
    }

    [Fact]
    public void Code_forces_the_look_of_a_button()
    {
        ImgTransitionButton button = Make<ImgTransitionButton>("Button");
        Image image = button.Owner.GetComponent<Image>()!;
        (button.LookChange, button.Looks.Pressed, button.pressedImg) = (LookChange.Sprite, Color.red, Q7B3.Res.ResManager.Instance.atlasLoader.defaultSprite);
        Show(button);
        button.SetPressTransition();
        Assert.True(image.OverrideSprite != null && image.OverrideSprite == button.pressedImg);
        button.SetNormalTransition();
        Assert.True(image.OverrideSprite == null);
        Assert.Equal(Color.red, button.Looks.Pressed);
    }

    [Fact]
    public void Trial_scene_shows_and_hides_its_overlay()
    {
        Button[] buttons = [.. Enumerable.Range(0, 3).Select(i => Make<Button>($"{i}", new Vector2(i * 120, 0)))];
        Label caption = new SceneObject("Text", buttons[2].Transform).AddComponent<Label>();
        var trial = new SceneObject("Trial").AddComponent<VTPublic.ConfirmPanel.ConfirmPanelTest>();
        (trial.groups, trial.showButtons, trial.hideButtons, trial.captionButtons) = ([new SceneObject("Overlay") { Active = false }], [buttons[0]], [buttons[1]], [buttons[2]]);
        foreach (Button button in buttons) button.Owner.Active = true;
        Step();
        Assert.Equal([true, false, false], buttons.Select(button =>
        {
            Click(button.Owner);
            return trial.groups[0].Active;
        }));
        Assert.Equal("1", caption.Text);
    }

    [Fact]
    public void List_may_keep_the_height_of_its_template()
    {
        PubDropdown[] dropdowns = [MakeDropdown<PubDropdown>(1), MakeDropdown<DropdownWithRegion>(1)];
        Assert.Equal([40, 100], dropdowns.Select(dropdown =>
        {
            dropdown.Owner.Active = true;
            Step(seconds: 0.4f);    // else both clicks were a double one
            Click(dropdown.Owner);
            float height = dropdown.OpenList!.Transform.Rect.height;
            dropdown.Close();
            return height;
        }));
    }

    PubDropdown MakeDropdown<T>(int options) where T : PubDropdown
    {
        PubDropdown dropdown = Make<T>("Dropdown");
        Transform Below(string name, Transform parent, Vector2 size)
        {
            Transform t = new SceneObject(name, parent).Transform;
            (t.AnchorMin, t.AnchorMax, t.Pivot, t.SizeDelta) = (new(0.5f, 1), new(0.5f, 1), new(0.5f, 1), size);
            return t;
        }
        Transform template = Below("Template", dropdown.Transform, new(100, 100)), content = Below("Content", Below("Viewport", template, new(100, 100)), new(100, 0));
        content.Owner.AddComponent<LinearLayout>().Vertical = true;
        content.Owner.AddComponent<SizeFitter>().FitHeight = true;
        Below("Item", content, new(100, 40)).Owner.AddComponent<Image>();
        content[0].Owner.AddComponent<Toggle>();
        dropdown.Template = template;
        dropdown.Options = [.. Enumerable.Range(0, options).Select(i => $"{i}")];
        return dropdown;
    }

    void PushDown()
    {
        Push(Vector2.down);
        Push(Vector2.zero);
    }

    [Fact]
    public void Gamepad_takes_an_option()
    {
        PlugIn();
        PubDropdown dropdown = MakeDropdown<PubDropdown>(3);
        dropdown.Value = 1;
        Show(dropdown).Owner.GetComponent<Image>()!.RaycastTarget = false;

        Press(PadButton.South);
        PushDown();
        PushDown();
        Assert.Equal("Item 2: 2", Events.Selected!.Name);
        Press(PadButton.East);
        Assert.Equal((1, true), (dropdown.Value, dropdown.OpenList == null));

        Press(PadButton.South);
        PushDown();
        PushDown();
        Press(PadButton.South);
        Assert.Equal((2, true), (dropdown.Value, dropdown.OpenList == null));

        dropdown.Value = 1;
        Click(dropdown.Owner);
        Press(PadButton.South);
        Assert.Equal((1, true), (dropdown.Value, dropdown.OpenList == null));

        // A finger takes one, and the gamepad begins from there
        Press(PadButton.South);
        Click(dropdown.OpenList!.Transform.Find("Viewport/Content/Item 0: 0")!.Owner);
        Assert.Equal(0, dropdown.Value);
        Press(PadButton.South);
        Press(PadButton.South);
        Assert.Equal(0, dropdown.Value);
    }

    [Fact]
    public void Option_is_scrolled_into_view()
    {
        PlugIn();
        PubDropdown dropdown = MakeDropdown<PubDropdown>(6);
        dropdown.Options = dropdown.Options.ConvertAll(option => option + "/6");
        Show(dropdown);
        Press(PadButton.South);
        List<float> offsets = [];
        for (int i = 0; i < 4; i++)
        {
            offsets.Add(dropdown.OpenList!.Transform.Find("Viewport/Content")!.AnchoredPosition.y);
            PushDown();
        }
        Assert.Equal([0, 0, 20, 60], offsets);
    }

    [Fact]
    public void Stick_walks_through_a_grid_and_out_of_it()
    {
        PlugIn();
        PubScrollRect area = Make<PubScrollRect>("Area");
        area.Transform.SizeDelta = new(400, 100);
        Transform content = new SceneObject("Content", area.Transform).Transform;
        (content.AnchorMin, content.AnchorMax, content.Pivot, content.SizeDelta) = (new(0, 1), Vector2.one, new(0.5f, 1), Vector2.zero);
        GridLayout grid = content.Owner.AddComponent<GridLayout>();
        (grid.Constraint, grid.ConstraintCount, grid.CellSize) = (GridConstraint.Columns, 4, new(100, 60));
        content.Owner.AddComponent<SizeFitter>().FitHeight = true;
        for (int i = 0; i < 10; i++) Make<PubButton>($"{i}", default, content).Owner.Active = true;
        (area.Content, area.defaultSelectedUI) = (content, content[5]);
        PubButton below = Make<PubButton>("Below", new Vector2(0, -200));
        (area.stickController.ResponeLeftStick, area.stickController.DownSelectable) = (true, below.Owner);
        (below.stickController.ResponeLeftStick, below.stickController.UpSelectable) = (true, area.Owner);
        Show(area, below);
        Assert.Equal("5", Events.Selected!.Name);
        PushDown();
        Assert.Equal("9", Events.Selected!.Name);
        Assert.Equal(80, content.AnchoredPosition.y, 1e-3f);    // the third row's lower end
        Pass(0.3f);
        PushDown();
        Assert.Equal("Below", Events.Selected!.Name);
        Pass(0.3f);
        Push(Vector2.up);
        Assert.Equal("5", Events.Selected!.Name);    // the push that leads in ends there
    }

    [Fact]
    public void First_row_that_comes_into_an_empty_area_gets_the_focus()
    {
        PlugIn();
        PubScrollRect area = Make<PubScrollRect>("Area");
        area.Content = new SceneObject("Content", area.Transform).Transform;
        area.Content.Owner.AddComponent<LinearLayout>().Vertical = true;
        Show(area);
        Pass(1);
        for (int i = 0; i < 3; i++) Make<PubButton>($"{i}", default, area.Content).Owner.Active = true;
        Step();
        Assert.Equal("0", Events.Selected!.Name);
        PushDown();
        Assert.Equal("1", Events.Selected!.Name);
    }

    [Fact]
    public void Member_added_before_its_group_lives_is_found_as_itself()
    {
        var group = Make<UIGroup>("Group");
        SceneObject first = Make<PubButton>("A").Owner, second = Make<PubButton>("B").Owner;
        group.uiGameObjects = [first];
        group.AddUIControl(second);
        first.Active = second.Active = group.Owner.Active = true;
        Assert.True(group.ContainsUI(second, out SceneObject? member));
        Assert.Same(second, member);
    }

    [Fact]
    public void Rare_characters_of_names_have_glyphs() => Assert.All("喆堃珺祎旻㐀䶵龥", rare => Assert.True(Font.Standard.Has(rare)));
}
