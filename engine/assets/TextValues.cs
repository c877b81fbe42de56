/*
 * Converts plain values to and from the short texts that fields hold. TryRead deals with nullables
 * and enums itself and finds the other types in Readers; Write chooses by the type of the value.
 * The two sides must match, so a new type needs a reader and, if its usual string form does not
 * fit, an arm in Write. Numbers use the invariant culture both ways, which makes files independent
 * of the machine's settings and leaves the comma free as separator.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>How the text form writes plain values: those that need nothing around them to be understood.</summary>
static class TextValues
{
    /// <summary>
    /// The value counts only if the answer is true; after a failure some readers leave null and
    /// others a value.
    /// </summary>
    delegate bool Reader(string text, out object? value);

    static readonly Dictionary<Type, Reader> Readers = new()
    {
        [typeof(string)] = (string text, out object? value) => { value = text; return true; },
        [typeof(bool)] = (string text, out object? value) => { value = text == "true"; return text is "true" or "false"; },
        [typeof(byte)] = ReadNumber<byte>,
        [typeof(sbyte)] = ReadNumber<sbyte>,
        [typeof(short)] = ReadNumber<short>,
        [typeof(ushort)] = ReadNumber<ushort>,
        [typeof(int)] = ReadNumber<int>,
        [typeof(uint)] = ReadNumber<uint>,
        [typeof(long)] = ReadNumber<long>,
        [typeof(ulong)] = ReadNumber<ulong>,
        [typeof(float)] = ReadNumber<float>,
        [typeof(double)] = ReadNumber<double>,
        [typeof(Vector2)] = (string text, out object? value) => ReadNumbers(text, 2, n => new Vector2(n[0], n[1]), out value),
        [typeof(Vector3)] = (string text, out object? value) => ReadNumbers(text, 3, n => new Vector3(n[0], n[1], n[2]), out value),
        [typeof(Vector4)] = (string text, out object? value) => ReadNumbers(text, 4, n => new Vector4(n[0], n[1], n[2], n[3]), out value),
        [typeof(Quaternion)] = (string text, out object? value) => ReadNumbers(text, 4, n => new Quaternion(n[0], n[1], n[2], n[3]), out value),
        [typeof(Rect)] = (string text, out object? value) => ReadNumbers(text, 4, n => new Rect(n[0], n[1], n[2], n[3]), out value),
        [typeof(Bounds)] = (string text, out object? value) => ReadNumbers(text, 6, ToBounds, out value),
        [typeof(Color)] = ReadColor,
        [typeof(CurveKey)] = ReadKey,
        [typeof(Curve)] = ReadCurve,
    };

    internal static bool IsPlain(Type type) => type.IsEnum || Readers.ContainsKey(Nullable.GetUnderlyingType(type) ?? type);

    internal static bool TryRead(Type type, string text, out object? value)
    {
        // For a nullable type the empty text is null and a success; anything else is read as the
        // inner type, so for int? "5" gives 5 and "x" fails.
        if (Nullable.GetUnderlyingType(type) is { } inner)
        {
            value = null;
            return text == "" || TryRead(inner, text, out value);
        }

        if (type.IsEnum) return ReadEnum(type, text, out value);

        // Throws for a type without a reader, so callers have to keep to types that IsPlain
        // accepts.
        return Readers[type](text, out value);
    }

    internal static bool TryRead<T>(string text, out T value) where T : struct
    {
        bool read = TryRead(typeof(T), text, out object? boxed);
        // What the reader left after a failure is dropped for the default of T; ReadColor, for
        // one, can set a colour and still answer false.
        value = read ? (T)boxed! : default;
        return read;
    }

    /// <summary>
    /// Combined enum flags come as "A, B"; without the blank they stay one word, which needs no
    /// quotes and can share a line with other list items.
    /// </summary>
    internal static string Write(object value) => value switch
    {
        bool flag => flag ? "true" : "false",
        Vector2 v => Join(v.x, v.y),
        Vector3 v => Join(v.x, v.y, v.z),
        Vector4 v => Join(v.x, v.y, v.z, v.w),
        Quaternion q => Join(q.x, q.y, q.z, q.w),
        Rect r => Join(r.x, r.y, r.width, r.height),
        Bounds b => Join(b.Center.x, b.Center.y, b.Center.z, b.Extents.x, b.Extents.y, b.Extents.z),
        Color color => WriteColor(color),
        CurveKey key => WriteKey(key),
        Curve curve => WriteCurve(curve),
        Enum => value.ToString()!.Replace(" ", ""),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    static bool ReadNumber<T>(string text, out object? value) where T : struct, INumberBase<T>
    {
        // Float style takes a sign, a point and an exponent for whole numbers too: for an int
        // "1e3" is 1000, while "2.5" fails. A number out of range, as 300 for a byte, fails as
        // well.
        bool read = T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out T number);
        value = number;
        return read;
    }

    static bool ReadNumbers<T>(ReadOnlySpan<char> text, int count, Func<float[], T> make, out object? value) where T : struct
    {
        value = null;
        float[] numbers = new float[count];
        int read = 0;
        foreach (Range part in text.Split(','))
        {
            // The count is checked before the array is touched. For two numbers, "1,2,3" fails at
            // its third part instead of writing past the end, and "1" fails after the loop.
            if (read == count || !float.TryParse(text[part], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[read])) return false;
            read++;
        }

        if (read < count) return false;

        value = make(numbers);
        return true;
    }

    static Bounds ToBounds(float[] n) => new() { Center = new Vector3(n[0], n[1], n[2]), Extents = new Vector3(n[3], n[4], n[5]) };

    /// <summary>
    /// Names must match in case, and several joined by commas are combined, which is the form Write
    /// gives to flags.
    /// </summary>
    static bool ReadEnum(Type type, string text, out object? value)
    {
        value = null;
        bool isNumber = text == "" || !(char.IsLetter(text[0]) || text[0] == '_');    // a number would be taken, whatever it is
        return !isNumber && Enum.TryParse(type, text, ignoreCase: false, out value);
    }

    /// <summary>"#rrggbb", "#rrggbbaa", or numbers where a colour is brighter than white.</summary>
    static bool ReadColor(string text, out object? value)
    {
        if (!text.StartsWith('#'))
        {
            return ReadNumbers(text, 4, n => new Color(n[0], n[1], n[2], n[3]), out value) || ReadNumbers(text, 3, n => new Color(n[0], n[1], n[2]), out value);
        }

        value = null;
        bool read = uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint digits);
        // Six digits get full alpha: "#ff8000" becomes ff8000ff and so 255, 128, 0, 255 before the
        // division. Nine characters already include the alpha.
        if (text.Length == 7) digits = digits << 8 | 255;
        else if (text.Length != 9) return false;

        value = new Color((digits >> 24) / 255f, (digits >> 16 & 255) / 255f, (digits >> 8 & 255) / 255f, (digits & 255) / 255f);
        return read;
    }

    static string WriteColor(Color color)
    {
        uint digits = 0;
        foreach (float part in (ReadOnlySpan<float>)[color.r, color.g, color.b, color.a])
        {
            float step = MathF.Round(part * 255);
            // Hex is used only if it loses nothing. 0.5 * 255 is 127.5 and rounds to 128, but 128
            // / 255 is not 0.5, so such a colour is written as numbers, as is one with a part
            // below 0, above 1 or NaN.
            if (step is not (>= 0 and <= 255) || step / 255f != part) return Join(color.r, color.g, color.b, color.a);
            digits = digits << 8 | (uint)step;
        }

        // At full alpha the last two digits are dropped, and ReadColor adds them again.
        return color.a == 1 ? $"#{digits >> 8:x6}" : $"#{digits:x8}";
    }

    /// <summary>"time:value:in:out"; a key without slopes is flat.</summary>
    static bool ReadKey(string text, out object? value)
    {
        string numbers = text.Replace(':', ',');
        // "1:2" fails as four numbers and is then read as 1,2,0,0. "1:2:3" fails both ways, with
        // three numbers and with five.
        return ReadNumbers(numbers, 4, ToKey, out value) || ReadNumbers(numbers + ",0,0", 4, ToKey, out value);
    }

    /// <summary>Keys with blanks between.</summary>
    static bool ReadCurve(string text, out object? value)
    {
        value = null;
        List<CurveKey> keys = [];
        // An empty text gives a curve without keys, while one bad key makes the whole curve fail.
        foreach (string key in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!ReadKey(key, out object? read)) return false;
            keys.Add((CurveKey)read!);
        }

        value = new Curve([.. keys]);
        return true;
    }

    static CurveKey ToKey(float[] n) => new() { Time = n[0], Value = n[1], InSlope = n[2], OutSlope = n[3] };

    static string WriteCurve(Curve curve) => string.Join(' ', Enumerable.Range(0, curve.Count).Select(i => WriteKey(curve[i])));

    /// <summary>
    /// Invariant numbers contain no comma themselves, so only the separators turn into colons.
    /// </summary>
    static string WriteKey(CurveKey key) => Join(key.Time, key.Value, key.InSlope, key.OutSlope).Replace(',', ':');

    static string Join(params ReadOnlySpan<float> numbers)
    {
        var text = new System.Text.StringBuilder();
        foreach (float number in numbers)
        {
            if (text.Length > 0) text.Append(',');
            // Without a format, a float is written as the shortest text that reads back as the
            // same number, so 0.1 stays "0.1" and nothing is lost between Write and TryRead.
            text.Append(number.ToString(CultureInfo.InvariantCulture));
        }

        return text.ToString();
    }
}
