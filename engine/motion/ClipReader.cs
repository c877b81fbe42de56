/*
 * Walks the tree of a clip's text and fills one AnimationClip on the way. ReadObject goes down the
 * named children and carries the path, while ReadSetting, ReadEvent and ReadCurve each take one
 * field. What cannot be read is added to the faults and left out, so Read returns a clip in any
 * case.
 */
namespace Engine;

/// <summary>
/// Reads a clip, which is laid out like the template that it moves, with a curve as the value of each number. The lines of the
/// object that plays stand at the top, "loop=true" and "events=0.5:Show" among them.
/// </summary>
sealed class ClipReader(Faults faults)
{
    readonly AnimationClip _clip = new();

    internal static AnimationClip Read(AssetFile file)
    {
        var reader = new ClipReader(file.Faults);
        reader.ReadObject(file.Tree, "");
        return reader._clip;
    }

    void ReadObject(TextNode node, string path)
    {
        foreach (TextField field in node.Fields)
        {
            // Only the top object has settings; further down, "loop" is looked up as a field of
            // the transform.
            if (path != "" || !ReadSetting(field)) ReadCurve(path, typeof(Transform), field);
        }

        foreach (TextNode child in node.Children)
        {
            // Paths grow by name from the playing object, which is "" itself: "Arm", then
            // "Arm/Hand".
            if (child.Kind == NodeKind.Named) ReadObject(child, path == "" ? child.Name : $"{path}/{child.Name}");
            else if (child.Kind == NodeKind.Item) faults.Add(child.Place, "a list item does not belong into a clip");
            else if (TypeNames.Find(child.Name, typeof(Component), child.Place, faults) is { } component)
                foreach (TextField field in child.Fields) ReadCurve(path, component, field);
        }
    }

    /// <summary>
    /// True means that the name was a setting, even if its value was bad; otherwise the field would
    /// be reported a second time as a curve.
    /// </summary>
    bool ReadSetting(TextField field)
    {
        switch (field.Name)
        {
            case "loop":
                if (TextValues.TryRead(field.Value, out bool loop)) _clip.Loop = loop;
                else faults.Add(field.Place, $"loop: '{field.Value}' is neither true nor false");
                return true;
            case "events":
                foreach (string call in field.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)) ReadEvent(call, field.Place);
                return true;
            default:
                return false;
        }
    }

    void ReadEvent(string text, TextPlace place)
    {
        // The limit of 3 keeps later colons in the text: "0.5:Show:a:b" hands on "a:b". Spaces
        // cannot occur in it, since they part the events.
        string[] parts = text.Split(':', 3);
        if (parts.Length > 1 && TextValues.TryRead(parts[0], out float seconds)) _clip.AddEvent(seconds, parts[1], parts.ElementAtOrDefault(2));
        else faults.Add(place, $"events: '{text}' is no time:Method or time:Method:text");
    }

    void ReadCurve(string path, Type component, TextField field)
    {
        // The field is checked before its value, so an unknown name gives one fault only. A curve
        // without keys is refused.
        if (ClipField.Find(component, field.Name) == null) faults.Add(field.Place, $"{component.Name} has no number {field.Name} to move");
        else if (!TextValues.TryRead(typeof(Curve), field.Value, out object? read) || read is not Curve { Count: > 0 } curve)
            faults.Add(field.Place, $"{field.Name}: '{field.Value}' is no curve");
        else _clip.SetCurve(path, component, field.Name, curve);
    }
}
