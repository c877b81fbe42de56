using System.Text.RegularExpressions;
using Engine;
using Q7B3.UI;
using VTPublic.Report;

namespace Q7B3;

/// <summary>A kind of line in the chat. Its text comes from another player, so it may be anything.</summary>
/// <param name="id">On the wire.</param>
public abstract class ChatKind(int id)
{
    public int Id => id;

    /// <summary>As much of a text that has come as an honest player could have sent.</summary>
    public virtual string Read(string text) => text;

    /// <summary>Puts what the line says into its empty bubble, and answers the size that the bubble needs.</summary>
    public abstract Vector2 Fill(Transform bubble, ChatLine line);

    /// <summary>For the hall's bar; it may name emotes.</summary>
    public abstract string Summary(ChatLine line);

    /// <summary>Its type and its content, for a report of its sender.</summary>
    public virtual ReportModule.Evidence AsEvidence(ChatLine line) => new() { iType = 1, sText = Summary(line) };
}

/// <summary>Words and emotes.</summary>
public class TypedLine() : ChatKind(0)
{
    public static readonly TypedLine Kind = new();

    const int Longest = 120;                // twice the characters that the field takes
    internal const int MostEmotes = 30;     // as many as these can name

    static readonly Vector2 Margins = new(40, 12);

    static readonly Regex EmoteOrCharacter = new(@"#[0-9]{1,3}|[\ud800-\udbff][\udc00-\udfff]|.", RegexOptions.Singleline);

    /// <summary>On one line, and cut behind a whole emote or character.</summary>
    public override string Read(string text)
    {
        int length = 0, emotes = 0, end = 0;
        foreach (Match part in EmoteOrCharacter.Matches(text))
        {
            bool isEmote = part.Length > 1 && text[part.Index] == '#';
            length += isEmote ? part.Length : 1;
            if (isEmote) emotes++;
            if (length > Longest || emotes > MostEmotes) break;

            end = part.Index + part.Length;
        }
        return Regex.Replace(text.Substring(0, end), @"\p{Cc}", " ").Trim();
    }

    public override Vector2 Fill(Transform bubble, ChatLine line)
    {
        SceneObject words = GameView.Copy("UI/Prefabs/Chat/ChatWords", bubble);
        RichText text = words.GetComponent<RichText>()!;
        EmoteItem.Show(text, line.Text, line);
        line.WasRead = true;
        if (text.ContainsEmoteImg()) text.LineSpacing = 2;

        LayoutContentSizeFitter fitter = words.GetComponent<LayoutContentSizeFitter>()!;
        fitter.UpdateSize();    // the width, on which the height depends
        return fitter.UpdateSize() + Margins;
    }

    public override string Summary(ChatLine line) => line.Text;
}
