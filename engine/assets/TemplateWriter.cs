/*
 * Turns live objects into text nodes, which TextPrinter then prints. Each top object gets a writer
 * of its own, so references are looked up within its own tree. Write(SceneObject) puts down the
 * placement, then the components, then the child objects by recursion; WriteFields recurses in the
 * same way into records and lists. Values are left out when they equal a fixed usual value or that
 * of a sample instance, so what is left out must be what TemplateReader ends up with when the text
 * is silent.
 */
using System.Collections;

namespace Engine;

/// <summary>Writes a tree of objects in the text form, with every value that is not the usual one.</summary>
sealed class TemplateWriter
{
    /// <summary>
    /// One instance per type, kept as long as the process runs. They serve for comparison only:
    /// changing one would change what later writes leave out.
    /// </summary>
    static readonly Dictionary<Type, object> Samples = [];

    readonly ReferenceFinder _objects;

    TemplateWriter(Transform top) => _objects = new ReferenceFinder(top);

    internal static string Write(IEnumerable<SceneObject> tops)
    {
        // The printer does not print the name of its root, so the top objects come out as lines
        // without indent.
        var file = new TextNode(NodeKind.Named, "", default);
        foreach (SceneObject top in tops) file.Children.Add(new TemplateWriter(top.Transform).Write(top));
        return TextPrinter.Print(file);
    }

    TextNode Write(SceneObject from)
    {
        var node = new TextNode(NodeKind.Named, from.Name, default);
        WritePlace(from.Transform, node);
        if (from.Layer != 0) node.Set("layer", TextValues.Write(from.Layer));
        if (!from.Active) node.Set("active", "false");

        foreach (Component component in from.GetComponents<Component>())
        {
            // The transform is skipped because WritePlace has already put its values on the
            // object's own line.
            if (component is not Engine.Transform) node.Children.Add(Write(component));
        }

        for (int i = 0; i < from.Transform.Count; i++) node.Children.Add(Write(from.Transform[i].Owner));
        return node;
    }

    static void WritePlace(Transform transform, TextNode node)
    {
        if (transform.IsRectangle)
        {
            var anchor = new Vector4(transform.AnchorMin.x, transform.AnchorMin.y, transform.AnchorMax.x, transform.AnchorMax.y);
            if (anchor.Equals(new Vector4(0, 0, 1, 1))) node.Set("anchor", "stretch");
            else Set(node, "anchor", anchor, new Vector4(0.5f, 0.5f, 0.5f, 0.5f));
            Set(node, "pivot", transform.Pivot, new Vector2(0.5f, 0.5f));
            Set(node, "at", transform.AnchoredPosition, Vector2.zero);
            // The size is written even if it is zero: without it the reader sets 0 on stretched
            // axes and keeps the new transform's own size on the others.
            node.Set("size", TextValues.Write(transform.SizeDelta));
        }
        else
        {
            Set(node, "position", transform.LocalPosition, Vector3.zero);
        }

        Set(node, "rotation", transform.LocalEulerAngles, Vector3.zero);
        Set(node, "scale", transform.LocalScale, Vector3.one);
    }

    /// <summary>
    /// The comparison is exact, so a value that is off by a rounding error is written.
    /// </summary>
    static void Set<T>(TextNode node, string field, T value, T usual) where T : struct
    {
        if (!value.Equals(usual)) node.Set(field, TextValues.Write(value));
    }

    TextNode Write(Component component)
    {
        var node = new TextNode(NodeKind.Component, TypeNames.NameOf(component.GetType()), default);
        if (!component.Enabled) node.Set("enabled", "false");
        if (component.Guest == null) WriteFields(component, SampleOf(component.GetType()), component.Transform, node);    // what stands for a guest has none
        return node;
    }

    /// <summary>
    /// A class needs a parameterless constructor here, which may be non-public; without one
    /// CreateInstance throws.
    /// </summary>
    static object SampleOf(Type type)
    {
        if (!Samples.TryGetValue(type, out object? sample)) Samples[type] = sample = Activator.CreateInstance(type, nonPublic: true)!;
        return sample;
    }

    void WriteFields(object owner, object sample, Transform from, TextNode node)
    {
        // Signals, lists and records are sorted out first, as they need more than one plain text.
        // The rest is compared as text, so a destroyed object and null, both "", count as equal,
        // and "" is written where the sample has a value.
        foreach (StoredField field in StoredFields.Of(owner.GetType()))
        {
            object? value = field.Get(owner), usual = field.Get(sample);
            if (value is SignalBase signal) WriteSignal(field, signal, from, node);
            else if (value is IList list) WriteList(field, list, usual as IList, from, node);
            else if (value != null && StoredFields.IsRecord(field.Type)) WriteRecord(field, value, usual, from, node);
            else if (WriteValue(value, from) is var text && text != WriteValue(usual, from)) node.Set(field.Name, text);
        }
    }

    /// <summary>
    /// Each binding becomes target.method, with blanks between; a component as target gives
    /// path:type.method. A signal without bindings leaves no field.
    /// </summary>
    void WriteSignal(StoredField field, SignalBase signal, Transform from, TextNode node)
    {
        string calls = string.Join(' ', signal.Bindings.Select(b => $"{WriteValue(b.Target, from)}.{b.Method}"));
        if (calls != "") node.Set(field.Name, calls);
    }

    void WriteRecord(StoredField field, object record, object? usual, Transform from, TextNode node)
    {
        var below = new TextNode(NodeKind.Named, field.Name, default);
        // The usual record serves as sample only if it has the same type, because the fields come
        // from the type of the record at hand and are read from the sample as well.
        WriteFields(record, usual?.GetType() == record.GetType() ? usual : SampleOf(record.GetType()), from, below);
        if (below.Fields.Count + below.Children.Count > 0) node.Children.Add(below);
    }

    void WriteList(StoredField field, IList list, IList? usual, Transform from, TextNode node)
    {
        // A list with items is written even if it equals the usual one. An empty list is left out
        // only if the usual one is empty or missing; otherwise it becomes a field with an empty
        // value, so that the usual items do not come back.
        if (list.Count == 0 && usual is null or { Count: 0 }) return;

        var below = new TextNode(NodeKind.Named, field.Name, default);
        foreach (object? item in list)
        {
            bool isRecord = item != null && StoredFields.IsRecord(item.GetType());
            var line = new TextNode(NodeKind.Item, isRecord ? "" : WriteValue(item, from), default);
            if (isRecord) WriteFields(item!, SampleOf(item!.GetType()), from, line);
            below.Children.Add(line);
        }

        // Items of one word share a line: 1, 2 and 3 become the value "1 2 3". An empty item or
        // one with a blank would be lost or split there, so the list then gets a line for each
        // item, as it does for records, whose name is empty.
        bool fitsOneValue = below.Children.TrueForAll(n => n.Name != "" && !n.Name.Contains(' '));
        if (fitsOneValue) node.Set(field.Name, string.Join(' ', below.Children.Select(n => n.Name)));
        else node.Children.Add(below);
    }

    /// <summary>
    /// The order of the arms matters: destroyed objects are caught before anything is read from
    /// them, and objects and components come before the arm that writes other engine objects as
    /// bundle paths.
    /// </summary>
    string WriteValue(object? value, Transform from) => value switch
    {
        EngineObject gone when !EngineObject.IsAlive(gone) => "",
        SceneObject target => PathTo(target.Transform, from),
        Component target => $"{PathTo(target.Transform, from)}:{TypeNames.NameOf(target.GetType())}",
        EngineObject asset => Bundle.PathOf(asset),
        null => "",
        _ => TextValues.Write(value),
    };

    /// <summary>Of an object outside the tree, only people can make use.</summary>
    string PathTo(Transform target, Transform from)
    {
        if (_objects.PathTo(target, from) is { } path) return path;

        // Falls back to the names from the root down: C below B below A gives A/B/C.
        path = target.Name;
        for (Transform? above = target.Parent; above != null; above = above.Parent) path = above.Name + "/" + path;
        return path;
    }
}
