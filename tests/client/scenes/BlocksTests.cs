/*
 * Works the widgets of the Blocks scene with pushed mouse and key input, then judges them by their
 * state or by comparing pictures. Pushed input is handled in a Step, and Shoot makes one itself
 * before it takes the picture.
 */
using Engine;

namespace ClientTests;

public sealed class BlocksTests() : SceneTest("Blocks")
{
    /// <summary>
    /// They end in a slash so that a child's name can follow; where the list itself is meant, the
    /// slash is trimmed.
    /// </summary>
    const string Dialog = "Canvas/Dialog/", List = Dialog + "ScrollList/", Tabs = Dialog + "Tabs/";

    /// <summary>
    /// The range from 0.1 to 0.9 means that the list has moved but reached neither end. The title
    /// and the field must not differ in a single pixel, so no row is drawn outside the window.
    /// </summary>
    [Fact]
    public void Rows_follow_the_finger_inside_their_window()
    {
        Picture before = Shoot();
        Press(At(List + "Viewport/Content/Row4"));
        App.Push(RawInput.Mouse(Input.Pointer + new Vector2(0, 40)));
        // Without this step both moves would start from the same pointer place; with it the finger
        // goes 40 and then 60 further.
        Step();
        App.Push(RawInput.Mouse(Input.Pointer + new Vector2(0, 60)));
        Picture after = Shoot();
        Release();
        Assert.InRange(Get<ScrollRect>(List.TrimEnd('/')).NormalizedPosition.y, 0.1f, 0.9f);
        Assert.InRange(Difference(before, after, List.TrimEnd('/')), 0.02f, 1);
        Assert.Equal(0, Difference(before, after, Dialog + "Title"));
        Assert.Equal(0, Difference(before, after, Dialog + "Field"));
    }

    [Fact]
    public void Option_is_chosen_from_the_open_list()
    {
        Click(Dialog + "Dropdown");
        Step(20);
        Click(Dialog + "Dropdown/Dropdown List/Viewport/Content/Item 2: 混合双打");
        Step(20);
        Assert.Equal("混合双打", Get<Label>(Dialog + "Dropdown/Text").Text);
        // The list exists only while it is open.
        Assert.Null(Scene.Find("Dropdown List"));
    }

    [Fact]
    public void Finished_text_of_an_input_method_lands_in_the_field()
    {
        Click(Dialog + "Field");
        App.Push(RawInput.Typed("陈风"));
        // Left puts the caret between the two characters, so the next one lands in the middle. All
        // three inputs wait for the same Step and must keep their order.
        App.Push(RawInput.Press(Key.Left, true));
        App.Push(RawInput.Typed("小"));
        Step();
        Assert.Equal("陈小风", Get<InputField>(Dialog + "Field").Text);
        Assert.False(Get<Graphic>(Dialog + "Field/Placeholder").Enabled);
    }

    [Fact]
    public void Tab_brings_its_text()
    {
        Picture large = Shoot();
        Click(Tabs + "Small");
        Assert.Equal((false, true), (Scene.Find(Tabs + "Large/Selected") != null, Scene.Find(Tabs + "Small/Selected/Page") != null));
        Assert.InRange(Difference(large, Shoot(), Tabs + "Small/Selected/Page"), 0.05f, 0.6f);
    }

    [Fact]
    public void Shuttle_turns_in_its_picture_and_nothing_else_moves()
    {
        Picture before = Shoot();
        Step(50);
        Picture after = Shoot();
        Assert.InRange(Difference(before, after, Dialog + "View"), 0.05f, 0.7f);
        Assert.Equal(0, Difference(before, after, Dialog + "Hit"));
        Assert.Equal(0, Difference(before, after, List.TrimEnd('/')));
    }

    /// <summary>
    /// The ten silent steps show that the sound comes from the click.
    /// </summary>
    [Fact]
    public void Button_sounds()
    {
        float loudest = 0;
        void Listen(float[] block) => loudest = MathF.Max(loudest, block.Max());
        AudioOutput.Mixed += Listen;
        Step(10);
        Assert.Equal(0, loudest);
        Click(Dialog + "Hit");
        Step(5);
        // Mixed is a static event and would go on calling Listen after the test.
        AudioOutput.Mixed -= Listen;
        Assert.InRange(loudest, 0.1f, 1);
    }
}
