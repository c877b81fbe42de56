/*
 * Opens the game's match through its scripts and plays it with pushed input. The constructor sets
 * up the client, the AppMain object and the match screen in that order, so a test starts with the
 * match open. Parts of the screen are found through its UILink, things on the court by their path
 * under MatchStage.
 */
using Engine;
using EngineTests;
using LogicGame;
using Q7B3;
using Q7B3.UI;
using ScriptHost;
using VTPublic.WebUtil;

namespace ClientTests;

/// <summary>The game's match: its screen, its worker and its scripts.</summary>
public sealed class MatchTests : RunningClient
{
    public MatchTests() : base(options =>
        (options.PackagedFolder, options.Width, options.Height) = (PackagedContent.Folder, 1334, 750))
    {
        // The same seed for each test, set before the match can draw a number.
        App.Random = new Random(1);
        HttpClient.Establish();
        new SceneObject("AppMain").AddComponent<AppMain>();
        ScriptHostManager.InvokeStaticMethod("Q7B3.MatchScreen", "Open");
        Step(2);
    }

    static Transform Part(string name) => Scene.Find("GUI_Match")!.GetComponent<UILink>()!.GetTS(name)!;

    static Vector3 Shuttle => PlaceOf("Shuttle");

    static Vector3 PlaceOf(string name) => Scene.Find("MatchStage/" + name)!.Transform.Position;

    /// <summary>
    /// The button input carries no place, so the pointer is moved first. Both only wait in the
    /// queue until the next Step.
    /// </summary>
    static void Press(string part, bool down)
    {
        App.Push(RawInput.Mouse(Part(part).Position));
        App.Push(RawInput.Button(PointerButton.Left, down));
    }

    [Fact]
    public void Shuttle_moves_in_nearly_every_frame()
    {
        while (Shuttle.y < 2) Frame();

        int moved = 0;
        for (int i = 0; i < 60; i++)
        {
            Vector3 before = Shuttle;
            Frame();
            float way = Vector3.Distance(before, Shuttle);
            // 0.7 in a sixtieth of a second is 42 units a second; more would be a jump.
            Assert.InRange(way, 0, 0.7f);
            if (way > 0) moved++;
        }
        // Moving only when the scripts speak would give about 30 of 60, so at least 40 shows that
        // the frames between are filled in.
        Assert.InRange(moved, 40, 60);      // the scripts say where it is in every second frame
    }

    /// <summary>With the worker's step.</summary>
    static void Frame()
    {
        Step(1, 1 / 60f);
        // Waits for the worker, so its part of this frame is done before a place is read.
        OtherThreads.Await();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Smashes_win_points(bool byKey)
    {
        int frame = 0;
        StepUntil(() =>
        {
            // Two rounds down, two up, so the smash is pressed anew every four rounds.
            bool down = frame++ % 4 < 2;
            if (byKey) App.Push(RawInput.Press(Key.Space, down));
            else Press("Smash", down);
            // Steps inside the condition, so the match runs on by 0.1 seconds each time it is
            // checked.
            Step(1, 0.1f);
            return Part("OwnPoints")[1].Owner.GetComponent<Image>()!.Sprite!.Name == "3";
        });
        Assert.DoesNotContain(Logged, line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void Player_runs_with_the_stick_until_he_leaves()
    {
        float x = PlaceOf("Own").x;
        Press("StickAtRest", true);
        Step();
        // The button is still held, so this drags the stick 80 to the left.
        App.Push(RawInput.Mouse((Vector2)Part("StickAtRest").Position + new Vector2(-80, 0)));
        StepUntil(() => PlaceOf("Own").x < x - 1);

        // Lets go of the stick first, with the pointer already over the button. Only the press and
        // release that follow make a click.
        Press("BtnBack", false);
        Step();
        Press("BtnBack", true);
        Step();
        Press("BtnBack", false);
        StepUntil(() => Scene.Find("GUI_Hall") != null);
        Assert.False(LogicGameMgr.IsRunning());
    }
}
