/*
 * Gives scripts static events, delegate parameters and by-reference arguments through which their
 * methods and values cross into host code and back.
 */
namespace Host;

public delegate void TimerHandler();
public delegate int Rating(Item item, int bonus);
public delegate void Unconverted(int value);

/// <summary>Where script methods arrive as callbacks.</summary>
public static class Callbacks
{
    /// <summary>
    /// Static, so a handler left attached is still called by a later Fire.
    /// </summary>
    public static event TimerHandler? Tick;
    public static event Action<int>? Scored;
    public static int Listeners => Tick?.GetInvocationList().Length ?? 0;
    public static void Fire() => Tick?.Invoke();
    public static void Score(int points) => Scored?.Invoke(points);

    public static int Call(Func<int, int> f, int value) => f(value);
    public static int CallUnregistered(Func<long, int, long> f) => (int)f(2, 3);
    public static int Clamp(int value, int low, int high) => value < low ? low : value > high ? high : value;
    public static int Rate(Rating rating, Item item) => rating(item, 5);
    public static void Take(Unconverted callback) => callback(1);

    /// <summary>
    /// With add 5 and text "n", the caller's text becomes "n5", which is also returned, and half
    /// becomes 2.5.
    /// </summary>
    public static string Pass(in int add, ref string text, out double half)
    {
        text += add;
        half = add / 2.0;
        return text;
    }
}
