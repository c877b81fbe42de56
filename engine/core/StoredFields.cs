using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Stores a private field, or all of a class or struct wherever it is the type of a field.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class | AttributeTargets.Struct)]
public class StoredAttribute : Attribute { }

/// <summary>Leaves a public field out.</summary>
[AttributeUsage(AttributeTargets.Field)]
public class NotStoredAttribute : Attribute { }

/// <summary>
/// A field that templates fill and copies take over. Public fields are stored, private ones when marked
/// <see cref="StoredAttribute"/>; engine classes keep what the property "Volume" shows in the stored field "volume".
/// </summary>
sealed class StoredField(FieldInfo info)
{
    internal string Name => info.Name;

    internal Type Type => info.FieldType;

    /// <summary>Copied as it stands: it holds no references and nothing that can change.</summary>
    internal bool IsPlain { get; } = StoredFields.IsPlain(info.FieldType);

    internal object? Get(object owner) => info.GetValue(owner);

    internal void Set(object owner, object? value) => info.SetValue(owner, value);
}

/// <summary>The one description of stored fields that templates, copies and the packer share.</summary>
static class StoredFields
{
    static readonly ConditionalWeakTable<Type, StoredField[]> Known = [];      // the classes of guests can be unloaded

    static readonly HashSet<Type> Plain =
    [
        typeof(string), typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Color), typeof(Rect),
        typeof(Bounds), typeof(Matrix), typeof(CurveKey),
    ];

    /// <summary>Those of base classes come first.</summary>
    internal static IReadOnlyList<StoredField> Of(Type type) => Known.GetValue(type, static type => [.. Find(type)]);

    internal static StoredField? Find(Type type, string name)
    {
        foreach (StoredField field in Of(type))
            if (field.Name == name) return field;
        return null;
    }

    static IEnumerable<StoredField> Find(Type type)
    {
        if (type.BaseType == null || type == typeof(Component) || type == typeof(EngineObject)) return [];

        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        return Of(type.BaseType).Concat(type.GetFields(Own).Where(IsStored).Select(field => new StoredField(field)));
    }

    static bool IsStored(FieldInfo field)
    {
        bool marked = field.IsDefined(typeof(StoredAttribute));
        if (marked && !CanStore(field.FieldType))
            throw new InvalidOperationException($"{field.DeclaringType}.{field.Name} is marked as stored, but {field.FieldType} can't be");

        return (marked || field.IsPublic) && !field.IsDefined(typeof(NotStoredAttribute)) && CanStore(field.FieldType);
    }

    internal static bool CanStore(Type type) =>
        IsPlain(type) || type == typeof(Curve) || typeof(EngineObject).IsAssignableFrom(type) || IsRecord(type)
        || (ItemType(type) is { } item && CanStore(item));

    internal static bool IsPlain(Type type) =>
        type.IsPrimitive || type.IsEnum || Plain.Contains(type) || (Nullable.GetUnderlyingType(type) is { } inner && IsPlain(inner));

    /// <summary>A class or struct whose own stored fields count.</summary>
    internal static bool IsRecord(Type type) => type.IsDefined(typeof(StoredAttribute), inherit: true);

    /// <summary>What an array or a list holds; null for other types.</summary>
    internal static Type? ItemType(Type type)
    {
        if (type.IsSZArray) return type.GetElementType();

        return type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;
    }
}
