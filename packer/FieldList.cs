/*
 * Lists the stored fields of an engine type by name, with their types and default values. Of finds
 * the type and makes an instance, whose values serve as the defaults; List writes a line for each
 * field, and ListRecord goes back into List for records, indented by two more spaces.
 */
using System.Text;
using Engine;

namespace Packer;

/// <summary>What a template can say about a component or data asset, with the values that hold if it says nothing.</summary>
static class FieldList
{
    /// <summary>
    /// Returns the faults of the search. For an unknown name, the fields are empty and the faults
    /// say why.
    /// </summary>
    internal static IReadOnlyList<string> Of(string name, out string fields)
    {
        var faults = new Faults();
        var text = new StringBuilder();
        if (TypeNames.Find(name, typeof(EngineObject), new TextPlace(name, 1), faults) is { } type)
        {
            List(type, Activator.CreateInstance(type, nonPublic: true)!, "", text);
        }

        fields = text.ToString().TrimEnd();
        return faults.Texts;
    }

    static void List(Type type, object sample, string indent, StringBuilder text)
    {
        foreach (StoredField field in StoredFields.Of(type))
        {
            object? value = field.Get(sample);
            // Null and values that are not plain are left out, so such a line ends with the type.
            string plain = value != null && TextValues.IsPlain(field.Type) ? "  " + TextValues.Write(value) : "";
            text.AppendLine($"{indent}{field.Name}  {NameOf(field.Type)}{plain}");

            Type? item = StoredFields.ItemType(field.Type);
            if (StoredFields.IsRecord(item ?? field.Type)) ListRecord(item ?? field.Type, value, indent, text);
        }
    }

    static void ListRecord(Type type, object? sample, string indent, StringBuilder text)
    {
        // An abstract type can't be created, and an event is told by its name alone.
        if (type.IsAbstract || type.IsSubclassOf(typeof(SignalBase))) return;

        // For a list the sample is the list and not an item, and it may also be null. Then a new
        // record supplies the defaults.
        List(type, type.IsInstanceOfType(sample) ? sample! : Activator.CreateInstance(type, nonPublic: true)!, indent + "  ", text);
    }

    /// <summary>
    /// Works from the outside in: an int? becomes "Int32 or nothing", and an enum becomes its names
    /// with "|" between them.
    /// </summary>
    static string NameOf(Type type)
    {
        if (StoredFields.ItemType(type) is { } item) return $"list of {NameOf(item)}";
        if (Nullable.GetUnderlyingType(type) is { } inner) return $"{NameOf(inner)} or nothing";
        if (type.IsSubclassOf(typeof(SignalBase))) return "event";
        if (type.IsEnum) return string.Join('|', Enum.GetNames(type));

        return type.Name;
    }
}
