/*
 * Builds strings by concatenation, interpolation, custom handlers, formatting interfaces,
 * literals, searching and caller attributes, and returns them for comparison. Joined works with
 * Log and Costly to show which holes of an interpolated string are evaluated, counted in
 * _evaluated. Where number formats matter the code passes the invariant culture, so the machine's
 * settings do not change the text.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Programs;

public static class Texts
{
    public static string Concatenation()
    {
        int a = 1; string b = "b"; string? c = null; char d = 'd';
        // The chain is string concatenation from a + b on, so d is appended as a letter, c adds
        // nothing and true becomes "True".
        return a + b + c + d + 2 + true + "x" + a + b + $"{a,4}|{a,-3}|{b}" + string.Concat(b, b, b, b, b) + string.Join("-", "a", "b", "c");
    }

    /// <summary>
    /// 2024 is a leap year, so two days after 28 February is 1 March. The second section of the
    /// format handles -5 and gives "minus 5".
    /// </summary>
    public static string Formats() => string.Create(CultureInfo.InvariantCulture, $"{1234.5678:N2} {0.5:P0} {255:X4} {new DateTime(2024, 2, 28).AddDays(2):yyyy-MM-dd} {TimeSpan.FromSeconds(3723):hh\\:mm} {-5:000;minus 0} {1e-7}");

    /// <summary>
    /// The compiler passes the literal length and the number of holes, then checks on: when it is
    /// false, no append call is made and no hole is evaluated.
    /// </summary>
    [InterpolatedStringHandler]
    ref struct Joined(int literal, int holes, bool wanted, out bool on)
    {
        readonly StringBuilder _text = new($"{literal}/{holes}:");
        public readonly bool On = on = wanted;
        public readonly void AppendLiteral(string s) => _text.Append('[').Append(s).Append(']');
        public readonly void AppendFormatted<T>(T value, string? format = null) => _text.Append(typeof(T).Name).Append(value).Append(format);
        public override readonly string ToString() => _text.ToString();
    }

    /// <summary>
    /// wanted stands before text because its value is handed to the handler's constructor.
    /// </summary>
    static string Log(bool wanted, [InterpolatedStringHandlerArgument(nameof(wanted))] Joined text) => text.On ? text.ToString() : "off";
    static int _evaluated;
    static int Costly() => ++_evaluated;
    /// <summary>
    /// The first call gives "2/2:[a]Int321[b]Stringsu", the second "off". Costly runs only in the
    /// first, so _evaluated ends at 1.
    /// </summary>
    public static string OwnHandler() { _evaluated = 0; return Log(true, $"a{Costly()}b{"s":u}") + Log(false, $"{Costly()}") + _evaluated; }

    struct Angle(double degrees) : IFormattable, ISpanFormattable
    {
        public readonly string ToString(string? format, IFormatProvider? provider) => format == "r" ? "rad" : $"{degrees.ToString(provider)}°";
        /// <summary>
        /// False means that the span was too short, so the interpolation can retry with more room.
        /// </summary>
        public readonly bool TryFormat(Span<char> to, out int written, ReadOnlySpan<char> format, IFormatProvider? provider) { string s = ToString(format.ToString(), provider); written = s.Length; return s.AsSpan().TryCopyTo(to); }
        public override readonly string ToString() => ToString(null, CultureInfo.InvariantCulture);
    }

    public static string OwnFormatting() => string.Create(CultureInfo.InvariantCulture, $"{new Angle(90)} {new Angle(1):r}") + string.Format("{0:r}|{1}", new Angle(2), new StringBuilder("sb"));

    /// <summary>
    /// The closing quotes set the indentation to strip, so {kept} keeps two spaces. With two dollar
    /// signs the outer brace is literal, giving "{2}". The range applies only to the escaped
    /// literal and leaves its second and third characters.
    /// </summary>
    public static string RawAndEscapes() => """
        a "quoted" \ line
          {kept}
        """ + $$"""{{{1 + 1}}}""" + "\t\u00e9\x41\e"[1..3] + @"c:\dir";

    public static string Searching()
    {
        string s = "The quick brown fox";
        return $"{s.IndexOf("quick", StringComparison.Ordinal)} {s[^3..]} {s.Replace('o', '0')} {s.Split(' ').Length} {string.Compare("a", "B", StringComparison.OrdinalIgnoreCase)} {s.StartsWith("the", true, CultureInfo.InvariantCulture)} {new string('-', 3)} {s.Contains("fox")} {System.Text.RegularExpressions.Regex.Replace(s, @"\b(\w)", m => m.Value.ToUpperInvariant())}";
    }

    public static string Builder()
    {
        var text = new StringBuilder();
        for (int i = 0; i < 3; i++) text.Append($"{i}:{i * i:00} ").AppendLine().Append(i).Append('c').Append(true);
        // Cuts the final "True", which is four characters long.
        text.Length -= 4;
        // Replacing the newline makes the result the same on each platform.
        return text.Replace(Environment.NewLine, "/").Insert(0, "s").ToString();
    }

    public static string Culture() { var german = CultureInfo.GetCultureInfo("de"); return 1.5.ToString(CultureInfo.InvariantCulture) + german.Name; }
    /// <summary>
    /// The compiler fills in omitted arguments at the call. The line is only compared with zero, so
    /// moving the code changes nothing; text is the source "3 + 4" in the second call and empty in
    /// the first.
    /// </summary>
    static string Caller([CallerMemberName] string name = "", [CallerLineNumber] int line = 0, [CallerArgumentExpression(nameof(line))] string text = "") => $"{name}{line > 0}{text}";
    public static string CallerInformation() => Caller() + Caller("x", 3 + 4);
}
