using System.Globalization;

namespace VTPublic;

/// <summary>One raw value of an ini file. Blanks and quotes stay in it until it is read.</summary>
public struct IniValue
{
    static IniValue _default = new();
    public static IniValue Default => _default;

    public string? Value;

    public IniValue(string? value) => Value = value;

    public IniValue(object? value) => Value = value switch
    {
        // the fewest digits that hold the number, not those that tell 0.1 + 0.2 from 0.3
        float f => f.ToString("G7", CultureInfo.InvariantCulture),
        double d => d.ToString("G15", CultureInfo.InvariantCulture),
        IFormattable formattable => formattable.ToString(null, CultureInfo.InvariantCulture),
        _ => value?.ToString(),
    };

    public static implicit operator IniValue(string? value) => new(value);
    public static implicit operator IniValue(byte value) => new((object)value);
    public static implicit operator IniValue(sbyte value) => new((object)value);
    public static implicit operator IniValue(short value) => new((object)value);
    public static implicit operator IniValue(ushort value) => new((object)value);
    public static implicit operator IniValue(int value) => new((object)value);
    public static implicit operator IniValue(uint value) => new((object)value);
    public static implicit operator IniValue(float value) => new((object)value);
    public static implicit operator IniValue(double value) => new((object)value);
    public static implicit operator IniValue(bool value) => new((object)value);

    public bool ToBool(bool valueIfInvalid) => TryConvertBool(out bool result) ? result : valueIfInvalid;

    public bool TryConvertBool(out bool result)
    {
        string text = (Value ?? "").Trim();
        result = text.Equals("true", StringComparison.OrdinalIgnoreCase);
        return result || text.Equals("false", StringComparison.OrdinalIgnoreCase);
    }

    public int ToInt(int valueIfInvalid) => TryConvertInt(out int result) ? result : valueIfInvalid;

    public bool TryConvertInt(out int result) =>
        int.TryParse(Value?.Trim(), NumberStyles.Integer, CultureInfo.InvariantCulture, out result);

    public double ToDouble(double valueIfInvalid) => TryConvertDouble(out double result) ? result : valueIfInvalid;

    /// <summary>A text that is no number gives NaN, a missing one 0.</summary>
    public bool TryConvertDouble(out double result)
    {
        result = 0;
        if (Value == null) return false;
        if (double.TryParse(Value.Trim(), NumberStyles.Float, CultureInfo.InvariantCulture, out result)) return true;

        result = double.NaN;
        return false;
    }

    public string GetString() => GetString(true, false);

    public string GetString(bool preserveWhitespace) => GetString(true, preserveWhitespace);

    public string GetString(bool allowOuterQuotes, bool preserveWhitespace)
    {
        if (Value == null) return "";

        string text = Value;
        string trimmed = text.Trim();
        if (allowOuterQuotes && trimmed.Length >= 2 && trimmed[0] == '"' && trimmed[^1] == '"') text = trimmed[1..^1];
        return preserveWhitespace ? text : text.Trim();
    }

    public override string? ToString() => Value;
}
