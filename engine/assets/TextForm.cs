/*
 * Parses indented lines into a tree of TextNode in one pass. ReadLine finds the parent by indent,
 * ReadHead takes mark, name and base off the front of _rest, and ReadFields takes the name=value
 * pairs; each step consumes what it read, so their order is fixed. _open is the stack of nodes
 * that the next line may stand below. Faults are noted with file and line, and reading goes on
 * with what could be understood.
 */
namespace Engine;

/// <summary>Reads the text form into nodes. What the names and values mean is for others to say.</summary>
ref struct TextForm
{
    const string Endings = " =\"";

    readonly string _file;
    readonly Faults _faults;
    readonly List<(int Indent, TextNode Node)> _open = [];    // the line last read and all that it stands below
    ReadOnlySpan<char> _rest;
    int _line;

    TextForm(string file, Faults faults)
    {
        _file = file;
        _faults = faults;
    }

    /// <summary>The answer has the top lines as children, and fields that stand before any name as its own.</summary>
    internal static TextNode Read(string file, string text, Faults faults)
    {
        var root = new TextNode(NodeKind.Named, "", new TextPlace(file, 1));
        var form = new TextForm(file, faults);
        // Indent -2 is below that of any line, so the root is never taken off the stack, and top
        // lines are expected at -2 + 2 = 0.
        form._open.Add((-2, root));
        foreach (Range line in text.AsSpan().Split('\n')) form.ReadLine(text.AsSpan(line));
        return root;
    }

    void ReadLine(ReadOnlySpan<char> line)
    {
        _line++;
        // The text is split at '\n' alone, so a line that ended in "\r\n" still carries its '\r'.
        line = line.TrimEnd('\r');
        _rest = line.TrimStart(' ');
        if (_rest.IsEmpty || _rest[0] == '#') return;

        if (_rest[0] == '\t')
        {
            Fault("is indented with tabs, where blanks are expected");
            return;
        }

        // Closes all nodes indented as far as this line or further. After lines at 0, 2 and 4, a
        // line at 2 closes those at 4 and 2 and goes below the one at 0.
        int indent = line.Length - _rest.Length;
        while (_open[^1].Indent >= indent) _open.RemoveAt(_open.Count - 1);
        TextNode parent = _open[^1].Node;

        TextNode? node = ReadHead();
        if (node != null)
        {
            // An odd indent is only reported; the node still goes below the nearest line that is
            // indented less.
            if (indent != _open[^1].Indent + 2) Fault($"is indented by {indent} blanks, where {_open[^1].Indent + 2} are expected");
            parent.Children.Add(node);
            _open.Add((indent, node));
        }

        // Without a head the fields go to the parent, so a line that continues another must be
        // indented deeper than it.
        ReadFields(node ?? parent);
    }

    /// <summary>The mark and the name that a line begins with; none for a line that goes on with the one above.</summary>
    TextNode? ReadHead()
    {
        // A mark needs a blank behind it: "+x" is a plain name. Only "-" may stand alone, as an
        // item with an empty value.
        NodeKind kind = _rest switch
        {
            ['+', ' ', ..] => NodeKind.Component,
            ['-', ' ', ..] or "-" => NodeKind.Item,
            _ => NodeKind.Named,
        };
        if (kind != NodeKind.Named) _rest = _rest[1..].TrimStart(' ');

        string name = "";
        // An item that starts with a field, as "- a=1", keeps an empty name and is a record; an
        // unmarked line that does so is a continuation.
        if (!StartsWithField()) name = ReadText(Endings);
        else if (kind == NodeKind.Named) return null;

        var node = new TextNode(kind, name, new TextPlace(_file, _line));
        SkipBlanks();
        if (!_rest.StartsWith(": ")) return node;

        _rest = _rest[1..].TrimStart(' ');
        node.Base = ReadText(Endings);
        SkipBlanks();
        return node;
    }

    /// <summary>
    /// The first ending decides: "a=1" is a field, "a b=1" is not, as the blank comes first, and
    /// "=1" has no name.
    /// </summary>
    readonly bool StartsWithField()
    {
        int end = _rest.IndexOfAny(Endings);
        return end > 0 && _rest[end] == '=';
    }

    void ReadFields(TextNode node)
    {
        while (!_rest.IsEmpty)
        {
            if (!StartsWithField())
            {
                Fault($"'{_rest}' is no field=value");
                return;
            }

            int equals = _rest.IndexOf('=');
            string name = _rest[..equals].ToString();
            _rest = _rest[(equals + 1)..];
            // Only a blank ends a bare value, so x=a=b has the value a=b.
            var field = new TextField(name, ReadText(" "), new TextPlace(_file, _line));
            // The later value wins, also when it comes from a continuation line.
            if (node.FieldAt(name) >= 0) Fault($"has {name} twice");
            node.Set(field);
            SkipBlanks();
        }
    }

    /// <summary>A text in quotes, or all up to one of these characters.</summary>
    string ReadText(string endings)
    {
        if (_rest.StartsWith("\"")) return ReadQuoted();

        int end = _rest.IndexOfAny(endings);
        if (end < 0) end = _rest.Length;
        string text = _rest[..end].ToString();
        _rest = _rest[end..];
        return text;
    }

    string ReadQuoted()
    {
        // A backslash takes the next character with it, so \" does not close the text. If the line
        // ends in a backslash, this steps past the end, which is why end is set back below.
        int end = 1;
        while (end < _rest.Length && _rest[end] != '"') end += _rest[end] == '\\' ? 2 : 1;
        if (end >= _rest.Length)
        {
            Fault("lacks a closing quote");
            end = _rest.Length;
        }

        string text = _rest[1..end].ToString();
        _rest = _rest[Math.Min(end + 1, _rest.Length)..];
        if (!_rest.IsEmpty && _rest[0] != ' ') Fault($"has '{_rest}' right behind a closing quote");
        return text.Contains('\\') ? Unescape(text) : text;
    }

    /// <summary>
    /// \n becomes a line break, and any other escaped character stands for itself. A backslash at
    /// the very end is kept.
    /// </summary>
    static string Unescape(string text)
    {
        var plain = new System.Text.StringBuilder(text.Length);
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] != '\\' || i == text.Length - 1) plain.Append(text[i]);
            else plain.Append(text[++i] == 'n' ? '\n' : text[i]);
        }

        return plain.ToString();
    }

    void SkipBlanks() => _rest = _rest.TrimStart(' ');

    readonly void Fault(string text) => _faults.Add(new TextPlace(_file, _line), text);
}
