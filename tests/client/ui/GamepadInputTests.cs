/*
 * Checks how gamepad input reaches the interface: which layer hears a key first, how a shield cuts
 * keys off, which hints a kind of gamepad shows, and how a held stick moves the focus along a
 * group of buttons. The layer tests register Hear, which writes down what arrives in _heard, and
 * compare the whole sequence. The focus tests build a linked row with MakeRow and read the
 * selection from the event system.
 */
using Engine;
using VTPublic.UI;

namespace ClientTests;

public class GamepadInputTests : GamepadTest
{
    readonly List<string> _heard = [];

    bool Hear(string key, int layer, PressEvent type)
    {
        _heard.Add($"{layer} {key} {type}");
        return false;
    }

    static bool Ignore(int layer) => false;

    [Fact]
    public void Press_goes_from_the_highest_layer_down()
    {
        PlugIn();
        // Layer 7 registers twice and is taken back once before the press, so one registration is
        // left and 7 is heard once for each event.
        int[] layers = [3, 7, 5, 7];
        foreach (int layer in layers)
        {
            HandleInputManager.RegistSelect(layer, Ignore);
            HandleInputManager.RegistInput(layer, Hear);
        }
        HandleInputManager.UnRegistInput(7, Hear);
        // The button is down for a single frame, which brings both WasPressed and IsPressed; each
        // event passes through the layers before the next one starts.
        Press(PadButton.South);
        Assert.Equal(["7 A WasPressed", "5 A WasPressed", "3 A WasPressed", "7 A IsPressed", "5 A IsPressed", "3 A IsPressed",
            "7 A WasReleased", "5 A WasReleased", "3 A WasReleased"], _heard);
        foreach (int layer in layers) HandleInputManager.UnRegistInput(layer, Hear);
    }

    [Fact]
    public void Shield_stops_the_keys_behind_it()
    {
        PlugIn(PadFamily.Nintendo);
        HandleInputManager.RegistSelect(5, Ignore);
        HandleInputManager.RegistInput(5, Shield);
        // Zero seconds run no frame, so South is first seen down in the same frame as Start. It
        // stays held to the end, and still nothing of it may be heard.
        Hold(PadButton.South, 0);
        Press(PadButton.Start);
        HandleInputManager.CancelShield();
        Press(PadButton.Start);
        HandleInputManager.CancelShield();
        HandleInputManager.UnRegistInput(5, Shield);
        // Menu's IsPressed still comes in the frame that raised the shield, but its release a
        // frame later doesn't. Cancelling the shield lets the next press through in the same way.
        Assert.Equal(["5 Menu WasPressed", "5 Menu IsPressed", "5 Menu WasPressed", "5 Menu IsPressed"], _heard);

        bool Shield(string key, int layer, PressEvent type)
        {
            HandleInputManager.ShieldInput();
            return Hear(key, layer, type);
        }
    }

    [Theory]
    [InlineData(PadFamily.Xbox, VTInputDeviceStyle.Xbox, "Btn/Xbox/")]
    [InlineData(PadFamily.PlayStation, VTInputDeviceStyle.PS, "Btn/Xbox/")]
    [InlineData(PadFamily.Nintendo, VTInputDeviceStyle.Nintendo, "Btn/ns/")]
    public void Hints_follow_the_gamepad(PadFamily family, VTInputDeviceStyle style, string path)
    {
        var group = Make<UIGroup>("Group");
        var button = Make<PubButton>("Button", parent: group.Transform);
        button.attachObject = new SceneObject("Hint", button.Transform);
        group.uiGameObjects = [button.Owner];
        button.Owner.Active = group.Owner.Active = true;
        // Off at first, so that it takes the arrival of a gamepad to switch it on.
        button.attachObject.Active = false;

        PlugIn(family);
        Assert.Equal((style, path, true), (HandleInputManager.GetControllerStyle(), HandleBind.GetCurPlatTexturePath(), button.attachObject.Active));
        PlugIn(null);
        Assert.Equal((VTInputDeviceStyle.Null, "", false), (HandleInputManager.GetControllerStyle(), HandleBind.GetCurPlatTexturePath(), button.attachObject.Active));
    }

    [Fact]
    public void Held_stick_walks_a_row_and_stays_at_its_end()
    {
        PlugIn();
        UIGroup group = MakeRow(5);
        Assert.Equal("0", Events.Selected!.Name);

        List<string> seen = [];
        // Sixty frames of 0.02 s hold the stick for 1.2 s. The first move comes at once, the later
        // ones by repetition, and the walk has to stop at "4", which has no right neighbour.
        for (int i = 0; i < 60; i++)
        {
            Push(Vector2.right);
            if (seen.LastOrDefault() != Events.Selected!.Name) seen.Add(Events.Selected!.Name);
            if (i == 0) Assert.Equal(["1"], seen);
            if (i == 25) Assert.Equal(["1", "2", "3"], seen);
        }
        Assert.Equal(["1", "2", "3", "4"], seen);
        Assert.Equal([false, false, false, false, true], group.uiGameObjects.Select(button => button!.GetComponent<PubButton>()!.selectActiveObject!.Active));
    }

    UIGroup MakeRow(int count)
    {
        var group = Make<UIGroup>("Group");
        for (int i = 0; i < count; i++)
        {
            var button = Make<PubButton>($"{i}", new Vector2(i * 120, 0), group.Transform);
            button.stickController.ResponeLeftStick = true;
            button.selectActiveObject = new SceneObject("Focus", button.Transform) { Active = false };
            group.uiGameObjects.Add(button.Owner);
        }
        // Neighbours are linked in a second pass because a button can point to the next one only
        // once that exists. The two ends keep an open side.
        for (int i = 1; i < count; i++)
        {
            group.uiGameObjects[i - 1]!.GetComponent<PubButton>()!.stickController.RightSelectable = group.uiGameObjects[i];
            group.uiGameObjects[i]!.GetComponent<PubButton>()!.stickController.LeftSelectable = group.uiGameObjects[i - 1];
        }
        // The group takes its default as it becomes active, without a frame between, so the
        // default and the active buttons have to be there first.
        group.defaultSelectedUI = group.uiGameObjects[0];
        foreach (SceneObject? button in group.uiGameObjects) button!.Active = true;
        group.Owner.Active = true;
        return group;
    }

    [Fact]
    public void Closing_group_leaves_what_is_typed_elsewhere()
    {
        PlugIn();
        UIGroup group = MakeRow(2);
        // Made without a parent, the field hangs on the canvas outside the group, whose closing
        // must not take its focus.
        var field = Make<PubInputField>("Field", new Vector2(0, 200));
        field.Owner.Active = true;
        Click(field.Owner);
        group.Owner.Active = false;
        Assert.True(field.Focused);
    }
}
