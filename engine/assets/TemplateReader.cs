/*
 * Builds objects from a parsed text tree in two passes. Make creates the whole hierarchy first,
 * setting object fields at once but only queueing each component with its node in _unfilled. Fill
 * then sets the component fields, when the objects that a reference may name all exist. A reader
 * serves one tree, since the queue is not emptied afterwards. Bad input is noted in the Faults and
 * reading goes on; only a template without exactly one top node gives null.
 */
namespace Engine;

/// <summary>Makes the objects of a template or scene from its text, outside the scenes.</summary>
sealed class TemplateReader
{
    readonly Faults _faults;
    readonly List<(Component Component, TextNode Node)> _unfilled = [];    // fields may name what comes later in the text

    TemplateReader(Faults faults) => _faults = faults;

    internal static SceneObject? ReadTemplate(AssetFile file)
    {
        if (file.Tree.Children is not [var top])
        {
            file.Faults.Add(file.Tree.Place, $"a template has one top object, not {file.Tree.Children.Count}");
            return null;
        }

        var reader = new TemplateReader(file.Faults);
        SceneObject template = reader.Make(top, null);
        reader.Fill(template, file);
        return template;
    }

    /// <summary>The object that holds the scene's top objects is no part of the scene.</summary>
    internal static SceneObject ReadScene(AssetFile file)
    {
        var reader = new TemplateReader(file.Faults);
        var scene = SceneObject.NewTemplate(file.Path);
        // Hanging all top objects below one holder gives Fill a single root, so a reference can
        // lead from one top object to another.
        foreach (TextNode node in file.Tree.Children) reader.Make(node, scene.Transform);
        reader.Fill(scene, file);
        return scene;
    }

    SceneObject Make(TextNode node, Transform? parent)
    {
        var made = SceneObject.NewTemplate(node.Name, parent);
        foreach (TextField field in node.Fields) SetObjectField(made, field);
        foreach (TextNode child in node.Children)
        {
            if (child.Kind == NodeKind.Component) AddComponent(made, child);
            else if (child.Kind == NodeKind.Item) _faults.Add(child.Place, $"a list item does not belong below the object {node.Name}");
        }

        // IsRectangle is asked only after the object has its parent, fields and components, so
        // whatever these do to the transform counts.
        if (made.Transform.IsRectangle) SetUsualPlace(made.Transform, node);
        foreach (TextNode child in node.Children)
        {
            if (child.Kind == NodeKind.Named) Make(child, made.Transform);
        }

        return made;
    }

    /// <summary>
    /// A name that gives no type adds no component, and the fields on its node are then left
    /// unread.
    /// </summary>
    void AddComponent(SceneObject made, TextNode node)
    {
        if (TypeNames.Find(node.Name, typeof(Component), node.Place, _faults) is { } type) _unfilled.Add((made.AddComponent(type), node));
    }

    /// <summary>Where the text is silent, a rectangle lies at its anchor, and is as large as the space between two.</summary>
    static void SetUsualPlace(Transform transform, TextNode node)
    {
        if (node.FieldAt("at") < 0 && node.FieldAt("position") < 0) transform.AnchoredPosition = Vector2.zero;
        if (node.FieldAt("size") >= 0) return;

        // Only an axis whose anchors differ is set to 0. With anchor=left,right the anchors are x
        // 0 to 1 and y 0.5 to 0.5, so the width becomes 0 and the height stays what the new
        // transform had.
        Vector2 size = transform.SizeDelta;
        if (transform.AnchorMin.x != transform.AnchorMax.x) size.x = 0;
        if (transform.AnchorMin.y != transform.AnchorMax.y) size.y = 0;
        transform.SizeDelta = size;
    }

    void Fill(SceneObject top, AssetFile file)
    {
        var fields = new FieldReader(file.Assets, file.Faults, new ReferenceFinder(top.Transform));
        foreach ((Component component, TextNode node) in _unfilled)
        {
            if (node.FieldAt("enabled") is >= 0 and var enabled) component.Enabled = Read<bool>(node.Fields[enabled]);
            fields.Fill(component, node, component.Transform);
        }
    }

    /// <summary>
    /// These are the names that SetObjectField has cases for; a new object field has to go into
    /// both.
    /// </summary>
    internal static bool IsObjectField(string name) =>
        name is "active" or "layer" or "at" or "size" or "pivot" or "anchor" or "position" or "rotation" or "scale";

    void SetObjectField(SceneObject made, TextField field)
    {
        Transform transform = made.Transform;
        switch (field.Name)
        {
            case "active": made.Active = Read<bool>(field); break;
            case "layer": made.Layer = ReadLayer(field); break;
            case "at": transform.AnchoredPosition = Read<Vector2>(field); break;
            case "size": transform.SizeDelta = Read<Vector2>(field); break;
            case "pivot": transform.Pivot = Read<Vector2>(field); break;
            case "anchor": SetAnchor(transform, field); break;
            case "position": transform.LocalPosition = Read<Vector3>(field); break;
            case "rotation": transform.LocalEulerAngles = Read<Vector3>(field); break;
            case "scale": transform.LocalScale = Read<Vector3>(field); break;
            default: _faults.Add(field.Place, $"an object has no field {field.Name}"); break;
        }
    }

    /// <summary>By name or number.</summary>
    int ReadLayer(TextField field)
    {
        // The number is tried first, so a layer named with digits alone is not found by its name.
        // A negative result, read or looked up, is reported and becomes layer 0.
        int layer = TextValues.TryRead(field.Value, out int number) ? number : Layers.Number(field.Value);
        if (layer < 0) _faults.Add(field.Place, $"there is no layer {field.Value}");
        return Math.Max(layer, 0);
    }

    /// <summary>
    /// After a fault the default of T is returned, and the caller sets it like a value that was
    /// read: active=yes is reported and leaves the object inactive.
    /// </summary>
    T Read<T>(TextField field) where T : struct
    {
        if (!TextValues.TryRead(field.Value, out T value)) _faults.Add(field.Place, $"{field.Name}: '{field.Value}' is no {typeof(T).Name}");
        return value;
    }

    /// <summary>Named sides hold the rectangle: two opposite ones stretch it, "stretch" is all four.</summary>
    void SetAnchor(Transform transform, TextField field)
    {
        // Four numbers are min x, min y, max x, max y. If both ways fail, the anchor still follows
        // from the sides that were known: "left,middle" is reported and sets 0,0.5,0,0.5.
        if (!TextValues.TryRead(field.Value, out Vector4 anchor) && !TryReadSides(field.Value, out anchor))
        {
            _faults.Add(field.Place, $"anchor: '{field.Value}' is neither stretch, nor of left, right, top, bottom, nor four numbers");
        }

        transform.AnchorMin = new Vector2(anchor.x, anchor.y);
        transform.AnchorMax = new Vector2(anchor.z, anchor.w);
    }

    /// <summary>
    /// Bottom is the low end of y. "left,top" gives x (0, 0) and y (1, 1), so both anchors are at
    /// (0, 1). Words are not trimmed, so "left, top" fails at " top", and "stretch" counts only
    /// when it stands alone.
    /// </summary>
    static bool TryReadSides(string text, out Vector4 anchor)
    {
        string[] sides = text == "stretch" ? ["left", "right", "top", "bottom"] : text.Split(',');
        (float left, float right) = Between(sides.Contains("left"), sides.Contains("right"));
        (float bottom, float top) = Between(sides.Contains("bottom"), sides.Contains("top"));
        anchor = new Vector4(left, bottom, right, top);
        return Array.TrueForAll(sides, s => s is "left" or "right" or "top" or "bottom");
    }

    /// <summary>
    /// Works on one axis from 0 to 1: both sides stretch over it, one side pins both anchors to
    /// that end, and no side leaves them in the middle.
    /// </summary>
    static (float Low, float High) Between(bool low, bool high) => (low, high) switch
    {
        (true, true) => (0, 1),
        (true, false) => (0, 0),
        (false, true) => (1, 1),
        _ => (0.5f, 0.5f),
    };
}
