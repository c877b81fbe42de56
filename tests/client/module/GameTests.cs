/*
 * Plays one whole visit in a real window, with mouse and keys sent through ScreenHands: login as a
 * guest, a new role, the hall, a match and a cut connection. Input takes a while to arrive, so
 * each step waits until its effect can be seen before the next is sent. The server side is reached
 * through its newest session, which sends packets and cuts the line.
 */
using Engine;
using EngineTests;
using Peers;
using Q7B3;
using Q7B3.UI;
using VTPublic.UI;

namespace ClientTests;

/// <summary>The game's own module in a real window, played with the screen's mouse and keys.</summary>
public sealed class GameTests() : RunningClient(options =>
    (options.PackagedFolder, options.Video, options.Width, options.Height) = (PackagedContent.Folder, Video.Window, 1334, 750))
{
    /// <summary>
    /// Null while the screen is missing, so it can be polled by StepUntil.
    /// </summary>
    static T? Find<T>(string screen, string name) where T : Component => Scene.Find(screen) is var root && root != null ? root.GetComponent<UILink>()!.Get<T>(name) : null;

    /// <summary>
    /// Corners 0 and 2 lie across from each other, so their mean is the centre: (100, 50) and (300,
    /// 90) give (200, 70).
    /// </summary>
    static void Click(ScreenHands hands, Component part)
    {
        var corners = new Vector3[4];
        part.Transform.GetCorners(corners);
        hands.Click((corners[0] + corners[2]) / 2);
    }

    static void Type(ScreenHands hands, B3InputField field, string text)
    {
        Click(hands, field);
        StepUntil(() => field.Focused);
        // The next character is held back until the field shows the last one, so that none is lost
        // or overtakes another.
        foreach (char character in text)
        {
            string before = field.Text;
            hands.Type(character);
            StepUntil(() => field.Text == before + character);
        }
    }

    static void Press(ScreenHands hands, string screen, string button)
    {
        StepUntil(() => Find<B3Button>(screen, button) != null);
        Step(3);
        Click(hands, Find<B3Button>(screen, button)!);
    }

    static bool Waits => Scene.FindComponent<LoadingDialog>() is var dialog && dialog != null && dialog.Owner.ActiveInScene;

    /// <summary>
    /// Looks at each tenth pixel both ways, 134 by 75 or 10,050 points at 1334 by 750. A point is
    /// grey when red, green and blue are equal, which includes black and white; the first coloured
    /// one settles it.
    /// </summary>
    static bool IsGrey()
    {
        Picture picture = App.TakePicture();
        for (int x = 0; x < picture.Width; x += 10)
            for (int y = 0; y < picture.Height; y += 10)
                if (picture.GetPixel(x, y) is var color && (color.r != color.g || color.g != color.b)) return false;
        return true;
    }

    [Fact]
    public void Player_comes_from_the_login_into_a_match_and_back_when_the_connection_is_cut()
    {
        using var servers = new Servers(Path.Combine(Persistent, "servers"), TimeProvider.System);
        GameServer server = servers.Game;
        GameModule.Open(servers);
        using var hands = new ScreenHands();
        foreach (string button in (string[])["ButtonAgree", "ButtonGuestLogin"])
        {
            StepUntil(() => Scene.Find(button) != null);
            Step(3);
            Click(hands, Scene.Find(button)!.Transform);
            // The button must be gone before the next one is looked for, so that a click cannot
            // land on the screen before.
            StepUntil(() => Scene.Find(button) == null);
        }
        StepUntil(() => Find<B3InputField>("GUI_NewRole", "Name") != null);
        Step(3);
        Type(hands, Find<B3InputField>("GUI_NewRole", "Name")!, "晨风");
        Press(hands, "GUI_NewRole", "BtnMake");
        Press(hands, "GUI_Role", "BtnEnter");
        StepUntil(() => Find<Label>("GUI_Hall", "PlayerName") is var name && name != null && name.Text == "晨风");
        server.Sessions[^1].Send(new PacketWriter(209, 112, 1));       // a day of mourning
        StepUntil(IsGrey);
        server.Sessions[^1].Send(new PacketWriter(209, 112, 0));
        // Colour has to come back too, which shows that the grey came from the packet and not from
        // a blank window.
        StepUntil(() => !IsGrey());
        Press(hands, "GUI_Hall", "BtnMatch");
        StepUntil(() => Find<Transform>("GUI_Match", "Shuttle") != null);

        server.Sessions[^1].Cut();
        StepUntil(() => Waits);
        StepUntil(() => !Waits);
        // The client has made a new session and its role has entered again, with the match still
        // on the screen.
        Assert.NotEqual(0, server.Sessions[^1].Role);
        Assert.True(Find<Transform>("GUI_Match", "Shuttle") != null);
    }
}
