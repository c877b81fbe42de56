using System.Text;
using System.Text.RegularExpressions;
using Engine;

namespace VTPublic.UI;

/// <summary>A text in which some words can be pressed: <![CDATA[<a=target>words</a>]]>.</summary>
public partial class LinkText : PubText, IPointerClick
{
    public Color linkColor = Color.blue;

    /// <summary>Tells the target of the link that was pressed.</summary>
    public Signal<string> Followed { get; } = new();

    // Where each link's words stand in the text that is shown
    readonly List<(int Start, int End, string Target)> _links = [];

    [GeneratedRegex("<a=([^>]*)>(.*?)</a>")]
    static partial Regex Link { get; }

    public override string Text
    {
        get => base.Text;
        set
        {
            _links.Clear();
            var shown = new StringBuilder();
            int taken = 0;
            foreach (Match link in Link.Matches(value))
            {
                shown.Append(value, taken, link.Index - taken).Append($"<color=#{Hex(linkColor.r)}{Hex(linkColor.g)}{Hex(linkColor.b)}>");
                _links.Add((shown.Length, shown.Length + link.Groups[2].Length, link.Groups[1].Value));
                shown.Append(link.Groups[2].Value).Append("</color>");
                taken = link.Index + link.Length;
            }
            base.Text = shown.Append(value, taken, value.Length - taken).ToString();
        }
    }

    static string Hex(float part) => $"{(int)MathF.Round(Math.Clamp(part, 0, 1) * 255):x2}";

    public void OnPointerClick(PointerEvent? e)
    {
        if (e == null || Canvas == null || !Transform.ScreenToLocal(e.Position, Canvas.Top.Camera, out Vector2 point)) return;

        var quads = new List<UiVertex>();
        Lay(Text, quads);

        // The nearest letter of any link, since a finger is wider than the strokes.
        (float Distance, string? Target) nearest = (Size, null);
        foreach ((int start, int end, string target) in _links)
        {
            for (int i = start; i < end; i++)
            {
                float distance = Vector2.Distance(point, (quads[4 * i].Position + quads[4 * i + 2].Position) / 2);
                if (distance < nearest.Distance) nearest = (distance, target);
            }
        }
        if (nearest.Target != null) Followed.Raise(nearest.Target);
    }
}
