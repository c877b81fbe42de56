/*
 * Drives the AppMain component with a recording logic in place of the game's, to check tick rate,
 * time, pauses and the order of shutdown. The constructor sets the starter handler before it adds
 * AppMain, since the component gets its logic from there. Tests then step frames of a chosen
 * length by hand and compare what Logic has noted.
 */
using Engine;
using EngineTests;
using LogicGame;
using Q7B3;
using Q7B3.UI;
using VTPublic.WebUtil;

namespace ClientTests;

public sealed class MainLoopTests : RunningClient
{
    /// <summary>
    /// Notes ticks and messages in the order they come. The remaining methods just satisfy the
    /// interface.
    /// </summary>
    sealed class Logic : ILogicMain
    {
        internal List<(float Scaled, float Real)> Ticks { get; } = [];
        internal List<string> Told { get; } = [];

        public void Init() => Told.Add("init");
        public void EngineUpdate() { }
        public void LogicUpdate() => Ticks.Add((AppMain.logicDeltaTime, AppMain.logicUnscaledDeltaTime));
        public void FixedUpdate() { }
        public void OnInitGameFinished() { }
        /// <summary>
        /// The flag is read at the moment of the call, which shows that it is already set when the
        /// logic hears of the end.
        /// </summary>
        public void OnApplicationQuit() => Told.Add("quit " + AppMain.gameEnd);
        public void OnApplicationPause(bool pause) => Told.Add("pause " + pause);
        public int GetNetLatency() => 0;
        public string? GetGSTime() => null;
        public RichTextItem? GetRichTextItem(RichTextTagType tagType, object[] TagInfo) => null;
        public float GetMePropValue(int dropTypeEnumValue) => 0;
        public Vector3 GetMePos() => default;
    }

    readonly Logic _logic = new();

    public MainLoopTests() : base(options => options.PackagedFolder = PackagedContent.Folder)
    {
        HttpClient.Establish();
        AppMain.gameStarterHandler = () => _logic;
        new SceneObject("AppMain").AddComponent<AppMain>();
        // Ten frames take the start out of the way and their ticks are dropped, so counts begin at
        // zero. Told is kept, which is why "init" leads the list in the pause test.
        Step(10);
        _logic.Ticks.Clear();
    }

    /// <summary>
    /// Sixty frames of 1/60 s make one second and so 30 ticks. At rate 101, sixty frames of 1/120 s
    /// would give about 50, but 60 are expected, one per frame. A frame of half a second gives a
    /// single tick, which carries the whole time.
    /// </summary>
    [Theory]
    [InlineData(30, 1 / 60f, 60, 30)]
    [InlineData(30, 1 / 30f, 30, 30)]
    [InlineData(101, 1 / 120f, 60, 60)]
    [InlineData(30, 0.5f, 1, 1)]        // none is made up for
    public void Logic_ticks_at_its_rate_and_gets_all_the_time(int rate, float frame, int frames, int ticks)
    {
        AppMain.logicFrameRate = rate;
        Step(frames, frame);
        // One tick may fall just behind the last frame through rounding, and the time held back or
        // carried over is at most about one interval of 1/30 s.
        Assert.InRange(_logic.Ticks.Count, ticks - 1, ticks);
        Assert.InRange(_logic.Ticks.Sum(tick => tick.Real), frames * frame - 0.04f, frames * frame + 0.04f);
    }

    [Fact]
    public void Stopped_time_still_ticks()
    {
        Clock.Scale = 0;
        Step(4, 0.05f);
        Assert.Equal(4, _logic.Ticks.Count);
        // Frames of 0.05 s are longer than a tick's interval, so each one ticks. The first may
        // still contain time from the warm-up and is left out.
        Assert.All(_logic.Ticks.Skip(1), tick => Assert.Equal((0, 0.05f), tick));
    }

    [Fact]
    public void Logic_hears_of_pauses_and_of_its_end()
    {
        App.SetPause(true);
        App.SetPause(false);
        Step();
        App.Stop();
        Assert.Equal(["init", "pause True", "pause False", "quit True"], _logic.Told);
    }

    [Fact]
    public void Running_match_ends_with_the_game()
    {
        PyRecvL2CCmdJob.SetL2CCmdFunc(_ => _logic.Told.Add("heard"));
        PyRecvL2SCmdJob.SetL2SCmdFunc(_ => { });
        LogicGameMgr.CreateGame(1, 0, [], null);
        // An answer from the scripts proves that the match is really running before the client is
        // stopped.
        StepUntil(() => _logic.Told.Contains("heard"));
        Logged.Clear();
        App.Stop();

        string[] steps = ["Log: Appmain::OnApplicationQuit!!!", "Warning: Python多线程退出啦!", "Log: Appmain::OnDestroy!!!", "Log: Appmain::OnApplicationQuitDone!!!"];
        // Filtering by the expected lines leaves other messages out but still checks order and
        // number: the Python thread must end after the quit message and before AppMain is
        // destroyed.
        Assert.Equal(steps, Logged.Where(steps.Contains));
    }

    /// <summary>
    /// Handler and rate are static and would otherwise reach the next test.
    /// </summary>
    public override void Dispose()
    {
        (AppMain.gameStarterHandler, AppMain.logicFrameRate) = (null, 30);
        base.Dispose();
    }
}
