using Engine;
using Q7B3.UI;
using VTPublic;
using VTPublic.Emote;

namespace Q7B3;

/// <summary>An emote within a text, twice as high as its characters.</summary>
public class EmoteItem : RichTextItem
{
    const int Gap = 2;

    /// <summary>With all three digits, so that a digit typed next is not taken for one of them.</summary>
    public static string TagOf(int id) => $"#{id:000}";

    static PseudoRandom? _luck;
    static bool _plays = true;

    /// <summary>Shows words of a line. Its games of chance end the same for all, and are played only once.</summary>
    internal static void Show(RichText place, string words, ChatLine line)
    {
        (_luck, _plays) = (new PseudoRandom(line.Luck), !line.WasRead);
        place.Text = RichText.WithoutMarkUp(words);
        (_luck, _plays) = (null, true);
    }

    /// <param name="info">Font size, number, text and length of the tag.</param>
    /// <returns>Null for a tag that names no emote.</returns>
    public static EmoteItem? For(RichTextTagType type, object[] info)
    {
        int size = (int)info[0], id = (int)info[1];
        if (type != RichTextTagType.Emote || !ParseEmote.Instance.ParseEmoteByTxt("#" + info[2]).Contains(id)) return null;

        var item = new EmoteItem { m_TagType = type, m_TagID = id, m_FontSize = size, m_TagTextLenght = (int)info[3] };
        item.m_PopulateText = $"<room={2 * size + Gap}>";
        item.m_OffSetY = size / 2;
        item.InitView();
        return item;
    }

    // The host calls only what a script class declares itself
    public override bool IsQuad() => true;

    public override void Destroy() => base.Destroy();

    public override void InitView()
    {
        base.InitView();
        m_RectTransform!.SizeDelta = new Vector2(2 * m_FontSize, 2 * m_FontSize);

        // Scaled and not sized, since a game of chance takes the size of its picture again when it ends
        Transform image = Emote.Instance.GetChatBoxEmoteSprite(m_TagID, _plays, _luck).Transform;
        image.SetParent(m_RectTransform, false);
        image.LocalScale = Vector3.one * (2 * m_FontSize / image.SizeDelta.y);
    }
}
