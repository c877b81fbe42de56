/*
 * Makes one random move in a running game each time Act is called with a seed. Act draws a number
 * below 100, which picks the kind of deed, and the same generator then picks its target; Did
 * carries the deed out and gives back a line that tells of it. Pressable offers just the controls
 * that a tap would reach at that moment. The gestures that need several steps leave nothing held:
 * the finger is lifted, the button and the stick are let go, and the focus is given back.
 */
namespace GameTests;

/// <summary>Does whatever a person could, without a plan; for use inside a player's game.</summary>
static class Monkey
{
    static readonly Key[] Keys = [Key.Escape, Key.Return, Key.Tab, Key.Space, Key.Backspace, Key.Left, Key.Right, Key.Up, Key.Down, Key.J, Key.K, Key.L];
    static readonly string[] Words = ["晨风", "abc def", "13800138000", "ann@mail.test", "123456", "Feather 42!", "#12#13", "<color=red>", "😀", new('长', 200)];
    static readonly (int Width, int Height)[] Sizes = [(1334, 750), (1600, 720), (1024, 768), (667, 375)];

    /// <summary>One deed, which it tells.</summary>
    internal static string Act(int seed)
    {
        var random = new Random(seed);
        T Any<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
        Vector2 Anywhere() => new(random.Next(Device.Width), random.Next(Device.Height));

        // An arm whose guard fails hands its share to the next. A draw of 10 types if a text field
        // is active, else it presses a control, and if none can be pressed it taps anywhere, since
        // 10 is also below 66.
        return random.Next(100) switch
        {
            < 30 when Hands.Field != null => Did("types", Any(Words), Hands.Type),
            < 60 when Pressable() is [_, ..] controls => Did("presses", Any(controls), control => Hands.Tap(Eyes.MiddleOf(control)), Eyes.PathOf),
            < 66 => Did("taps", Anywhere(), Hands.Tap),
            < 72 => Did("drags", (Anywhere(), Anywhere()), Drag),
            < 74 => Did("turns the wheel", random.Next(-5, 6), notches => App.Push(RawInput.Wheel(new Vector2(0, notches)))),
            < 84 => Did("hits", Any(Keys), key => Hands.Hit(key)),
            < 94 => Did("pushes", Any(Enum.GetValues<PadButton>()), Push),
            < 97 => Did("flicks the stick", new Vector2(random.Next(-1, 2), random.Next(-1, 2)), Flick),
            < 98 => Did("is away for frames", random.Next(1, 20), Leave),
            _ => Did("resizes", Any(Sizes), size => Window.Resize(size.Width, size.Height)),
        };
    }

    static string Did<T>(string verb, T what, Action<T> deed, Func<T, string>? name = null)
    {
        // Told before the deed, since a tap may remove the very control whose path is wanted.
        string told = $"{verb} {(name == null ? what : name(what))}";
        deed(what);
        return told;
    }

    /// <summary>The controls that a press would reach now.</summary>
    internal static List<Transform> Pressable() => Scene.FindComponents<Control>().ConvertAll(control => control.Transform).FindAll(Hands.Reaches);

    static void Drag((Vector2 From, Vector2 To) way)
    {
        Hands.Point(Phase.Began, way.From);
        for (int i = 1; i <= 4; i++) Hands.Point(Phase.Moved, Vector2.Lerp(way.From, way.To, i / 4f));
        Hands.Point(Phase.Ended, way.To);
    }

    static void Push(PadButton button)
    {
        // The frame between press and release lets the game see the button down.
        foreach (bool down in (bool[])[true, false])
        {
            Hands.Pad.Press(button, down);
            GameProcess.Step();
        }
    }

    static void Flick(Vector2 to)
    {
        foreach (Vector2 stick in (Vector2[])[to, Vector2.zero])
        {
            Hands.Pad.Move(stick, Vector2.zero);
            GameProcess.Step(5);
        }
    }

    static void Leave(int frames)
    {
        // With frames = 7, seven frames run in the background and seven more after the return.
        foreach (bool away in (bool[])[true, false])
        {
            App.SetFocus(!away);
            App.SetPause(away);
            GameProcess.Step(frames);
        }
    }
}
