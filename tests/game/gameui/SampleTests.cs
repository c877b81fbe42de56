/*
 * Drives the samples page through a scripted player, by touch and by gamepad, and checks the
 * launch picture and the grey setting by their pixels. Each test chains calls on one Player: input
 * goes in, WaitFor or Until holds the test until the page has answered, and Ask brings a value
 * back from inside the game. The image number on the page serves as a shared gauge, since the
 * carousel, the stick and the grid show their results there and Digits reads them. Colour checks
 * use Colourfulness, which draws the screen and is therefore called within Ask.
 */
using Q7B3;
using Q7B3.UI;

namespace GameTests;

public sealed class SampleTests : GameTest
{
    /// <summary>
    /// Joins the names of the images below the number's owner in the order they are found, so 12.5
    /// reads "1 2 dot 5" and 15 reads "1 5".
    /// </summary>
    static string Digits() => string.Join(' ', Eyes.Get<ImageNum>("Number").Owner.FindAllBelow<Image>().Select(digit => digit.Name));

    [Fact]
    public void Logic_drives_lists_pages_and_widgets()
    {
        Player player = Start(PlatformKind.Android).EnterHall().Command("#samples").WaitFor("Grid/11").WaitFor("1.1.1");
        player.Drag(player.PlaceOf("Grid"), new(0, 300), frames: 4).WaitFor("Grid/40");

        player.Drag(player.PlaceOf("Carousel"), new(-400, 0), frames: 30).Step(40, 0.05f);
        // The number must follow the carousel's position; the check after it rules out that both
        // merely stayed at 0.
        Assert.Equal($"{player.Ask(() => Eyes.Get<Scroller>("Carousel").Position)}", player.Ask(Digits));
        Assert.NotEqual("0", player.Ask(Digits));

        player.Drag(player.PlaceOf("Stick"), new(100, 0));
        Assert.Equal("1 2 dot 5", player.Ask(Digits));

        Assert.Equal(player.PlaceOf("Link"), player.PlaceOf("GuideFrame"));
        player.Press("Link").Until(() => Eyes.Get<Toggle>("Dot2").On).WaitUntilGone("GuideFrame");
        player.Until(() => Eyes.Get<VideoPlayer>("Film").Frame is > 3 and < 12).Picture("samples");
        Assert.True(player.Ask(() => Colourfulness(Eyes.MiddleOf(Eyes.Find("Film")[0]) + new Vector2(-90, 50))) > 0.05f);
        player.Until(() => Eyes.Get<Image>("Faces").Sprite!.Name == "Avatar4");
        player.Press("Root").WaitUntilGone("1.1").WaitFor("Badge/Folded");
    }

    static Player OpenSamples(Player player) => player.EnterHall().Command("#samples").WaitFor("Grid/11").Step(5, 0.1f);

    [Fact]
    public void Gamepad_walks_the_grid_and_turns_the_pages()
    {
        Player player = OpenSamples(Start());
        Assert.False(player.Sees("GridHint"));
        player.Sticks(Vector2.zero).WaitFor("GridHint");
        // Letting the stick go back to zero after each push makes it a push of its own, so five
        // times means five moves and not one long hold.
        void Flick(Vector2 way, int times)
        {
            for (int i = 0; i < times; i++) player.Sticks(way).Sticks(Vector2.zero).Step(3, 0.1f);
        }

        Flick(Vector2.down, 5);
        Assert.Equal(player.PlaceOf("Grid").y, player.PlaceOf("Grid/15").y, 0.5f);
        Assert.Equal(player.PlaceOf("Grid/15").y, player.Picture("samples-gamepad").PlaceOf("Grid/Focus").y, 0.5f);
        // The tuple is evaluated from left to right, so South is pressed and the number read
        // before Root/Focus is looked for.
        Assert.Equal(("1 5", false), (player.Pad(PadButton.South).Ask(Digits), player.Sees("Root/Focus")));
        Flick(Vector2.up, 5);
        Flick(Vector2.left, 1);
        player.WaitFor("Root/Focus").Pad(PadButton.South).WaitUntilGone("1.1");
        Flick(Vector2.right, 2);
        // The flick left took the focus out of the grid to Root; the two to the right bring it
        // back in and leave index 1 selected.
        Assert.Equal((1, false), (player.Ask(() => Eyes.Get<B3ScrollGridView>("Grid").GetSelectIndex()), player.Sees("Root/Focus")));

        player.Pad(PadButton.DPadDown, PadButton.DPadDown).WaitUntilGone("Column/0");
        player.Pad(PadButton.RightShoulder, PadButton.RightShoulder, PadButton.RightShoulder).Until(() => Eyes.Get<Toggle>("Dot3").On);
        player.Pad(PadButton.East).WaitUntilGone("GUI_Samples").PadPress("BtnSettings").WaitFor("画面质量");
    }

    /// <summary>At a size where the world's units are no pixels.</summary>
    [Fact]
    public void Fingers_and_materials_find_their_places_on_the_canvas_of_the_game()
    {
        Player player = OpenSamples(Start(PlatformKind.Android).Resize(2001, 1125));
        // Pushes events for finger 1 into the game while Point moves the player's own pointer, so
        // the two together can pinch.
        Player Second(Phase phase, Vector2 at) => player.Do(() => App.Push(RawInput.Finger(1, phase, at)));
        Vector2 map = player.PlaceOf("Zoom"), stick = player.PlaceOf("Stick"), aside = new(25, 0);

        Second(Phase.Began, map + aside).Point(Phase.Began, map - aside);
        // The fingers part from 50 to 100 units, twice as far, and the map is expected at scale
        // 1.5.
        Second(Phase.Moved, map + 2 * aside).Point(Phase.Moved, map - 2 * aside);
        Second(Phase.Ended, map + 2 * aside).Point(Phase.Ended, map - 2 * aside);
        Assert.Equal(1.5f, player.Ask(() => Eyes.Find("Zoom/Map")[0].LocalScale.x));
        Assert.Equal(0, Vector2.Distance(map + aside, player.Step(4, 0.1f).Tap(map + aside).PlaceOf("Marker")), 0.5f);

        player.Point(Phase.Began, stick + 4 * aside);
        // A second finger touches, moves and lifts while the first holds the stick 100 to the
        // right; the number must stay at the first finger's 12.5.
        foreach (Phase phase in new[] { Phase.Began, Phase.Moved, Phase.Ended }) Second(phase, stick - aside * (int)(phase + 1)).Step();
        Assert.Equal("1 2 dot 5", player.Ask(Digits));
        player.Point(Phase.Ended, stick + 4 * aside);

        player.Drag(player.PlaceOf("Pages"), new(-900, 0), frames: 3).Step(40, 0.05f);
        Assert.Equal(0.5f, player.Ask(() => Eyes.Get<ScrollRect>("Pages").NormalizedPosition.x), 0.001f);

        Vector2 band = player.PlaceOf("Band");
        // The vector holds corner and size as fractions of the screen, so x + z / 2 is the middle,
        // and times 2001 it is comparable with PlaceOf.
        Vector4 place = player.Ask(() => Eyes.Get<Image>("Band").DrawnMaterial.Values.GetVector("_Param"));
        Assert.Equal(0, Vector2.Distance(band, new((place.x + place.z / 2) * 2001, (place.y + place.w / 2) * 1125)), 1f);
        Color nearlyYellow = player.Ask(() => GameProcess.Draw().GetPixel((int)band.x, (int)band.y));
        Assert.True(nearlyYellow is { r: > 0.85f and < 0.97f, b: < 0.3f }, $"{nearlyYellow}");
    }

    /// <summary>
    /// Adds the gaps between red and green and between green and blue: any grey gives 0, pure red
    /// or yellow gives 1.
    /// </summary>
    static float Colourfulness(Vector2 at)
    {
        Color pixel = GameProcess.Draw().GetPixel((int)at.x, (int)at.y);
        return Math.Abs(pixel.r - pixel.g) + Math.Abs(pixel.g - pixel.b);
    }

    [Fact]
    public void Launch_picture_moves()
    {
        Player player = NewPlayer().Launch().WaitFor("GameStartBG");
        (string playing, float moved) = player.Ask(() =>
        {
            Skeleton skeleton = Eyes.Get<Skeleton>("GameStartBG");
            skeleton.GetCurrent(0)!.Advance(2);
            return (skeleton.GetCurrent(0)!.Name, Eyes.Find("GameStartBG/Figure")[0].AnchoredPosition.y);
        });
        Assert.Equal("stand2", playing);
        Assert.InRange(moved, -10, -5);
        player.PictureNow("launch-skeleton");

        // A launch view with a film in place of the skeleton
        Vector2 sky = new(1000, 600);
        Color drawn = player.Ask(() => GameProcess.Draw().GetPixel((int)sky.x, (int)sky.y));
        // Steps the game within the Do until the film's frame is no longer negative, so that the
        // picture and the pixel read afterwards come from a film that has begun.
        player.Do(() =>
        {
            VideoPlayer film = Eyes.Find("GUI_GameStart")[0].Child<VideoPlayer>("VideoImage");
            (film.Clip, film.Owner.Active) = (Q7B3.Res.ResManager.Instance.Load<VideoClip>("UI/Video/Guide/Rally"), true);
            while (film.Frame < 0) GameProcess.Step(1, 0);
        }).PictureNow("launch-film");
        Assert.NotEqual(drawn, player.Ask(() => GameProcess.Draw().GetPixel((int)sky.x, (int)sky.y)));
        Assert.True(player.Ask(() => Colourfulness(sky)) > 0.02f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Grey_status_of_the_last_run_holds_in_the_scenes_after_the_launch(int status)
    {
        Player player = NewPlayer().Launch().WaitFor("GameStartBG").Do(() => GameSettingIni.Instance.SetInt("iGreyStatus", status)).PassLaunchScreen().Step(2);
        // The run with status 0 proves that this spot has colour at all; without it, a spot that
        // is grey by nature would pass for status 1.
        Assert.Equal(status == 1, player.Ask(() => Colourfulness(new(20, 700))) < 0.02f);
    }
}
