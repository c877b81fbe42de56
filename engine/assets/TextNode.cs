namespace Engine;

/// <summary>Where something stands that a person wrote.</summary>
readonly record struct TextPlace(string File, int Line);

/// <summary>What is wrong with the texts read: the packer tells it their author, the game its log.</summary>
sealed class Faults
{
    readonly List<string> _texts = [];

    internal IReadOnlyList<string> Texts => _texts;

    /// <summary>A fault in a block turns up with each use of it, and is told once.</summary>
    internal void Add(TextPlace place, string text)
    {
        string entry = $"{place.File}({place.Line}): {text}";
        lock (_texts)
        {
            if (!_texts.Contains(entry)) _texts.Add(entry);
        }
    }

    internal void Log()
    {
        foreach (string text in _texts) EngineLog.LogError(text);
        _texts.Clear();
    }
}

/// <summary>One "name=value" of a line.</summary>
readonly record struct TextField(string Name, string Value, TextPlace Place);

enum NodeKind { Named, Component, Item }

/// <summary>
/// A line of the text form with all that stands below it. Named lines are objects or, below a component, records and
/// lists; an item that is one plain value has it as its name.
/// </summary>
sealed class TextNode(NodeKind kind, string name, TextPlace place)
{
    internal NodeKind Kind { get; } = kind;
    internal string Name { get; set; } = name;
    internal TextPlace Place { get; } = place;

    /// <summary>The block or component behind " : ".</summary>
    internal string? Base { get; set; }

    internal List<TextField> Fields { get; } = [];
    internal List<TextNode> Children { get; } = [];

    internal TextNode? Find(NodeKind kind, string name) => Children.Find(n => n.Kind == kind && n.Name == name);

    /// <summary>The value of a field; empty if there is none.</summary>
    internal string Get(string name) => Fields.Find(f => f.Name == name).Value ?? "";

    internal int FieldAt(string name) => Fields.FindIndex(f => f.Name == name);

    internal TextNode Clone()
    {
        var clone = new TextNode(Kind, Name, Place) { Base = Base };
        clone.Fields.AddRange(Fields);
        foreach (TextNode child in Children) clone.Children.Add(child.Clone());
        return clone;
    }

    internal void Set(string name, string value) => Set(new TextField(name, value, Place));

    /// <summary>Gives the field this value, in the place of an earlier one.</summary>
    internal void Set(TextField field)
    {
        int at = FieldAt(field.Name);
        if (at < 0) Fields.Add(field);
        else Fields[at] = field;
    }
}
