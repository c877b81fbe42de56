/*
 * Moves the Alpha of graphics evenly towards a target, one step with each Advance, until their
 * time is up.
 */
namespace Engine;

/// <summary>Graphics on their way to another opacity.</summary>
static class Fades
{
    struct Fade
    {
        internal Graphic Graphic;
        internal float From, To, Seconds, Passed;
        internal bool RealTime;
    }

    static readonly List<Fade> _running = [];

    internal static void Start(Graphic graphic, float to, float seconds, bool realTime)
    {
        // A new fade replaces the running one and sets out from the alpha reached so far, so
        // nothing jumps.
        _running.RemoveAll(fade => ReferenceEquals(fade.Graphic, graphic));
        if (seconds <= 0) graphic.Alpha = to;
        else _running.Add(new Fade { Graphic = graphic, From = graphic.Alpha, To = to, Seconds = seconds, RealTime = realTime });
    }

    internal static void Advance()
    {
        // Backwards, so that removing an entry does not skip the next.
        for (int i = _running.Count - 1; i >= 0; i--)
        {
            Fade fade = _running[i];
            fade.Passed += fade.RealTime ? Clock.RealDelta : Clock.Delta;
            // From 1 to 0 in 0.5 seconds, with 0.2 passed, part is 0.4 and the alpha 0.6.
            float part = Math.Min(1, fade.Passed / fade.Seconds);
            fade.Graphic.Alpha = fade.From + (fade.To - fade.From) * part;
            _running[i] = fade;
            if (part == 1 || fade.Graphic == null) _running.RemoveAt(i);
        }
    }

    internal static void Stop() => _running.Clear();
}
