/*
 * Holds a colour with its alpha and does arithmetic on it channel by channel, alpha included.
 * Results are not clamped, so sums and products may leave the range from 0 to 1. Conversions to
 * and from Vector4 keep the order r, g, b, a, and equality goes through them. Colours can also be
 * made from hue, saturation and value.
 */
namespace Engine;

/// <summary>In sRGB, from 0 to 1.</summary>
public struct Color
{
    public float r, g, b, a;

    public Color(float r, float g, float b, float a)
    {
        this.r = r;
        this.g = g;
        this.b = b;
        this.a = a;
    }

    public Color(float r, float g, float b) : this(r, g, b, 1) { }

    public static Color red => new(1, 0, 0);
    public static Color green => new(0, 1, 0);
    public static Color blue => new(0, 0, 1);
    public static Color white => new(1, 1, 1);
    public static Color black => new(0, 0, 0);
    public static Color yellow => new(1, 0.92f, 0.016f);
    public static Color cyan => new(0, 1, 1);
    public static Color magenta => new(1, 0, 1);
    public static Color gray => new(0.5f, 0.5f, 0.5f);
    public static Color grey => gray;
    /// <summary>
    /// Alpha is 0 here too, while black has an alpha of 1.
    /// </summary>
    public static Color clear => default;

    public static implicit operator Color(Vector4 v) => new(v.x, v.y, v.z, v.w);
    public static implicit operator Vector4(Color c) => new(c.r, c.g, c.b, c.a);

    public static Color operator +(Color a, Color b) => new(a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a);
    public static Color operator -(Color a, Color b) => new(a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a);
    public static Color operator *(Color a, Color b) => new(a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a);
    /// <summary>
    /// Alpha is scaled as well: white times 0.5 is half transparent, not just grey.
    /// </summary>
    public static Color operator *(Color c, float by) => new(c.r * by, c.g * by, c.b * by, c.a * by);
    public static Color operator *(float by, Color c) => c * by;
    public static Color operator /(Color c, float by) => new(c.r / by, c.g / by, c.b / by, c.a / by);
    public static bool operator ==(Color a, Color b) => (Vector4)a == (Vector4)b;
    public static bool operator !=(Color a, Color b) => !(a == b);

    public static Color Lerp(Color from, Color to, float part) => LerpUnclamped(from, to, Math.Clamp(part, 0, 1));
    public static Color LerpUnclamped(Color from, Color to, float part) => from + (to - from) * part;

    public static Color HSVToRGB(float hue, float saturation, float value) => HSVToRGB(hue, saturation, value, true);

    /// <summary>All from 0 to 1; with <paramref name="hdr"/> the value may be larger and stays so.</summary>
    public static Color HSVToRGB(float hue, float saturation, float value, bool hdr)
    {
        // The offsets shift one and the same curve around the hue circle. At hue 0 they give red
        // the full value and the other two value * (1 - saturation). The constructor sets alpha to
        // 1.
        var color = new Color(Channel(5), Channel(3), Channel(1));
        return hdr ? color : new(Math.Clamp(color.r, 0, 1), Math.Clamp(color.g, 0, 1), Math.Clamp(color.b, 0, 1));

        float Channel(int offset)
        {
            // Places the hue on a circle of six parts, counted from this channel's own start; the
            // remainder wraps it round.
            float sixth = (offset + hue * 6) % 6;
            // The clamped term is how far the channel sinks: 0 leaves the full value, 1 takes away
            // the whole saturation share. For green at hue 0, sixth is 3 and min(3, 1) is 1, so it
            // is at its lowest; at hue 1/3, sixth is 5 and the term clamps to 0, so it is full.
            return value - value * saturation * Math.Clamp(MathF.Min(sixth, 4 - sixth), 0, 1);
        }
    }

    public override string ToString() => FormattableString.Invariant($"({r:0.###}, {g:0.###}, {b:0.###}, {a:0.###})");
}
