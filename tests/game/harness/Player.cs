namespace GameTests;

/// <summary>Somebody who plays the game, with what a player has: eyes, a pointer or fingers, keys and a gamepad. <see cref="Eyes"/> tells how things are named.</summary>
public sealed partial class Player
{
    /// <summary>All texts on his screen.</summary>
    public string[] Texts => Ask(Eyes.Texts);

    /// <summary>For a text, a part of it is enough. It may be covered by a dialog.</summary>
    public bool Sees(string what) => Ask(() => Eyes.Sees(what));

    public Player WaitFor(string what) => Wait(() => Sees(what), () => $"\"{what}\" never came");

    public Player WaitUntilGone(string what) => Wait(() => !Sees(what), () => $"\"{what}\" never went");

    /// <param name="condition">Runs inside his game, as with <see cref="Ask"/>.</param>
    public Player Until(Func<bool> condition) => Wait(() => Ask(condition), () => "What the run waits for never came");

    Player Wait(Func<bool> condition, Func<string> failure)
    {
        _run.Until(condition, () => $"{failure()}. On the screen: {string.Join(" | ", Texts)}");
        return this;
    }

    /// <summary>Whether a press would reach it now.</summary>
    public bool CanPress(string what) => Ask(() => Hands.AimAt(what)).Obstacle == null;

    /// <summary>Waits until a press would reach it and it stands still, scrolling to it if need be. Tells where that is.</summary>
    public Vector2 Reach(string what)
    {
        Aim? before = null, now = null;
        Wait(() =>
        {
            (before, now) = (now, Ask(() => Hands.AimAt(what)));
            return now.Obstacle == null && now.At == before?.At;
        }, () => $"\"{what}\" can't be pressed: {now!.Obstacle ?? "it never stands still"}");
        return now!.At;
    }

    /// <summary>A click, on a phone a tap.</summary>
    public Player Press(string what) => Hesitate().Tap(Reach(what));

    /// <summary>People take a moment between two things that they do. Without it, they would be a double click, or meet a locked button.</summary>
    Player Hesitate() => Do(() => GameProcess.Step(4, 0.1f));

    /// <param name="at">Pixels from the lower left.</param>
    public Player Tap(Vector2 at) => Do(() => Hands.Tap(at));

    /// <summary>One step of a press that is held or dragged.</summary>
    public Player Point(Phase phase, Vector2 at) => Do(() => Hands.Point(phase, at));

    public Player Drag(Vector2 from, Vector2 by, int frames = 10)
    {
        Point(Phase.Began, from);
        for (int i = 1; i <= frames; i++) Point(Phase.Moved, from + by * i / frames);
        return Point(Phase.Ended, from + by);
    }

    /// <summary>The middle of something that is on the screen.</summary>
    public Vector2 PlaceOf(string what) => WaitFor(what).Ask(() => Eyes.MiddleOf(Eyes.Find(what)[0]));

    /// <summary>Presses the field, and types in place of what stands in it.</summary>
    public Player Type(string field, string text)
    {
        Press(field).Wait(() => Ask(() => Hands.Field != null), () => $"\"{field}\" takes no keys");
        if (Ask(() => Hands.Field!.Text) != "") Hit(Key.LCtrl, Key.A).Hit(Key.Backspace);
        return Type(text);
    }

    /// <summary>Into whatever has the keys.</summary>
    public Player Type(string text)
    {
        if (text.Length >= 6 && Ask(() => Hands.Field != null && Hands.Field.Kind == InputKind.Password)) _run.Secret(text);
        return Do(() => Hands.Type(text));
    }

    /// <summary>Presses the keys together, and lets them go.</summary>
    public Player Hit(params Key[] together) => Do(() => Hands.Hit(together));

    public Player Hold(Key key, bool down = true) => Push(key, down).Step();

    Player Push(Key key, bool down) => Do(() => App.Push(RawInput.Press(key, down)));

    /// <summary>Presses buttons of his gamepad, one after the other.</summary>
    public Player Pad(params PadButton[] buttons)
    {
        foreach (PadButton button in buttons) Hesitate().Hold(button).Hold(button, down: false);
        return this;
    }

    public Player Hold(PadButton button, bool down = true) => Do(() => Hands.Pad.Press(button, down)).Step();

    /// <summary>They stay so.</summary>
    public Player Sticks(Vector2 left, Vector2 right = default) => Do(() => Hands.Pad.Move(left, right)).Step();

    /// <summary>The path of what the gamepad has selected, or "".</summary>
    public string Selected => Ask(() => EventSystem.Current != null && EventSystem.Current.Selected != null ? Eyes.PathOf(EventSystem.Current.Selected.Transform) : "");

    /// <summary>Frames of his game alone.</summary>
    public Player Step(int frames = 1, float seconds = GameTest.Frame) => Do(() => GameProcess.Step(frames, seconds));

    /// <summary>Real seconds in which the game runs by itself.</summary>
    public Pace Watch(double seconds) => Ask(() => Pace.Of(seconds));

    public Player Resize(int width, int height) => Do(() => Hands.Resize(width, height)).Until(() => Device.Width == width && Device.Height == height).Step(2);

    /// <summary>Stores the screen as build/pictures/NAME.png, when what has just opened has come to rest.</summary>
    public Player Picture(string name) => Hesitate().PictureNow(name);

    public Player PictureNow(string name)
    {
        string file = Path.Combine(Directory.CreateDirectory(Path.Combine(GameTest.BuildFolder, "pictures")).FullName, name + ".png");
        return Do(() => File.WriteAllBytes(file, GameProcess.Draw().EncodePng()));
    }
}
