/*
 * Checks which pointer events a plate tells, and in what order. The handlers write names into
 * _heard, which the tests compare as a whole, so an extra or misplaced event fails too. Move and
 * Push each send one mouse event and step a frame; the pointer has to be put on the plate before
 * the button goes down. The constructor makes a new plate for each test case.
 */
using Engine;
using Q7B3.UI;

namespace ClientTests;

public sealed class UIEventTests : GamepadTest
{
    static readonly Vector2 Middle = new(667, 375);

    readonly SceneObject _plate;
    readonly List<string> _heard = [];

    public UIEventTests()
    {
        _plate = new SceneObject("Plate", Canvas.Transform);
        _plate.AddComponent<Image>();
    }

    void Hear(params UIEventType[] kinds)
    {
        foreach (UIEventType kind in kinds) UIEventTrigger.Get(_plate).Add(_ => _heard.Add(kind.ToString()), kind, 0);
    }

    static void Push(bool down)
    {
        App.Push(RawInput.Button(PointerButton.Left, down));
        Step();
    }

    static void Move(float x, float y)
    {
        App.Push(RawInput.Mouse(Middle + new Vector2(x, y)));
        Step();
    }

    /// <summary>
    /// The press lasts the given time, then the pointer moves and the button is let go. LongPress
    /// follows Release, needs more than 0.02 seconds, and is lost by a move of 1 upwards but not by
    /// 5 sideways.
    /// </summary>
    [Theory]
    [InlineData(0, 0.02f, "Press Release")]
    [InlineData(0, 0.6f, "Press Release LongPress")]
    [InlineData(5, 0.6f, "Press Release LongPress")]    // sideways
    [InlineData(5, 0.6f, "Press Release", 1)]
    public void Long_press_is_told_at_the_release(float x, float seconds, string heard, float y = 0)
    {
        Hear(UIEventType.Press, UIEventType.LongPress, UIEventType.Release);
        Move(0, 0);
        Push(true);
        Pass(seconds);
        Move(x, y);
        Push(false);
        Assert.Equal(heard, string.Join(' ', _heard));
    }

    [Fact]
    public void Second_click_in_a_row_is_a_double_one()
    {
        Hear(UIEventType.Click, UIEventType.DoubleClick);
        for (int i = 0; i < 3; i++) Click(_plate);
        // A double click uses up both clicks, so the third starts a new count.
        Assert.Equal(["Click", "DoubleClick", "Click"], _heard);
    }

    [Fact]
    public void Drag_is_told_from_start_to_drop()
    {
        Hear(UIEventType.DragStart, UIEventType.Drag, UIEventType.DragOver, UIEventType.DragOut, UIEventType.DragEnd);
        Move(0, 0);
        Push(true);
        Move(20, 0);
        Push(false);
        // DragEnd is listened for as well, and this list shows that the drop does not tell it.
        Assert.Equal(["DragStart", "Drag", "DragOver", "DragOut"], _heard);
    }

    [Fact]
    public void Handler_that_throws_stops_no_other()
    {
        var trigger = UIEventTrigger.Get(_plate);
        Hear(UIEventType.Press);
        trigger.Add(_ => throw new InvalidOperationException("broken"), UIEventType.Press, 0);
        Hear(UIEventType.Press);

        Click(_plate);
        Click(_plate);
        // Two sound handlers, one before and one after the broken one, hear two clicks each. The
        // second click shows that the broken handler did not end the listening.
        Assert.Equal(4, _heard.Count);
        Assert.Equal("Error: EventTrigger报空：type = Events (SceneObject) name = Events", Logged.First());
        Assert.Contains("broken", Logged.ElementAt(1));
    }

    [Fact]
    public void Events_that_a_handler_causes_reach_no_handler()
    {
        var other = new SceneObject("Other", Canvas.Transform);
        int selected = 0;
        UIEventTrigger.Get(other).Add(_ => selected++, UIEventType.Select, 0);
        UIEventTrigger.Get(_plate).Add(_ => Events.Select(other), UIEventType.Click, 0);

        Click(_plate);
        // The selection itself changes although its handler stays silent, because the call came
        // from within another handler.
        Assert.Same(other, Events.Selected);
        Assert.Equal(0, selected);

        // The object is still selected, so it is let go first to make the next call a real change.
        Events.Select(null);
        Events.Select(other);
        Assert.Equal(1, selected);
    }

    /// <summary>
    /// A short press ends in Click even when the pointer has left the plate; after a long one
    /// LongPress takes its place. At 16 seconds the press has ended before the button is let go,
    /// and the late release must add no second Up. Enter is listened for too, so one told here
    /// would fail the comparison.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 0, "Down Up UpInArea Click")]
    [InlineData(0.2f, 200, "Down Exit Up UpNotInArea Click")]
    [InlineData(1, 0, "Down LongPress Up UpInArea")]
    [InlineData(16, 0, "Down LongPress Up UpInArea")]    // let go by itself
    public void Press_is_followed_to_its_end(float seconds, float x, string heard)
    {
        var trigger = _plate.AddComponent<UIElementEventTrigger>();
        trigger.onPointerDown += _ => _heard.Add("Down");
        trigger.onPointerEnter += _ => _heard.Add("Enter");
        trigger.onPointerExit += _ => _heard.Add("Exit");
        trigger.onPointerUp += _ => _heard.Add("Up");
        trigger.onPointerUpInArea += _ => _heard.Add("UpInArea");
        trigger.onPointerUpNotInArea += _ => _heard.Add("UpNotInArea");
        trigger.onPointerLongPress += _ => _heard.Add("LongPress");
        trigger.onPointerClick += _ => _heard.Add("Click");

        Move(0, 0);
        Push(true);
        Pass(seconds);
        Move(x, 0);
        Push(false);
        Assert.Equal(heard, string.Join(' ', _heard));
    }

    [Fact]
    public void Press_ends_when_its_object_is_hidden()
    {
        var trigger = _plate.AddComponent<UIElementEventTrigger>();
        trigger.onPointerUp += _ => _heard.Add("Up");
        trigger.onPointerUpNotInArea += _ => _heard.Add("UpNotInArea");
        trigger.onPointerLongPress += _ => _heard.Add("LongPress");
        trigger.onPointerClick += _ => _heard.Add("Click");

        Move(0, 0);
        Push(true);
        _plate.Active = false;
        Push(false);
        _plate.Active = true;
        // Hiding the plate has ended the press as one outside it. Waiting 20 seconds, longer than
        // any press above, shows that no LongPress or second Up comes later.
        Pass(20);
        Assert.Equal(("Up UpNotInArea", false), (string.Join(' ', _heard), trigger.IsDown()));
    }

    [Theory]
    [InlineData(0, "in")]
    [InlineData(200, "out")]
    public void Touch_beside_an_object_is_told(float x, string heard)
    {
        var area = _plate.AddComponent<UIAreaClickEvent>();
        area.onClickInArea += _ => _heard.Add("in");
        area.onClickOutArea += _ => _heard.Add("out");
        Step();
        App.Push(RawInput.Finger(1, Phase.Began, Middle + new Vector2(x, 0)));
        Step(3);
        // Comparing the whole list also shows that the touch is told just once, and only on one
        // side.
        Assert.Equal([heard], _heard);
    }
}
