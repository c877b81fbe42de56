/*
 * Plays through the hall, its settings and a match by mouse, touch and gamepad, and checks that
 * input reaches only what is in front. The tests follow one path each, from login to the hall and
 * on, so every step needs the view that the step before it opened. Two of them gather results of
 * callbacks in static fields, which run inside the game and are read back through Ask.
 */
using Q7B3.UI;
using Utility;
using static Engine.PadButton;

namespace GameTests;

/// <summary>The hall and its settings, by each kind of hand.</summary>
public sealed class HallTests : GameTest
{
    [Theory]
    [InlineData(PlatformKind.Windows)]
    [InlineData(PlatformKind.Android)]
    public void Settings_take_effect_lead_back_to_the_roles_and_outlive_the_game(PlatformKind platform)
    {
        Player player = Start(platform).EnterHall().Picture("hall").Press("BtnSettings").Picture("settings");
        Assert.False(player.CanPress("BtnMatch"));

        player.Drag(player.PlaceOf("Settings_Volume/Knob") + new Vector2(20, 0), new Vector2(-120, 0)).WaitFor("75");      // by its outer half
        player.Press("Settings_Quality/Control").Press("Dropdown List/低").Press("Settings_Volume/Control").WaitFor("50");
        // The slider at 50 gives a quarter of the volume and not half, as 0.5 squared is 0.25.
        Assert.Equal(0.25f, player.Ask(() => AudioOutput.Volume));
        // From here on the labels are in traditional characters, and the later steps look for them
        // in that form.
        player.Press("Settings_Language/Control").Press("繁體中文").WaitFor("畫面品質").WaitFor("快速開始");
        player.Press("帳號").Picture("settings-account").Press("切換角色").WaitFor("選擇角色");
        Assert.False(player.Sees("GUI_Settings"));
        // The server must have let go of the old role's session before a role is entered again.
        Until(() => !Servers.Game.Players.Any());
        player.EnterRole().Press("BtnMatch").WaitFor("GUI_Match").Hit(Key.Escape).WaitFor("GUI_Hall");

        // The game gets no chance to save on its way out, so the settings must be on disk already.
        player.Kill();
        player.Start().ReturnToHall().Press("BtnSettings").WaitFor("畫面品質").WaitFor("50");
        Assert.Equal(DeviceLevel.Low, player.Ask(DeviceLevelTool.GetDeviceLevel));

        // Escape closes one thing at a time
        player.Press("Settings_Quality/Control").WaitFor("Dropdown List").Hit(Key.Escape).WaitUntilGone("Dropdown List").Reach("Settings_Quality/Control");
        player.Hit(Key.Escape).WaitUntilGone("GUI_Settings");
    }

    /// <summary>
    /// Counts clicks on the drop pad; of the three buttons pressed in the match, just one may click
    /// it.
    /// </summary>
    static int _drops;

    [Fact]
    public void Gamepad_alone_leads_through_the_settings_and_a_match()
    {
        Player player = Start().PadPress("同意").PadPress("游客登录").PadPress("ButtonRamdon").PadPress("PanelCharacterNaming/ButtonConfirm").PadPress("BtnEnter");
        player.PadPress("BtnSettings").WaitFor("GUI_Settings");

        player.Pad(DPadDown, DPadDown, DPadLeft, DPadLeft).WaitFor("90").Picture("settings-gamepad");
        // Opens the list, moves down and leaves with East, after which the old language must still
        // stand. The next line makes the same moves but confirms with South, and the language
        // changes.
        player.Pad(DPadUp, DPadUp, South, DPadDown, East).WaitUntilGone("Dropdown List").WaitFor("画面质量");
        player.Pad(South, DPadDown, South).WaitFor("畫面品質");
        player.Pad(East).WaitUntilGone("GUI_Settings");
        // Closing the settings must give the selection back to the button that opened them, as the
        // next South relies on it.
        Assert.EndsWith("BtnSettings", player.Selected, StringComparison.Ordinal);

        player.Pad(South, RightShoulder).PadPress("Settings_SwitchRole").WaitFor("GUI_Role").Pad(South).WaitFor("GUI_Hall");
        player.PadPress("BtnMatch").WaitFor("GUI_Match").Sticks(Vector2.left).Until(() => Scene.Find("Own")!.Transform.Position.x < -2.4f);
        player.Do(() => Eyes.Get<B3Button>("Drop/Pad").Clicked.Add(() => _drops++)).Pad(South, West, East).Picture("match-gamepad");
        Assert.Equal(1, player.Ask(() => _drops));
        player.Pad(Back).WaitFor("GUI_Hall");
    }

    static readonly List<string> _ended = [];

    [Fact]
    public void Module_plays_the_animations_of_links()
    {
        Player player = Start().EnterHall().Press("BtnSettings");
        // Just after opening, the plate is still on its way up; 20 steps later it must rest at 0.
        Assert.InRange(player.Ask(() => Scene.Find("GUI_Settings")!.Transform.Find("Plate")!.AnchoredPosition.y), -24, -1);

        player.Do(() =>
        {
            // Built inactive, so that the link and its animation are fully set up before
            // activation starts them.
            var made = new SceneObject("Made") { Active = false };
            var link = made.AddComponent<UILink>();
            var swell = made.AddComponent<CurrencyAnimation>();
            (swell.obeyUILink, swell.animationTime) = (true, 0.2f);
            link.uiCurrencyAnimations.Add(new() { animationType = 1, currencyAnimation = swell });
            made.Active = true;
            link.PlayAnimation(1, () => _ended.Add("stopped"), true);
            // Played over the first call while that one is running; the callback of the first must
            // then stay silent.
            link.PlayAnimation(1, () => _ended.Add("played"), true);
        });
        Assert.Equal(["played"], player.Step(20).Ask(() => _ended));
        Assert.Equal(0, player.Ask(() => Scene.Find("GUI_Settings")!.Transform.Find("Plate")!.AnchoredPosition.y));
    }

    [Fact]
    public void Keys_do_not_reach_what_lies_behind_a_question_or_the_wait_for_the_line()
    {
        Player player = Start().EnterHall().PadTo("BtnMatch").Command("$prompt 再来一局？").CloseConsole().WaitFor("再来一局？");

        player.Pad(South).Step(8, 0.1f).Pad(South).WaitUntilGone("再来一局？");      // the first press may have been meant for the hall
        Until(() => Packets.Contains("d13801" + "01000000" + "01"));

        // Set before the cut, so that the client's return hangs and the wait for the line stays in
        // front.
        Servers.Game.Ignore = (_, packet) => packet[1] == 66;
        Servers.Game.Players.Single().Cut();
        Until(() => !player.CanPress("BtnMatch"));
        // The pad was left on BtnMatch, so a press that got through would open the match.
        Assert.False(player.Pad(South).Step(5).Sees("GUI_Match"));
    }
}
