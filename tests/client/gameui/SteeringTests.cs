/*
 * Checks a long-press button worked by gamepad, either through the focus or through a bound key.
 * MakeButton records clicks by name in _heard.
 */
using Engine;
using Q7B3.UI;
using VTPublic.UI;

namespace ClientTests;

/// <summary>A gamepad on screens without focus groups.</summary>
public sealed class SteeringTests : GamepadTest
{
    public SteeringTests() => new SceneObject("Steering").AddComponent<PadSteering>();

    PubButton MakeButton(string name, float y = 0)
    {
        PubButton button = Make<PubButton>(name, new Vector2(0, y));
        button.Clicked.Add(() => _heard.Add(name));
        button.Owner.Active = true;
        return button;
    }

    readonly List<string> _heard = [];

    [Theory]
    [InlineData(BindBtn.Null, PadButton.South)]
    [InlineData(BindBtn.Y, PadButton.North)]
    public void Long_press_wants_to_be_held(BindBtn bound, PadButton key)
    {
        PlugIn();
        PubButton first = MakeButton("First", 100), button = MakeButton("Confirm");
        (button.longTouchButton, button.bindExBtn) = (true, bound);
        button.Clicked.Add(() => button.Owner.Active = false);
        Pass(0.2f);
        // Without a bound key the focus must first go down from First to Confirm.
        if (bound == BindBtn.Null) Press(PadButton.DPadDown);
        Press(key);
        // Half a second is too short to count, while the full second below does.
        Hold(key, 0.5f);
        Release(key);
        Assert.Empty(_heard);

        for (int i = 1; i <= 3; i++)
        {
            Hold(key, 1);
            Assert.Equal(Enumerable.Repeat("Confirm", i), _heard);
            first.Interactable = bound != BindBtn.Null;     // or it would get the focus
            // The click hid the button. Shown again under a key still held, it must stay silent
            // for two more seconds; only a release and a new hold count again.
            button.Owner.Active = true;
            Pass(2);
            Assert.Equal(i, _heard.Count);
            Release(key);
        }
    }
}
