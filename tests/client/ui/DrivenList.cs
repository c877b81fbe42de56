/*
 * Drives a scrolling list with gestures drawn at random, so that a failing run can be repeated
 * from its seed and followed in its notes. A derived test sets Luck before it calls anything that
 * draws from it, sets IsVertical to the way the list runs, and supplies Next, which the wheel and
 * each step of a finger call for their frame. Gestures note themselves in Done before they act;
 * the wheel and the drag answer how far they went.
 */
using Engine;

namespace ClientTests;

/// <summary>Random hands on a list in the middle of the screen. LIST_SEEDS=FROM-TO gives them other luck than every day.</summary>
public abstract class DrivenList : GamepadTest
{
    protected static readonly string[] Names = [.. Enumerable.Range(0, 100_000).Select(index => $"{index}")];

    protected readonly List<string> Done = [];
    protected Random Luck = null!;
    protected bool IsVertical;

    public static TheoryData<int> Seeds()
    {
        // Both ends are needed and both count: "5-7" gives the seeds 5, 6 and 7.
        string[] range = (Environment.GetEnvironmentVariable("LIST_SEEDS") ?? "1-30").Split('-');
        int first = int.Parse(range[0]);
        return [.. Enumerable.Range(first, int.Parse(range[1]) - first + 1)];
    }

    protected void Note(string done) => Done.Add(done);

    /// <summary>
    /// Of six equal draws one gives an empty list, one 1 to 4, one the full 100000, one 50 to 299,
    /// and two give 1 to 39.
    /// </summary>
    protected int AnyCount() => Luck.Next(6) switch { 0 => 0, 1 => Luck.Next(1, 5), 2 => Names.Length, 3 => Luck.Next(50, 300), _ => Luck.Next(1, 40) };

    protected int CountNear(int count) => Luck.Next(2) == 0 ? AnyCount() : Math.Clamp(count + Luck.Next(-3, 4), 0, Names.Length);

    /// <summary>A frame, and a look at what it shows.</summary>
    protected abstract void Next();

    /// <summary>Answers the notches.</summary>
    protected float Wheel()
    {
        float notches = Luck.Next(-12, 13);
        Note($"wheel {notches}");
        App.Push(RawInput.Mouse(Centre));
        App.Push(RawInput.Wheel(new Vector2(0, notches)));
        Next();
        return notches;
    }

    /// <summary>One finger leads; another that comes and goes changes nothing. Answers how far the list is moved on, nothing for a fling.</summary>
    protected float? Drag()
    {
        bool flings = Luck.Next(3) == 0, second = Luck.Next(3) == 0;
        int way = Luck.Next(-400, 400), steps = Luck.Next(1, 12);
        Note($"{(flings ? "fling" : "drag")} {way} in {steps}{(second ? " with a second finger" : "")}");
        Finger(1, Phase.Began, 0);
        // These first 10 start the drag and are left out of the answer, so the way is counted from
        // here.
        Finger(1, Phase.Moved, 10);
        for (int i = 1; i <= steps; i++)
        {
            if (second && i == 1 + steps / 3) Finger(2, Phase.Began, 15);
            Finger(1, Phase.Moved, 10 + way * (float)i / steps);
            if (second && i > 1 + steps / 3) Finger(2, Phase.Moved, 15 - 20 * i);
        }
        if (second) Finger(2, Phase.Ended, 0);
        // Sixty steps at rest let the speed die before the finger lifts; a fling skips them and
        // keeps it.
        for (int i = 0; i < 60 && !flings; i++) Finger(1, Phase.Moved, 10 + way);
        Finger(1, Phase.Ended, 10 + way);
        // A finger going right draws a horizontal list back, hence the minus.
        return flings ? null : IsVertical ? way : -way;
    }

    void Finger(int finger, Phase phase, float at)
    {
        App.Push(RawInput.Finger(finger, phase, Centre + (IsVertical ? new Vector2(0, at) : new Vector2(at, 0))));
        Next();
    }

    protected void HideAndShow(SceneObject list)
    {
        Note("hidden and shown");
        list.Active = false;
        if (Luck.Next(2) == 0) Step();
        list.Active = true;
    }

    protected void CheckLog() =>
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal) || line.StartsWith("Error", StringComparison.Ordinal));
}
