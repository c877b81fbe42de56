using System.Globalization;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A line for <see cref="Rendering.Trace"/>, which is put together only if somebody reads it.</summary>
[InterpolatedStringHandler]
ref struct TraceText
{
    DefaultInterpolatedStringHandler _text;

    public TraceText(int literals, int values, out bool wanted)
    {
        wanted = Rendering.Trace != null;
        if (wanted) _text = new DefaultInterpolatedStringHandler(literals, values, CultureInfo.InvariantCulture);
    }

    public void AppendLiteral(string text) => _text.AppendLiteral(text);

    public void AppendFormatted<T>(T value) => _text.AppendFormatted(value);

    internal string Finish() => _text.ToStringAndClear();
}
