using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Serialization;

namespace VTPublic;

/// <summary>Copies an object with all that it leads to. What is reached twice is copied once, so cycles end.</summary>
/// <param name="wholeState">Private fields too, of types marked as serialisable; else public fields alone, where one that fails keeps its default.</param>
sealed class GraphCopy(bool wholeState)
{
    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    internal object? Copy(object? source)
    {
        if (source is null or string or Type or Delegate or Enum || source.GetType().IsPrimitive || source is ValueType && !wholeState) return source;
        if (_copies.TryGetValue(source, out object? copy)) return copy;

        return source switch
        {
            Array array => CopyArray(array),
            IDictionary entries => CopyEntries(entries),
            IEnumerable elements when IsSet(source.GetType()) => CopySet(elements),
            _ => CopyFields(source),
        };
    }

    Array CopyArray(Array source)
    {
        var copy = (Array)source.Clone();
        _copies.Add(source, copy);
        if (source.Rank > 1 || source.GetType().GetElementType()!.IsPrimitive) return copy;

        for (int i = 0; i < copy.Length; i++) copy.SetValue(Copy(source.GetValue(i)), i);
        return copy;
    }

    // Its buckets follow from the keys' hashes, and those of copied keys may differ.
    IDictionary CopyEntries(IDictionary source)
    {
        var copy = (IDictionary)NewLike(source);
        _copies.Add(source, copy);
        foreach (DictionaryEntry entry in source) copy.Add(Copy(entry.Key)!, Copy(entry.Value));
        return copy;
    }

    /// <summary>An empty collection that compares as this one does.</summary>
    static object NewLike(object source)
    {
        Type type = source.GetType();
        return type.GetProperty("Comparer") is { } comparer && type.GetConstructor([comparer.PropertyType]) is { } make
            ? make.Invoke([comparer.GetValue(source)])
            : Activator.CreateInstance(type)!;
    }

    static bool IsSet(Type type) => type.GetInterfaces().Any(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(ISet<>));

    object CopySet(IEnumerable source)
    {
        Type type = source.GetType();
        object copy = NewLike(source);
        _copies.Add(source, copy);
        MethodInfo add = type.GetMethod("Add", type.GetGenericArguments())!;
        foreach (object? element in source) add.Invoke(copy, [Copy(element)]);
        return copy;
    }

    object CopyFields(object source)
    {
        Type type = source.GetType();
        bool whole = wholeState || source is ICollection;      // a list keeps its elements in private fields
        if (wholeState && !type.IsDefined(typeof(SerializableAttribute), inherit: false))
            throw new SerializationException($"{type} is not marked as serializable");

        object copy = whole ? RuntimeHelpers.GetUninitializedObject(type) : Activator.CreateInstance(type)!;
        if (!type.IsValueType) _copies.Add(source, copy);
        foreach (FieldInfo field in Fields(type, whole))
        {
            if (whole) field.SetValue(copy, Copy(field.GetValue(source)));
            else TryCopy(field, source, copy);
        }
        return copy;
    }

    void TryCopy(FieldInfo field, object source, object copy)
    {
        try
        {
            field.SetValue(copy, Copy(field.GetValue(source)));
        }
        catch (Exception error) when (error is MemberAccessException or TargetInvocationException or ArgumentException)
        {
            // This type can't be made anew: the field keeps what the constructor gave it.
        }
    }

    static IEnumerable<FieldInfo> Fields(Type type, bool whole)
    {
        if (!whole) return type.GetFields(BindingFlags.Instance | BindingFlags.Public);

        var fields = new List<FieldInfo>();
        for (Type? t = type; t != null; t = t.BaseType)
            fields.AddRange(t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly));
        return fields;
    }
}
