/*
 * Turns a field name from a clip, such as "position.y", into a property and the index of a float
 * inside its value. Find returns null for what cannot be moved, and MovedField later writes a
 * curve's value at that index.
 */
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A number that a clip can move: what a property holds, or a part of that.</summary>
sealed record ClipField(PropertyInfo Property, int Part)
{
    // A transform's fields have names of their own in templates.
    static readonly Dictionary<string, string> Places = new()
    {
        ["at"] = nameof(Transform.AnchoredPosition),
        ["size"] = nameof(Transform.SizeDelta),
        ["pivot"] = nameof(Transform.Pivot),
        ["position"] = nameof(Transform.LocalPosition),
        ["rotation"] = nameof(Transform.LocalEulerAngles),
        ["scale"] = nameof(Transform.LocalScale),
    };

    internal static ClipField? Find(Type component, string name)
    {
        string[] parts = name.Split('.');
        // A transform takes only the names listed above; elsewhere the first letter is raised, so
        // "alpha" finds Alpha. An empty name has no first letter to raise.
        string? property = component == typeof(Transform) ? Places.GetValueOrDefault(parts[0])
            : parts[0] == "" ? null
            : char.ToUpperInvariant(parts[0][0]) + parts[0][1..];
        if (property == null || component.GetProperty(property) is not { SetMethod.IsPublic: true } found) return null;

        // A plain float takes no part, a struct needs exactly one. In "position.y" the offset of y
        // is 4 bytes, which makes index 1.
        return parts switch
        {
            [_] when found.PropertyType == typeof(float) => new ClipField(found, 0),
            [_, var part] when HasNumber(found.PropertyType, part) => new ClipField(found, (int)Marshal.OffsetOf(found.PropertyType, part) / sizeof(float)),
            _ => null,
        };
    }

    static bool HasNumber(Type type, string part) => type.IsValueType && StoredFields.IsPlain(type) && type.GetField(part)?.FieldType == typeof(float);
}
