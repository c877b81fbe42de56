using Engine;
using Q7B3.UI;
using VTPublic.Report;

namespace Q7B3;

/// <summary>A kind of line in the chat. Its text comes from another player, so it may be anything.</summary>
/// <param name="id">On the wire.</param>
public abstract class ChatKind(int id)
{
    public int Id => id;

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

    static readonly Vector2 Margins = new(40, 12);

    public override Vector2 Fill(Transform bubble, ChatLine line)
    {
        SceneObject words = GameView.Copy("UI/Prefabs/Chat/ChatWords", bubble);
        RichText text = words.GetComponent<RichText>()!;
        text.Text = RichText.WithoutMarkUp(line.Text);
        if (text.ContainsEmoteImg()) text.LineSpacing = 2;

        LayoutContentSizeFitter fitter = words.GetComponent<LayoutContentSizeFitter>()!;
        fitter.UpdateSize();    // the width, on which the height depends
        return fitter.UpdateSize() + Margins;
    }

    public override string Summary(ChatLine line) => line.Text;
}
