/*
 * Exercises pattern matching in switch expressions, switch statements and "is" tests. Several
 * methods feed a fixed list of inputs to a private matcher (Describe, Named, Sparse or Dense) and
 * join the answers, so one string covers many arms. The others match directly, including a value
 * that no arm accepts.
 */
namespace Programs;

public static class Patterns
{
    class Hero { public int Level; public string Name = "h"; public Hero? Friend; }
    enum Mode { Easy, Normal, Hard }

    /// <summary>
    /// Arms are tried from the top, so the order matters: 5 fails the first and becomes "number",
    /// and a three-letter string returns itself. [1, .., var last] needs two items at least and
    /// wins over the pair arm, so { 1, 2 } would give "ends 2".
    /// </summary>
    static string Describe(object? value) => value switch
    {
        int n and > 0 and not 5 => $"int {n}",
        int or long => "number",
        string { Length: 3 } s => s,
        "" => "empty",
        Hero { Level: > 2, Friend.Name: "ann" } hero => $"friend of ann {hero.Level}",
        Hero { Friend: { } friend } => friend.Name,
        null => "null",
        int[] and [1, .., var last] => $"ends {last}",
        int[] and [] => "no items",
        int[] and [_, _] pair => $"pair {pair[1]}",
        List<string> and [var first, .. var rest] => $"{first}+{rest.Count}",
        (int a, string b) => $"{a}{b}",
        Mode.Hard => "hard",
        Enum e => e.ToString(),
        double.NaN => "nan",
        char c when char.IsDigit(c) => "digit",
        _ => "?",
    };

    /// <summary>
    /// "four", a Hero without a friend, { 4, 6, 8 } and 'x' match no specific arm and give "?".
    /// </summary>
    public static string Switches() => string.Join(';', new object?[]
    {
        1, 5, 7L, "two", "", "four", new Hero { Level = 3, Friend = new() { Name = "ann" } }, new Hero { Friend = new() { Name = "bob" } }, new Hero(), null,
        new[] { 1, 2, 3 }, Array.Empty<int>(), new[] { 4, 6 }, new[] { 4, 6, 8 }, (1, "x"), Mode.Hard, Mode.Easy, double.NaN, '7', 'x',
    }.Select(Describe));

    public static string Slices()
    {
        ReadOnlySpan<char> text = "key=value";
        // The slice takes what lies between the first and last character: "ey=valu".
        string span = text is ['k', .. var middle, 'e'] ? middle.ToString() : "";
        return span + ("abc" is [var a, _, var c] ? $"{c}{a}" : "") + (new[] { 1, 2, 3, 4 } is [_, .. var inner, _] ? inner.Length : 0);
    }

    static string Named(string s) => s switch { "alpha" => "1", "beta" => "2", "gamma" => "3", "delta" => "4", "epsilon" => "5", "zeta" => "6", "eta" => "7", "theta" => "8", _ => "?" };
    public static string TextSwitch() => string.Concat("alpha beta gamma delta epsilon zeta eta theta iota".Split(' ').Select(Named));

    /// <summary>
    /// Case 3 jumps to case 100 and gives 30. int.MinValue has its own case, so the negative branch
    /// of default does not see it.
    /// </summary>
    static int Sparse(int n) { switch (n) { case 1: case 2: return 10; case 3: goto case 100; case 100: return 30; case int.MinValue: return 40; case > 1000: return 50; default: return n < 0 ? -1 : 0; } }
    public static string NumberSwitch() => string.Join(',', new[] { 1, 2, 3, 4, 100, 2000, -5, int.MinValue }.Select(Sparse));

    /// <summary>
    /// (_, true) can only be reached by Hard, since the arms above take Easy and Normal. The
    /// sequence is "e e n nn h x".
    /// </summary>
    static string Dense(Mode mode, bool night) => (mode, night) switch { (Mode.Easy, _) => "e", (Mode.Normal, true) => "nn", (Mode.Normal, false) => "n", (_, true) => "x", _ => "h" };
    public static string TupleSwitch() => string.Join(' ', from m in Enum.GetValues<Mode>() from n in new[] { false, true } select Dense(m, n));

    public static string MissingArm()
    {
        var mode = (Mode)9;
        // The value 9 fits no arm, so the switch throws and the exception's type name is returned.
        try { return mode switch { Mode.Easy => "e", Mode.Normal => "n", Mode.Hard => "h" }; }
        catch (Exception e) { return e.GetType().Name; }
    }

    public static string Declarations()
    {
        object o = new Hero { Level = 4 };
        if (o is not Hero { Level: var level } hero) return "no";
        int? maybe = 3, none = null;
        // "and" binds tighter than "or", so the last pattern means 1 to 4, or 9, and accepts level
        // 4.
        return $"{level} {hero.Name} {maybe is int m && m == 3} {none is { }} {o is Hero { Level: >= 1 and <= 4 or 9 }}";
    }
}
