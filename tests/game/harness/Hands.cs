using ClientTests;

namespace GameTests;

/// <summary>Where a press has to go, or why there is no such place.</summary>
sealed record Aim(Vector2 At, string? Obstacle = null);

/// <summary>What the player does, as raw input; for use inside his game.</summary>
static class Hands
{
    internal static Aim AimAt(string what)
    {
        // A title may have the same text as a button.
        Transform[] found = [.. Eyes.Find(what).OrderBy(place => place.Owner.FindAbove<Control>() == null)];
        Aim[] aims = Array.ConvertAll(found, AimAt);
        if (Array.Find(aims, aim => aim.Obstacle == null) is { } free) return free;

        if (found.Length > 0) ScrollTowards(found[0]);
        return aims.FirstOrDefault() ?? new Aim(default, "it is not there");
    }

    internal static bool Reaches(Transform place) => AimAt(place).Obstacle == null;

    static Aim AimAt(Transform place)
    {
        Vector2 at = Eyes.MiddleOf(place);
        SceneObject? hit = HitTest.First(at, out _), taker = TakerOf(hit);
        if (Eyes.Clipper(place) is { } clipper) return new Aim(at, $"it lies outside of {Eyes.PathOf(clipper)}");
        if (taker == null || (taker != TakerOf(place.Owner) && !taker.Transform.IsBelow(place)))
            return new Aim(at, hit == null ? "it takes no presses" : $"a press there goes to {Eyes.PathOf(hit.Transform)}");

        Control? control = taker.GetComponent<Control>();
        return new Aim(at, control != null && !control.Usable ? "it is not usable" : null);
    }

    /// <summary>The nearest object upward that handles presses.</summary>
    static SceneObject? TakerOf(SceneObject? hit) => hit == null ? null : Eyes.Above(hit.Transform).Select(place => place.Owner)
        .FirstOrDefault(owner => SwitchedOn<IPointerDown>.Any(owner) || SwitchedOn<IPointerClick>.Any(owner));

    static void ScrollTowards(Transform place)
    {
        Transform? window = Eyes.Clipper(place);
        if (window == null || !Eyes.IsMask(window)) return;

        App.Push(RawInput.Mouse(Eyes.MiddleOf(window)));
        App.Push(RawInput.Wheel(new Vector2(0, Math.Sign(Eyes.MiddleOf(place).y - Eyes.MiddleOf(window).y))));
    }

    static bool HasFingers => App.Options.Platform is PlatformKind.Android or PlatformKind.IPhone;

    static ScreenHands? _real;

    /// <summary>In a real window, clicks and text come from the screen's server.</summary>
    static ScreenHands? Real => App.Options.Video == Video.Window ? _real ??= new ScreenHands() : null;

    internal static void Resize(int width, int height)
    {
        if (Real != null) Real.Resize(width, height);
        else Window.Resize(width, height);
    }

    internal static void Tap(Vector2 at)
    {
        if (Real != null) Real.Click(at);
        else
        {
            Point(Phase.Began, at);
            Point(Phase.Ended, at);
        }
        GameProcess.Step(2);
    }

    /// <summary>A finger on a phone, else the mouse.</summary>
    internal static void Point(Phase phase, Vector2 at)
    {
        App.Push(HasFingers ? RawInput.Finger(0, phase, at) : RawInput.Mouse(at));
        if (!HasFingers && phase != Phase.Moved) App.Push(RawInput.Button(PointerButton.Left, phase == Phase.Began));
        GameProcess.Step();
    }

    internal static void Hit(params Key[] together)
    {
        foreach (Key key in together) App.Push(RawInput.Press(key, true));
        GameProcess.Step();
        foreach (Key key in together) App.Push(RawInput.Press(key, false));
        GameProcess.Step();
    }

    /// <summary>The field that takes the keys.</summary>
    internal static InputField? Field => Scene.FindComponents<InputField>().Find(each => each.Focused);

    internal static void Type(string text)
    {
        if (Real == null) App.Push(RawInput.Typed(text));
        else foreach (char character in text) Real.Type(character);
        GameProcess.Step(2);
    }

    static VirtualPad? _pad;

    /// <summary>It is plugged in when it is first asked for.</summary>
    internal static VirtualPad Pad
    {
        get
        {
            if (_pad != null) return _pad;

            _pad = new VirtualPad(PadFamily.Xbox);
            GameProcess.Step(2);
            return _pad;
        }
    }
}
