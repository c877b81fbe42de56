/*
 * Plays touches of one or two fingers on scroll areas, sliders, a joystick and click-passing
 * components, then checks what moved or was heard. Add makes an active square widget, and
 * positions are offsets from the screen's centre. In the scrolling tests the first move only
 * starts the drag, so distances count from where that move ended.
 */
using Engine;
using Q7B3.UI;

namespace ClientTests;

public sealed class TouchTests : GamepadTest
{
    T Add<T>(string name, float size = 400, Transform? parent = null) where T : Component
    {
        T made = Make<T>(name, default, parent);
        (made.Transform.SizeDelta, made.Owner.Active) = (new(size, size), true);
        return made;
    }

    /// <summary>
    /// Puts the fingers at equal distances on both sides of the centre, so their midpoint stays put
    /// while they part.
    /// </summary>
    static void TwoFingers(Phase phase, float apart)
    {
        App.Push(RawInput.Finger(2, phase, Centre + new Vector2(apart / 2, 0)));
        Touch(phase, -apart / 2);
    }

    /// <summary>
    /// The scale is the ratio of the distances: 150 / 100 = 1.5, and the map's offset of 40 grows
    /// with it to 60. Twice the distance leaves both scale and offset as they were.
    /// </summary>
    [Theory]
    [InlineData(50, 1.5f)]
    [InlineData(100, 1)]    // 2 is not below the largest scale
    public void Pinch_zooms_around_the_middle_of_the_view(float parted, float scale)
    {
        B3ScaleScrollGridView view = Add<B3ScaleScrollGridView>("View", 300);
        Transform map = view.Content = Add<CanvasGroup>("Map", 400, view.Transform).Transform;
        map.AnchoredPosition = new(40, 0);
        Step();
        TwoFingers(Phase.Began, 100);
        TwoFingers(Phase.Moved, 100 + parted);
        Assert.Equal((new Vector3(scale, scale, 1), 40 * scale), (map.LocalScale, map.AnchoredPosition.x));
    }

    [Fact]
    public void Two_fingers_scale_an_object_within_bounds()
    {
        DoubleFingersTouchScale pinch = Add<DoubleFingersTouchScale>("Model");
        pinch.controlTrans = pinch.Transform;
        TwoFingers(Phase.Began, 100);
        TwoFingers(Phase.Moved, 110);
        // Two units take off 0.2 below, at which rate ten would add 1; the scale stops at 1.6
        // instead. The way back counts from that bound at once, giving 1.4.
        Assert.Equal(1.6f, pinch.Transform.LocalScale.x);
        TwoFingers(Phase.Moved, 108);
        Assert.Equal(1.4f, pinch.Transform.LocalScale.x, 0.001f);
    }

    [Fact]
    public void Content_follows_two_fingers_until_one_leaves()
    {
        App.Options.Platform = PlatformKind.Android;
        B3MultiTouchScrollRect view = Add<B3MultiTouchScrollRect>("View");
        Transform map = view.Content = Add<CanvasGroup>("Map", 1000, view.Transform).Transform;
        (view.minimumTouchCount, view.Inertia) = (2, false);
        Step();
        Touch(Phase.Began, 50, finger: 2);
        Touch(Phase.Began, -50);
        Touch(Phase.Moved, -50, 20);
        Touch(Phase.Moved, -50, 80);
        // Finger 2 rests at height 0 while the other goes from 20 to 80, so their midpoint rises
        // from 10 to 40 and the map by 30.
        Assert.Equal(30, map.AnchoredPosition.y);

        Touch(Phase.Ended, 50, finger: 2);
        Touch(Phase.Moved, -50, 150);
        Assert.Equal(30, map.AnchoredPosition.y);
    }

    /// <summary>Who taps on and on never pauses, so the glass over a question has to go with it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Game_hears_the_next_tap_when_a_question_over_it_has_gone(bool isDestroyed)
    {
        int strokes = 0;
        Add<Button>("Stroke").Clicked.Add(() => strokes++);
        // Taps land 100 beside the middle, outside this small area but on both of the large
        // buttons.
        Add<PlayArea>("PlayArea", 10);
        Canvas dialogs = new SceneObject("Dialogs").AddComponent<Canvas>();
        SceneObject question = Add<Button>("Question", 400, dialogs.Transform).Owner;
        int answers = 0;
        question.GetComponent<Button>()!.Clicked.Add(() => answers++);
        Step();
        for (int tap = 0; tap < 20; tap++) Tap();
        // Twenty quick taps reach neither the question nor the button under it.
        Assert.Equal((0, 0), (strokes, answers));

        if (isDestroyed) EngineObject.Destroy(question);
        else question.Active = false;
        // Gives the screen a moment without taps after the question has gone; the next tap must
        // then reach the game, and the question no more.
        Pass(0.1f);
        Tap();
        Assert.Equal((1, 0), (strokes, answers));

        static void Tap()
        {
            Touch(Phase.Began, 100);
            Touch(Phase.Ended, 100);
            Pass(0.1f);
        }
    }

    [Fact]
    public void Area_follows_the_finger_that_took_hold_until_it_leaves()
    {
        ScrollRect view = Add<ScrollRect>("View");
        Transform map = view.Content = Add<CanvasGroup>("Map", 1000, view.Transform).Transform;
        view.Inertia = false;
        Step();
        foreach ((int finger, Phase phase, float at) in new[]
        {
            (1, Phase.Began, 0f), (1, Phase.Moved, 20), (1, Phase.Moved, 50),
            (2, Phase.Began, 100), (2, Phase.Moved, 130), (1, Phase.Moved, 70), (2, Phase.Moved, 140), (2, Phase.Ended, 140), (1, Phase.Moved, 80),
        }) Touch(phase, 0, at, finger);
        // Finger 1 moves from 20 to 50, 70 and 80, which makes 60. The strokes of finger 2 in
        // between add nothing.
        Assert.Equal(60, map.AnchoredPosition.y);

        Touch(Phase.Began, 0, 0, finger: 2);
        Touch(Phase.Ended, 0, 80);
        foreach (float at in new[] { 20f, 40, 60 }) Touch(Phase.Moved, 0, at, finger: 2);
        // Finger 2, already down when finger 1 leaves, takes over: its move to 20 starts the drag
        // and 20 to 60 adds 40.
        Assert.Equal(100, map.AnchoredPosition.y);
    }

    [Fact]
    public void Area_that_gives_no_way_waits_until_the_finger_is_back()
    {
        ScrollRect view = Add<ScrollRect>("View");
        Transform map = view.Content = Add<CanvasGroup>("Map", 1000, view.Transform).Transform;
        (view.Inertia, view.Movement) = (false, Movement.Clamped);
        Step();
        foreach ((Phase phase, float at) in new[] { (Phase.Began, 0f), (Phase.Moved, 20), (Phase.Moved, 420), (Phase.Moved, 340) }) Touch(phase, 0, at);
        // A map of 1000 in a view of 400 can shift (1000 - 400) / 2 = 300. The finger at 340 is
        // still 320 from the drag's start at 20, so the map stays at its limit.
        Assert.Equal(300, map.AnchoredPosition.y);
        Touch(Phase.Moved, 0, 300);
        // Now the finger is 280 from the start, within the limit, and the map follows again.
        Assert.Equal(280, map.AnchoredPosition.y);
    }

    [Fact]
    public void Bars_follow_the_finger_that_took_hold()
    {
        Slider slider = Add<Slider>("Slider", 100);
        Scrollbar bar = Add<Scrollbar>("Bar", 100);
        bar.Transform.AnchoredPosition = new(0, 200);
        Step();
        // The same strokes go to the slider at height 0 and the bar at 200. Finger 1 ends at the
        // middle, which is 0.5; finger 2 comes later and must not take over, even once finger 1
        // has left.
        foreach (float y in new[] { 0f, 200 })
            foreach ((int finger, Phase phase, float x) in new[]
            {
                (1, Phase.Began, -40f), (1, Phase.Moved, -20), (2, Phase.Began, 40), (2, Phase.Moved, 30), (1, Phase.Moved, 0),
                (2, Phase.Moved, 40), (1, Phase.Ended, 0), (2, Phase.Moved, 30), (2, Phase.Ended, 30),
            }) Touch(phase, x, y, finger);
        Assert.Equal((0.5f, 0.5f), (slider.Value, bar.Value));

        Touch(Phase.Began, 25, finger: 2);
        Assert.Equal(0.75f, slider.Value);

        // Back on the glass, but elsewhere
        Touch(Phase.Ended, 25, finger: 2);
        Touch(Phase.Began, 300, finger: 2);
        Touch(Phase.Began, -25);
        Touch(Phase.Ended, -25);
        Touch(Phase.Began, 300);
        Touch(Phase.Ended, 300, finger: 2);
        Touch(Phase.Began, -50, 200, finger: 2);
        // On a bar 100 wide, x = -25 is 0.25 and x = -50 is 0. Fingers that land at 300 must not
        // drag the slider along, though they held it before.
        Assert.Equal((0.25f, 0), (slider.Value, bar.Value));
    }

    [Fact]
    public void Second_finger_never_moves_the_joystick()
    {
        Joystick stick = Add<Joystick>("Stick", 100);
        Add<TouchArea>("Area").touchArea = stick;
        Step();
        Touch(Phase.Began, 25);
        foreach (Phase phase in new[] { Phase.Began, Phase.Moved, Phase.Ended }) Touch(phase, -100, 30 * (int)phase, finger: 2);
        // 25 of a half width of 50 gives 0.5, untouched by the second finger's whole stroke.
        Assert.Equal(new Vector2(0.5f, 0), stick.Direction);

        Touch(Phase.Ended, 25);
        Assert.Equal(Vector2.zero, stick.Direction);
        Touch(Phase.Began, -100, finger: 2);
        // Once the first finger has left, the other may lead. Its touch lies outside the stick but
        // on the area, and the direction is limited to length 1.
        Assert.Equal(Vector2.left, stick.Direction);
    }

    readonly List<string> _heard = [];

    /// <summary>
    /// OnClickRayBack marks the button as one that takes clicks passed on by a component above it.
    /// </summary>
    SceneObject AddMarkedButton(string name)
    {
        Button button = Add<Button>(name);
        button.Owner.AddComponent<OnClickRayBack>();
        button.Clicked.Add(() => _heard.Add(name));
        return button.Owner;
    }

    /// <summary>
    /// Both buttons pass clicks on as well, yet each is heard once, from the top down, and the
    /// cover reports after them.
    /// </summary>
    [Fact]
    public void Click_passes_once_to_all_that_are_marked()
    {
        AddMarkedButton("lower").AddComponent<OnClickRay>();
        AddMarkedButton("upper").AddComponent<OnClickRay>();
        OnClickRay cover = Add<OnClickRay>("Cover");
        cover.clickSomeThing = passed => _heard.Add($"{passed}");
        Step();
        Click(cover.Owner);
        Assert.Equal(["upper", "lower", "True"], _heard);
    }

    /// <summary>
    /// Only height counts against the limit of 10: 40 sideways with 5 up is still a click, with 15
    /// up it is not.
    /// </summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(15, 0)]
    public void Sideways_slip_is_a_click(float up, int clicks)
    {
        AddMarkedButton("cell");
        Add<OnDragCallClickEvent>("Area").ScrollValueY = 10;
        Step();
        Touch(Phase.Began, 0);
        Touch(Phase.Moved, 20);
        Touch(Phase.Moved, 40, up);
        Touch(Phase.Ended, 40, up);
        Assert.Equal(clicks, _heard.Count);
    }

    /// <summary>
    /// The content covers the list and gets the touch first; passed on, the drag from 20 to 70
    /// scrolls the list by 50.
    /// </summary>
    [Fact]
    public void Drag_passes_to_the_marked_list_above()
    {
        ScrollRect list = Add<ScrollRect>("List");
        list.Content = Add<OnDragRay>("Content", 1000, list.Transform).Transform;
        list.Owner.AddComponent<OnClickRayBack>();
        list.Content.Owner.AddComponent<OnClickRayBack>();
        Step();
        Touch(Phase.Began, 0);
        Touch(Phase.Moved, 0, 20);
        Touch(Phase.Moved, 0, 70);
        Assert.Equal(50, list.Content.AnchoredPosition.y);
    }

    [Fact]
    public void Collider_shapes_a_hit_area()
    {
        UIRaycastTarget area = new SceneObject("Area", Canvas.Transform).AddComponent<UIRaycastTarget>();
        area.Owner.AddComponent<PolygonCollider>().Points = [new(0, 0), new(50, 0), new(0, 50)];
        Step();
        // Both points lie in the square around the triangle, but only the first is within its
        // slanted side: 10 + 10 is below 50, 40 + 40 is not.
        Assert.Equal((true, false), (area.Hits(Centre + new Vector2(10, 10), null), area.Hits(Centre + new Vector2(40, 40), null)));
    }
}
