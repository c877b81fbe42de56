using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>
/// Shows the match that the scripts play. The player may run and strike; else his own player looks after itself.
/// </summary>
public class MatchScreen : GameScreen
{
    static readonly (Shot Shot, Key Key)[] Shots = [(Shot.Smash, Key.Space), (Shot.Clear, Key.J), (Shot.Drop, Key.K), (Shot.Jump, Key.L)];

    public static void Open() => Show<MatchScreen>("UI/Prefabs/Match/GUI_Match");

    protected override void OnCreated()
    {
        Parts.Get<Label>("OwnName")!.Text = Player.Role.Name;
        Analytics.Note("match");
        OnClick("BtnBack", HallScreen.Open);
        foreach ((Shot shot, _) in Shots)
        {
            RockerButton button = Parts.Get<RockerButton>(shot.ToString())!;
            button.onPointDown = () => Rally.Strike(shot);
            button.Transform.Child<B3Button>("Pad").Clicked.Add(button.onPointDown);
        }
        Parts.Get<RockerButton>("Stick")!.onDrag = OnStick;

        Transform stage = Stage.Open("Model/MatchStage");
        _own = new(stage.Find("Own")!);
        _guest = new(stage.Find("Guest")!);
        _shuttle = stage.Find("Shuttle")!;
        _smash = stage.Owner.AddComponent<SmashEffect>();
        Parts.PlayAnimation(AnimationLogic.Show, null, false);
        Rally.Begin();
        ShowScore();
    }

    protected override void OnDisabled() => Rally.End();

    public override void OnTick()
    {
        Rally.GoOn(AppMain.logicDeltaTime);
        ShowLatency();
    }

    protected override void OnFrame()
    {
        foreach ((Shot shot, Key key) in Shots)
            if (Input.WentDown(key) && !GameConsole.IsOpen) Rally.Strike(shot);
        RunByKeys();

        if (Rally.OwnPoints != _ownPoints || Rally.GuestPoints != _guestPoints) ShowScore();
        ShowCourt();
    }

    // Running

    Vector2 _keys;

    void RunByKeys()
    {
        var keys = new Vector2(Way(Key.Left, Key.Right), Way(Key.Down, Key.Up));
        if (keys == Vector2.zero && Input.Gamepads.Count > 0) keys = Input.Gamepads[0].LeftStick;
        if (keys == _keys) return;

        _keys = keys;
        Rally.Run(keys);
    }

    static float Way(Key back, Key ahead) => (Input.IsDown(ahead) ? 1 : 0) - (Input.IsDown(back) ? 1 : 0);

    void OnStick(DragType phase, Vector2 way)
    {
        Parts.GetTS("StickAtRest")!.Owner.Active = phase == DragType.End;
        Rally.Run(phase == DragType.End ? Vector2.zero : way);
    }

    // The figures above the court

    int _latency;

    void ShowLatency()
    {
        if (GameConnection.Latency == _latency) return;

        _latency = GameConnection.Latency;
        Parts.Get<Label>("Latency")!.Text = $"{_latency}ms";
    }

    int _ownPoints, _guestPoints;

    void ShowScore()
    {
        (_ownPoints, _guestPoints) = (Rally.OwnPoints, Rally.GuestPoints);
        ShowNumber(Parts.GetTS("OwnPoints")!, _ownPoints);
        ShowNumber(Parts.GetTS("GuestPoints")!, _guestPoints);
    }

    static void ShowNumber(Transform digits, int number)
    {
        digits[0].Owner.Active = number > 9;
        digits[0].Owner.GetComponent<B3Image>()!.SetPath($"Num_Score/{number / 10}");
        digits[1].Owner.GetComponent<B3Image>()!.SetPath($"Num_Score/{number % 10}");
    }

    // The court

    PlayerView _own = null!, _guest = null!;
    Transform _shuttle = null!;
    SmashEffect _smash = null!;

    void ShowCourt()
    {
        Playback court = Rally.Court;
        court.GoOn(Clock.Delta);
        (Moment last, Moment next, float part) = (court.Last, court.Next, court.Part);

        if (_own.Show(Vector3.Lerp(last.Own, next.Own, part), next.OwnPose)) _smash.Play();
        _guest.Show(Vector3.Lerp(last.Guest, next.Guest, part), next.GuestPose);
        _shuttle.LocalPosition = Vector3.Lerp(last.Shuttle, next.Shuttle, part);
        if (next.Shuttle != last.Shuttle) _shuttle.LocalRotation = Quaternion.LookRotation(next.Shuttle - last.Shuttle);    // cork first
    }
}
