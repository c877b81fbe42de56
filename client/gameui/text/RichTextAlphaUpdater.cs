using System.Text.RegularExpressions;
using Engine;

namespace Q7B3.UI;

/// <summary>Lets the parts of a text whose colour tags name an alpha fade with the rest.</summary>
public partial class RichTextAlphaUpdater : Component
{
    const int ColorMax = 255;

    /// <summary>Without one, that of its object.</summary>
    public Label? Txt;

    [GeneratedRegex("(?<=<color=#[a-f0-9]{6})[a-f0-9]{2}(?=>)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    static partial Regex RichColorReg { get; }

    protected override void OnEnabled()
    {
        if (Txt == null) Txt = Owner.GetComponent<Label>();
        if (Txt != null) Txt.Dirty += WriteAlpha;
    }

    protected override void OnDisabled()
    {
        if (Txt != null) Txt.Dirty -= WriteAlpha;
    }

    void WriteAlpha() => Txt!.Redraw(RichColorReg.Replace(Txt.Text, $"{(int)(Math.Clamp(Txt.Color.a, 0, 1) * ColorMax):x2}"));
}
