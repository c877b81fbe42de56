/*
 * Expands templates into plain trees in which no object refers to a block any more. Add collects
 * the blocks by name, and must have seen them all before LayInto looks them up. Lay then works
 * recursively: TakeOver lays the named block first, and MergeObject puts the user's own lines over
 * it. What can't be resolved goes to the faults, and the laying goes on.
 */
namespace Engine;

/// <summary>The blocks that templates are made from, and the laying in of them: what the user says again wins, the rest stays.</summary>
sealed class Blocks(Faults faults)
{
    /// <summary>
    /// The first block with a name stays; a later one is only reported.
    /// </summary>
    readonly Dictionary<string, TextNode> _blocks = [];
    /// <summary>
    /// Names of the blocks being laid right now. If A holds a B and B holds an A, both names are on
    /// the stack when A comes up again, and that object stays without the block's content.
    /// </summary>
    readonly Stack<string> _open = [];

    /// <summary>Each as a text of its own.</summary>
    internal IEnumerable<TextNode> All => _blocks.Values.Select(b => new TextNode(NodeKind.Named, "", b.Place) { Children = { b } });

    internal void Add(TextNode file)
    {
        foreach (TextNode block in file.Children)
        {
            if (!_blocks.TryAdd(block.Name, block)) faults.Add(block.Place, $"there is a block {block.Name} already, in {_blocks[block.Name].Place.File}");
        }
    }

    /// <summary>The same objects without any " : ", as they are packed.</summary>
    internal TextNode LayInto(TextNode file)
    {
        var laid = new TextNode(file.Kind, file.Name, file.Place);
        laid.Fields.AddRange(file.Fields);
        foreach (TextNode node in file.Children) laid.Children.Add(Lay(node));
        return laid;
    }

    /// <summary>
    /// Builds a new node and leaves Base unset, so the block itself stays unchanged for its next
    /// user and the result has no " : ".
    /// </summary>
    TextNode Lay(TextNode said)
    {
        var laid = new TextNode(said.Kind, said.Name, said.Place);
        if (said.Base != null) TakeOver(said, laid);
        MergeObject(laid, said);
        return laid;
    }

    void TakeOver(TextNode said, TextNode laid)
    {
        string name = said.Base!;
        if (!_blocks.TryGetValue(name, out TextNode? block))
        {
            faults.Add(said.Place, $"there is no block {name}");
            return;
        }

        if (_open.Contains(name))
        {
            faults.Add(said.Place, $"the block {name} contains itself");
            return;
        }

        _open.Push(name);
        TextNode made = Lay(block);
        _open.Pop();
        laid.Fields.AddRange(made.Fields);
        laid.Children.AddRange(made.Children);
    }

    void MergeObject(TextNode laid, TextNode said)
    {
        HashSet<TextNode> met = [];    // of two outlines, each meets its own
        foreach (TextNode child in said.Children)
        {
            // A child with a known name is merged into the one from the block, unless it names a
            // block itself: then it takes the old one's place in the order, and nothing of the old
            // one stays.
            if (child.Kind == NodeKind.Component) MergeComponent(laid, child, met);
            else if (laid.Find(NodeKind.Named, child.Name) is not { } own) laid.Children.Add(Lay(child));
            else if (child.Base == null) MergeObject(own, child);
            else laid.Children[laid.Children.IndexOf(own)] = Lay(child);
        }

        // Fields come after the children, because a dotted one may point to a child that was only
        // just added.
        foreach (TextField field in said.Fields)
        {
            if (field.Name.Contains('.')) SetBelow(laid, field);
            else laid.Set(field);
        }
    }

    /// <summary>
    /// With a Base, the line replaces that component: "Fancy : Button" finds the Button, renames it
    /// to Fancy and keeps its fields under the new ones. Without one, the same name is preferred to
    /// a derived class. Each component in met has had its match, so a third outline over two from
    /// the block is added as a new one.
    /// </summary>
    void MergeComponent(TextNode laid, TextNode said, HashSet<TextNode> met)
    {
        string name = said.Base ?? said.Name;
        List<TextNode> others = laid.Children.FindAll(n => n.Kind == NodeKind.Component && !met.Contains(n));
        TextNode? own = others.Find(n => n.Name == name) ?? others.Find(n => DerivesFrom(n, name));
        if (own == null)
        {
            if (said.Base != null) faults.Add(said.Place, $"{laid.Name} has no {name} whose place {said.Name} could take");
            own = new TextNode(said.Kind, said.Name, said.Place);
            laid.Children.Add(own);
        }

        if (said.Base != null) own.Name = said.Name;
        met.Add(own);
        MergeRecord(own, said);
    }

    /// <summary>
    /// False if either name is unknown. The faults of this lookup are thrown away.
    /// </summary>
    static bool DerivesFrom(TextNode component, string name) =>
        TypeOf(component, component.Name) is { } type && TypeOf(component, name) is { } wanted && type.IsSubclassOf(wanted);

    /// <summary>A class that nobody knows is told when the template is read.</summary>
    static Type? TypeOf(TextNode component, string name) => TypeNames.Find(name, typeof(Component), component.Place, new Faults());

    static void MergeRecord(TextNode laid, TextNode said)
    {
        foreach (TextField field in said.Fields) SetValue(laid, field);
        foreach (TextNode child in said.Children)
        {
            // The same field may stand on the line or on lines below it. The newer form removes
            // the other here, as SetValue does the other way round, so that only one value is
            // left.
            laid.Fields.RemoveAll(f => f.Name == child.Name);
            TextNode? own = laid.Find(child.Kind, child.Name);
            // Lists are replaced whole, records merged field by field. Clones keep later merges
            // from reaching into the tree that was said.
            bool isList = child.Children.Exists(n => n.Kind == NodeKind.Item);
            if (own != null && !isList) MergeRecord(own, child);
            else if (own != null) laid.Children[laid.Children.IndexOf(own)] = child.Clone();
            else laid.Children.Add(child.Clone());
        }
    }

    /// <summary>A list on lines of its own gives way to one in a value.</summary>
    static void SetValue(TextNode laid, TextField field)
    {
        laid.Children.RemoveAll(n => n.Name == field.Name);
        laid.Set(field);
    }

    /// <summary>"Text.LanKey=…": the first component of the child that has such a field gets it.</summary>
    void SetBelow(TextNode laid, TextField field)
    {
        // "Panel/Text.LanKey" splits at the last dot into the path "Panel/Text" and the field
        // LanKey.
        int dot = field.Name.LastIndexOf('.');
        string path = field.Name[..dot];
        field = field with { Name = field.Name[(dot + 1)..] };

        TextNode? target = FindBelow(laid, path);
        if (target == null)
        {
            faults.Add(field.Place, $"{laid.Name} has no {path} below it");
            return;
        }

        // Fields of the object itself go first; only others are sought in its components.
        if (TemplateReader.IsObjectField(field.Name)) target.Set(field);
        else if (target.Children.Find(n => HasField(n, field.Name)) is { } component) SetValue(component, field);
        else faults.Add(field.Place, $"no component of {path} has a field {field.Name}");
    }

    /// <summary>
    /// Goes by the class, so a component counts even if its text does not mention the field.
    /// </summary>
    static bool HasField(TextNode node, string field) =>
        node.Kind == NodeKind.Component && TypeOf(node, node.Name) is { } type && StoredFields.Find(type, field) != null;

    /// <summary>The nearest object with this name or path.</summary>
    static TextNode? FindBelow(TextNode node, string path)
    {
        // Searches level by level and tries the whole path from each object. With "Panel/Text"
        // directly below the node and also below a child Box, the direct one wins. The start's own
        // name is not compared.
        string[] names = path.Split('/');
        List<TextNode> level = [node];
        while (level.Count > 0)
        {
            foreach (TextNode start in level)
            {
                TextNode? found = start;
                foreach (string name in names) found = found?.Find(NodeKind.Named, name);
                if (found != null) return found;
            }

            level = [.. level.SelectMany(n => n.Children).Where(n => n.Kind == NodeKind.Named)];
        }

        return null;
    }
}
