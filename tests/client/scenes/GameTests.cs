/*
 * Plays the game from the login through the hall into a match, using the mouse and keys of an X
 * screen instead of pushed input. The screens appear in their own time, so the test waits for what
 * it needs with StepUntil before it goes on.
 */
using Engine;
using EngineTests;
using Q7B3;
using Q7B3.UI;

namespace ClientTests;

/// <summary>The game's own module in a real window, played with the screen's mouse and keys.</summary>
public sealed class GameTests() : RunningClient(options =>
    (options.PackagedFolder, options.Video, options.Width, options.Height) = (PackagedContent.Folder, Video.Window, 1334, 750))
{
    /// <summary>
    /// Gives null while the screen is not there, so it can be asked again and again in a wait. The
    /// part is looked up in the screen's UILink, not by its path.
    /// </summary>
    static T? Find<T>(string screen, string name) where T : Component => Scene.Find(screen) is var root && root != null ? root.GetComponent<UILink>()!.Get<T>(name) : null;

    static void Click(ScreenHands hands, Component part)
    {
        var corners = new Vector3[4];
        part.Transform.GetCorners(corners);
        // Corners 0 and 2 lie opposite each other, so half their sum is the middle.
        hands.Click((corners[0] + corners[2]) / 2);
    }

    [Fact]
    public void Player_comes_from_the_login_into_a_match()
    {
        var logic = new ILLogic();
        logic.Init();
        logic.OnInitGameFinished();
        Step(3);
        using var hands = new ScreenHands();
        foreach ((string name, string text) in new[] { ("Account", "晨风"), ("Password", "123") })
        {
            B3InputField field = Find<B3InputField>("GUI_Login", name)!;
            Click(hands, field);
            // Keys go to the field that has the focus, so typing must wait for it.
            StepUntil(() => field.Focused);
            foreach (char character in text)
            {
                string before = field.Text;
                hands.Type(character);
                // Type uses the same spare key for each character, so one must have arrived before
                // the next is sent.
                StepUntil(() => field.Text == before + character);
            }
        }
        Click(hands, Find<B3Button>("GUI_Login", "BtnLogin")!);
        // The hall may not exist yet, hence the null check. The name shown must be the account
        // typed above.
        StepUntil(() => Find<Label>("GUI_Hall", "PlayerName") is var name && name != null && name.Text == "晨风");
        Step(3);
        Click(hands, Find<B3Button>("GUI_Hall", "BtnMatch")!);
        StepUntil(() => Find<Transform>("GUI_Match", "Shuttle") != null);
    }
}
