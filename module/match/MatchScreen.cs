/*
 * Connects the player with Rally, which plays the match, and with CourtView, which shows it.
 * OnTick moves the rally on at the logic rate, while OnFrame reads keys, stick and gamepad and
 * compares the score with the one shown. A changed score leads to OnPoint, which updates the
 * figures, tells the court and, when the match is over, removes the controls and starts
 * ShowResult. Rally.Begin when the screen is created is matched by Rally.End when it is disabled.
 */
using System.Collections;
using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>
/// Shows the match that the scripts play. The player may run and strike; else his own player looks after itself.
/// </summary>
public class MatchScreen : GameScreen
{
    static readonly (Shot Shot, Key Key)[] Shots = [(Shot.Smash, Key.Space), (Shot.Clear, Key.J), (Shot.Drop, Key.K), (Shot.Jump, Key.L)];

    public static void Open()
    {
        if (Rally.HasScripts()) Show<MatchScreen>("UI/Prefabs/Match/GUI_Match");
        else Toast.Show("C_Gamesatrt_2001032");    // no room
    }

    protected override void OnCreated()
    {
        Parts.Get<Label>("OwnName")!.Text = Player.Role.Name;
        Analytics.Note("match");
        OnClick("BtnBack", HallScreen.Open);
        OnClick("BtnHall", HallScreen.Open);
        foreach ((Shot shot, _) in Shots)
        {
            // Found by the name of the Shot, so the screen's parts have to be named exactly as the
            // enum's members.
            RockerButton button = Parts.Get<RockerButton>(shot.ToString())!;
            button.onPointDown = () => Rally.Strike(shot);
            button.Transform.Child<B3Button>("Pad").Clicked.Add(button.onPointDown);
        }
        _stick = Parts.Get<RockerButton>("Stick")!;
        _stick.onDrag = OnStick;
        Copy("UI/Prefabs/Voice/CallInMatch", Transform).AddComponent<CallInMatch>();
        FlightLog.ShowOn(Transform);

        _court = Stage.Open("Model/MatchStage").Owner.AddComponent<CourtView>();
        Parts.PlayAnimation(AnimationLogic.Show, null, false);
        // Has to come before ShowScore, which reads points and service from Rally.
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
        // A key counts only where its button could be pressed, so it strikes nothing once the
        // buttons are hidden.
        foreach ((Shot shot, Key key) in Shots)
            if (Input.WentDown(key) && EventSystem.CanPress(Parts.GetTS($"{shot}")!.Owner)) Rally.Strike(shot);
        Run();

        if (Rally.OwnPoints != _ownPoints || Rally.GuestPoints != _guestPoints) OnPoint();
    }

    // Running

    RockerButton _stick = null!;
    /// <summary>
    /// _dragged is what the finger last asked for; _way is what Rally was last told.
    /// </summary>
    Vector2 _dragged, _way;

    /// <summary>By finger, keys or gamepad.</summary>
    void Run()
    {
        Vector2 way = _dragged;
        // Each source is asked only if the one before gives nothing: finger, then keys, then the
        // first gamepad.
        if (way == Vector2.zero) way = new Vector2(Way(Key.Left, Key.Right), Way(Key.Down, Key.Up));
        if (way == Vector2.zero && Input.Gamepads.Count > 0) way = Input.Gamepads[0].LeftStick;
        if (way != Vector2.zero && !EventSystem.CanPress(_stick.Owner)) way = Vector2.zero;
        // Rally hears of changes only. Letting go is one too, and sends zero once.
        if (way == _way) return;

        _way = way;
        Rally.Run(way);
    }

    /// <summary>
    /// Gives -1, 0 or 1; both keys together cancel out.
    /// </summary>
    static float Way(Key back, Key ahead) => (Input.IsDown(ahead) ? 1 : 0) - (Input.IsDown(back) ? 1 : 0);

    void OnStick(DragType phase, Vector2 way)
    {
        Parts.GetTS("StickAtRest")!.Owner.Active = phase == DragType.End;
        // The end of a drag has to clear it, or he would run on in the last direction.
        _dragged = phase == DragType.End ? Vector2.zero : way;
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
        Parts.GetTS("OwnServes")!.Owner.Active = Rally.OwnServes;
        Parts.GetTS("GuestServes")!.Owner.Active = !Rally.OwnServes;
    }

    static void ShowNumber(Transform digits, int number)
    {
        // For 7 the tens are hidden and the units show 7; for 21 the images are 2 and 1. There are
        // only two digits, so numbers stay below 100.
        digits[0].Owner.Active = number > 9;
        digits[0].Owner.GetComponent<B3Image>()!.SetPath($"Num_Score/{number / 10}");
        digits[1].Owner.GetComponent<B3Image>()!.SetPath($"Num_Score/{number % 10}");
    }

    // Points, and the end

    CourtView _court = null!;

    void OnPoint()
    {
        ShowScore();
        // Who serves next stands for who won the point, and in ShowResult for who won the match.
        _court.OnPoint(Rally.OwnServes);
        if (!Rally.IsOver) return;

        foreach ((Shot shot, _) in Shots) Parts.Get<RockerButton>(shot.ToString())!.Owner.Active = false;
        _stick.Owner.Active = false;
        Parts.GetTS("StickAtRest")!.Owner.Active = false;
        // A task, as the winner's scene and the result each wait a second while frames go on.
        StartTask(ShowResult());
    }

    IEnumerator ShowResult()
    {
        yield return new WaitSeconds(1);
        _court.ShowWinner(Rally.OwnServes);
        yield return new WaitSeconds(1);        // the gamepad's last smashes are not to press its button

        Transform result = Parts.GetTS("Result")!;
        result.Find(Rally.OwnServes ? "Won" : "Lost")!.Owner.Active = true;
        result.Owner.Active = true;
    }
}
