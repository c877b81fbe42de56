/*
 * Tests what is drawn of hall and match: quality levels, window shapes, sun flare, scoreboard,
 * smash effects, mourning grey and leftovers after many changes. Choose and EnterMatch bring a
 * player to the wanted stage, then Passes names the render passes of one drawing and Clay samples
 * one pixel. Several tests compare a state before, during and after an effect, so the order of
 * steps within them matters.
 */
namespace GameTests;

/// <summary>Hall and match as scenes in space.</summary>
public sealed class StageTests : GameTest
{
    /// <summary>
    /// Must start where the settings button can be pressed. It waits for the list and the settings
    /// to be gone, so that the caller can press buttons of the hall at once.
    /// </summary>
    static Player Choose(Player player, string quality) =>
        player.Press("BtnSettings").Press("Settings_Quality/Control").Press("Dropdown List/" + quality).WaitUntilGone("Dropdown List").Hit(Key.Escape).WaitUntilGone("画面质量");

    static Player EnterMatch(Player player) => player.Press("BtnMatch").WaitFor("GUI_Match");

    /// <summary>The passes that draw the next picture.</summary>
    static string[] Passes(Player player) => player.Ask(() =>
    {
        // The trace is shared by all drawing, so it is set for one picture only and taken away
        // again. Entries are cut at the colon, and a pass that runs several times is named once.
        List<string> trace = Rendering.Trace = [];
        GameProcess.Draw();
        Rendering.Trace = null;
        return trace.Select(line => line.Split(':')[0]).Distinct().ToArray();
    });

    /// <summary>The clay beside the court, in hall and match.</summary>
    static Color Clay(Player player) => player.Ask(() => GameProcess.Draw().GetPixel(Device.Width * 3 / 10, Device.Height * 2 / 5));

    [Fact]
    public void Picture_quality_starts_at_what_the_machine_can_do_and_chooses_the_effects()
    {
        string[] effects = ["Custom Bloom Pass", "Render LUT2D", "Custom DepthOfField Pass", "FXAA Pass", "Clear Depth Only Pass"];
        Player player = Start().EnterHall();
        // One letter for each name above, in that order: "xx-xx" is everything but the depth of
        // field.
        string Effects() => string.Concat(effects.Select(Passes(player).Contains).Select(on => on ? 'x' : '-'));
        // Without a choice, a machine that renders in software starts with the effects of the low
        // level, others with those of the high one.
        Assert.Equal(player.Ask(() => Rendering.InSoftware) ? "---xx" : "xxx-x", Effects());

        foreach ((string quality, string name, string hall, string match) in new[] { ("低", "low", "---xx", "---xx"), ("中", "middle", "xx-xx", "xx-xx"), ("高", "high", "xxx-x", "xx--x") })
        {
            Choose(player, quality).Picture("stage-hall-" + name);
            Assert.Equal(hall, Effects());
            EnterMatch(player).Step(10, 0.1f).PictureNow("stage-match-" + name);
            Assert.Equal(match, Effects());
            Assert.Equal(name != "low", player.Ask(() => Scene.FindComponent<LensFlare>() != null));
            player.Press("BtnBack");
        }

        player.Quit();
        player.Start().ReturnToHall();
        // The choice of the high level outlives the restart, even in software, where the default
        // would give "---xx".
        Assert.Equal("xxx-x", Effects());
    }

    [Theory]
    [InlineData(1624, 750)]
    [InlineData(1024, 768)]
    public void Whole_court_is_seen_in_a_window_of_any_shape(int width, int height)
    {
        Player player = Start().EnterHall().Resize(width, height).Picture($"stage-hall-{width}");
        EnterMatch(player).Picture($"stage-match-{width}");
        // The point is a corner of a badminton court of 6.1 by 13.4 m around the origin, half of
        // each measure. It must lie right of the middle and still inside the picture.
        Assert.InRange(player.Ask(() => Scene.Find("MatchStage/Camera")!.GetComponent<Camera>()!.WorldToViewport(new Vector3(3.05f, 0, -6.7f)).x), 0.6f, 0.95f);
    }

    [Fact]
    public void Sun_flares_over_the_match()
    {
        Player player = EnterMatch(Choose(Start().EnterHall(), "中"));
        player.Do(() => Window.Unwatched = false).Step(7, 0.1f);      // it fades in by the frames that are drawn

        (int pixels, float lowest) = player.PictureNow("stage-flare").Ask(() =>
        {
            // The two drawings differ only by the flare, with no step between them.
            Picture with = GameProcess.Draw();
            Scene.FindComponent<LensFlare>()!.Enabled = false;
            Picture without = GameProcess.Draw();
            int[] lit = [.. Enumerable.Range(0, with.Width * with.Height).Where(i => with.GetPixel(i % with.Width, i / with.Width).r > without.GetPixel(i % with.Width, i / with.Width).r + 0.08f)];
            // Pixels are numbered row by row, so the first lit one lies in the lowest lit row. In
            // a picture of 1000 by 500, number 300,000 is in row 300, which gives 0.6.
            return (lit.Length, (float)lit[0] / with.Width / with.Height);
        });
        Assert.InRange(pixels, 1_000, 100_000);
        Assert.InRange(lowest, 0.6f, 1);      // on the court it would be a stain
    }

    [Fact]
    public void Scoreboard_comes_by_its_timeline()
    {
        Player player = Start().EnterHall().Press("BtnMatch");
        float Height() => player.Ask(() => Eyes.Find("GUI_Match/Score")[0].AnchoredPosition.y);
        // Checked before the timeline has run; a board put straight into its final place at -56
        // would fail here.
        Assert.InRange(Height(), -50, 50);
        player.Step(3, 0.1f);
        Assert.Equal(-56, Height());
    }

    [Fact]
    public void Smash_tints_and_blurs_for_a_moment_and_not_the_hall()
    {
        Player player = EnterMatch(Choose(Start().EnterHall(), "中"));
        Color plain = Clay(player);
        void Smash() => Until(() => player.Hit(Key.Space).Ask(() => Scene.FindComponent<B3BattleRendererSetup>()!.enableRadialBlur), () => "No smash came");

        Smash();
        player.Step(1, 0.09f).PictureNow("stage-smash");
        Assert.Contains("Render Radial Blur", Passes(player));
        Assert.NotEqual(plain, Clay(player));
        player.Step(4, 0.1f);
        Assert.DoesNotContain("Render Radial Blur", Passes(player));
        Assert.Equal(plain, Clay(player));

        // Found before the smash, so that the tap can follow at once and leave the match while the
        // effect still runs.
        Vector2 back = player.Reach("BtnBack");
        Smash();
        player.Tap(back).WaitFor("GUI_Hall");
        // Global shader values outlive the match, so one left set would tint the hall as well.
        Assert.Equal(0, player.Ask(() => ShaderValues.Global.GetFloat("_Is_UseDivertColor")));
    }

    [Fact]
    public void Day_of_mourning_lasts_from_the_hall_into_the_match()
    {
        Player player = Start().EnterHall();
        Peers.Session lost = Servers.Game.Players.Single();    // with the next one, all that listens to the server begins anew
        lost.Cut();
        // Grey is ordered only after a new session has come, so it must reach the listeners that
        // were set up again.
        Until(() => Servers.Game.Players.Any(session => session != lost));
        player.Command("$grey 1").CloseConsole();
        static bool IsGrey()
        {
            Picture picture = GameProcess.Draw();
            // Samples a thousand points spread over the picture. In a grey picture red and green
            // are nearly equal at all of them.
            return Enumerable.Range(0, 1000).Select(i => picture.GetPixel(i * 37 % picture.Width, i * 53 % picture.Height)).All(c => MathF.Abs(c.r - c.g) < 0.02f);
        }

        player.Until(() => IsGrey());
        Assert.True(EnterMatch(player).Picture("stage-grey").Ask(() => IsGrey()));
        player.Press("BtnBack").Command("$grey 0").CloseConsole().Until(() => !IsGrey());
        Assert.True(Clay(EnterMatch(player)) is { r: > 0.8f, b: < 0.4f });
    }

    [Fact]
    public void Hundred_changes_of_stage_and_window_leave_nothing_behind()
    {
        Player player = Choose(Start().EnterHall(), "高");
        (int Names, int Objects, long Bytes) After(int changes)
        {
            // The size changes in each round, so targets made for the last size do not fit. Even
            // rounds enter the match and odd ones leave it, so the count must be even to end in
            // the hall.
            for (int i = 0; i < changes; i++)
                player.Resize(320 + i, 180 + i).Press(i % 2 == 0 ? "BtnMatch" : "BtnBack").Do(() => GameProcess.Draw());

            // Borrowed targets wait some frames for the next borrower. What only a collection would free counts as left.
            player.Resize(320, 180).Do(() => GameProcess.Draw()).Step(40).Do(() => GameProcess.Draw());
            return (player.Ask(() => GpuName.Count), player.Ask(() => Scene.FindComponents<Transform>().Count), player.Ask(() => GC.GetTotalMemory(true)));
        }

        // The first ten changes load what is loaded only once, so the hundred that follow are
        // measured against a warm state.
        var (before, after) = (After(10), After(100));
        Assert.Equal((before.Names, before.Objects), (after.Names, after.Objects));
        // Memory may shrink freely but grow by 3,000,000 bytes at most, 30,000 for each change.
        Assert.InRange(after.Bytes - before.Bytes, long.MinValue, 3_000_000);
    }
}
