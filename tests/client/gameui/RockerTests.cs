/*
 * Drives a rocker button with raw finger input and records what its callbacks tell. The
 * constructor builds the pad and knob before the button is activated, and runs anew for each test
 * case, so _heard starts empty. Finger pushes one event and steps a frame, after which the tests
 * read the knob, the pad's visibility and _heard.
 */
using Engine;

namespace ClientTests;

public sealed class RockerTests : GamepadTest
{
    static readonly Vector2 Middle = new(667, 375);

    readonly RockerButton _rocker;
    readonly List<(DragType, Vector2)> _heard = [];

    public RockerTests()
    {
        _rocker = Make<RockerButton>("Rocker");
        _rocker.rockerBG = new SceneObject("Pad", _rocker.Transform).Transform;
        _rocker.rockerBG_Fill = new SceneObject("Knob", _rocker.rockerBG).Transform;
        _rocker.rockerBG.SizeDelta = new Vector2(200, 200);
        _rocker.rockerBG_Fill.SizeDelta = new Vector2(80, 80);
        _rocker.onDrag = (phase, way) => _heard.Add((phase, way));
        // Clicks go into the same list as drags, so one count covers both.
        _rocker.onClick = () => _heard.Add((default, default));
        _rocker.SetRockerType(RockerButton.RockerType.RokerBtn);
        _rocker.Owner.Active = true;
        Step();
    }

    static void Finger(Phase phase, float x, int finger = 1)
    {
        App.Push(RawInput.Finger(finger, phase, Middle + new Vector2(x, 0)));
        Step();
    }

    /// <summary>
    /// The knob's centre can go (200 - 80) / 2 = 60 from the middle. A finger at 30 is therefore
    /// half way, and one at 120 is held at 60 with a way of 1.
    /// </summary>
    [Theory]
    [InlineData(30, 0.5f, 30)]
    [InlineData(120, 1, 60)]
    [InlineData(-120, -1, -60)]
    public void Knob_follows_the_finger_within_its_pad(float finger, float way, float knob)
    {
        Finger(Phase.Began, 0);
        Assert.True(_rocker.rockerBG.Owner.ActiveInScene);
        Finger(Phase.Moved, finger);
        Assert.Equal(knob, _rocker.rockerBG_Fill.LocalPosition.x, 3f);
        Finger(Phase.Ended, finger);

        Assert.False(_rocker.rockerBG.Owner.ActiveInScene);
        Assert.Equal([DragType.Begin, DragType.Draging, DragType.End], _heard.Select(told => told.Item1));
        Assert.Equal([0, way, way], _heard.Select(told => MathF.Round(told.Item2.x, 3)));
    }

    [Fact]
    public void First_finger_leads()
    {
        Finger(Phase.Began, 0);
        Finger(Phase.Moved, 30);
        // Ends with Began, so the second finger stays down for the next part.
        foreach (Phase phase in new[] { Phase.Began, Phase.Moved, Phase.Ended, Phase.Began }) Finger(phase, -40 - 5 * (int)phase, finger: 2);
        Finger(Phase.Moved, 60);
        Finger(Phase.Ended, 60);
        // One begin, two moves and one end of the first finger; the second adds no entry.
        Assert.Equal([0, 0.5f, 1, 1], _heard.Select(told => MathF.Round(told.Item2.x, 3)));

        Finger(Phase.Began, 0);     // the other one still rests there
        Finger(Phase.Moved, -60);
        Assert.Equal((DragType.Draging, Vector2.left), _heard[^1]);
    }

    [Fact]
    public void Plain_button_tells_one_click()
    {
        _rocker.SetRockerType(RockerButton.RockerType.NormalBtn);
        Finger(Phase.Began, 0);
        Finger(Phase.Moved, 5);
        Finger(Phase.Ended, 5);
        Assert.Single(_heard);
    }
}
