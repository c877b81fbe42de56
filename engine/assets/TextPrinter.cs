/*
 * Renders a node tree as text, each level two blanks deeper, which is the step TextForm expects.
 * Print(root) writes the root's own fields first, if it has any, and then its children by
 * recursion. Quote decides what can stand bare, and has to keep in step with how TextForm reads
 * names, marks and escapes.
 */
using System.Text;

namespace Engine;

/// <summary>Writes nodes in the form that <see cref="TextForm"/> reads, one line each.</summary>
static class TextPrinter
{
    internal static string Print(TextNode root)
    {
        var text = new StringBuilder();
        if (root.Fields.Count > 0) PrintFields(root, text, "");
        foreach (TextNode child in root.Children) Print(child, 0, text);
        return text.ToString();
    }

    static void Print(TextNode node, int level, StringBuilder text)
    {
        text.Append(' ', 2 * level);
        if (node.Kind == NodeKind.Component) text.Append("+ ");
        if (node.Kind == NodeKind.Item) text.Append("- ");
        text.Append(Quote(node.Name, isName: true));
        if (node.Base != null) text.Append(" : ").Append(Quote(node.Base, isName: true));
        // The mark "- " already ends in a blank, so the first field of a nameless item follows
        // directly, as in "- a=1".
        PrintFields(node, text, node.Kind == NodeKind.Item && node.Name == "" ? "" : "  ");

        foreach (TextNode child in node.Children) Print(child, level + 1, text);
    }

    static void PrintFields(TextNode node, StringBuilder text, string gap)
    {
        foreach (TextField field in node.Fields)
        {
            text.Append(gap).Append(field.Name).Append('=').Append(Quote(field.Value, isName: false));
            gap = "  ";
        }

        text.Append('\n');
    }

    static string Quote(string text, bool isName)
    {
        // A bare name with '=' would be read as a field, and one that starts with '#' as a
        // comment. A value such as a=b may stand bare.
        bool plain = !text.AsSpan().ContainsAny(" \\\"\n\r") && !(isName && (text.Contains('=') || text is ['#' or '+' or '-' or ':', ..]));
        return plain ? text : '"' + text.Replace("\\", "\\\\").Replace("\"", "\\\"").Replace("\n", "\\n") + '"';
    }
}
