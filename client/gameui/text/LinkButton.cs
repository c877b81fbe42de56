using Engine;

namespace Q7B3.UI;

/// <summary>Marks a text that the logic turns into a link.</summary>
public class LinkButton : Component
{
    /// <summary>Underlines the text as it is now, and lets it be pressed.</summary>
    public static void CreateLink(Label? text, Action onClickBtn)
    {
        if (text == null) return;

        Label line = Copy(text, text.Transform.Parent);
        line.Name = "Underline";
        if (line.Owner.GetComponent<LinkButton>() is { } link) link.Enabled = false;
        if (line is B3Text translated) translated.ClearKey();     // another language would write the text again

        Transform box = line.Transform;
        box.SetParent(text.Transform, false);
        (box.AnchorMin, box.AnchorMax, box.LocalScale) = (Vector2.zero, Vector2.one, Vector3.one);
        box.OffsetMin = box.OffsetMax = Vector2.zero;

        line.Text = "_";
        if (line.PreferredWidth > 0) line.Text = new('_', Math.Max(1, (int)MathF.Round(text.PreferredWidth / line.PreferredWidth)));
        text.Owner.AddComponent<Button>().Clicked.Add(onClickBtn);
    }
}
