/*
 * Turns the lines of a text into values of an object's stored fields. Fill reads the line itself
 * through FillValues and then the nodes below through ReadBelow, which calls Fill again for
 * records, so the recursion follows the nesting of the text. TryRead converts single values, and
 * FindObject resolves references from the object passed along as from. Most mistakes add a fault
 * and let the reading go on with the next field.
 */
using System.Collections;

namespace Engine;

/// <summary>
/// Fills the stored fields of components, data assets and records from the lines of a text. Assets and objects are only
/// needed for a text that may name some.
/// </summary>
sealed class FieldReader(IAssetSource? assets, Faults faults, ReferenceFinder? objects = null)
{
    /// <summary>References are sought from this object on; a text without objects has none.</summary>
    internal void Fill(object owner, TextNode node, Transform? from = null)
    {
        // The line comes first, so a list that is also given below it ends up with the items from
        // below.
        FillValues(owner, node, from);
        foreach (TextNode child in node.Children)
        {
            if (child.Kind != NodeKind.Named) faults.Add(child.Place, $"'{child.Name}' does not belong below {node.Name}");
            else if (FindField(owner, child.Name, child.Place) is { } stored) ReadBelow(owner, stored, child, from);
        }
    }

    /// <summary>Only what stands on the line itself.</summary>
    internal void FillValues(object owner, TextNode node, Transform? from = null)
    {
        foreach (TextField field in node.Fields)
        {
            // On a component, "enabled" is passed over here without a fault; for other owners it
            // is a field like any other.
            bool isSwitch = field.Name == "enabled" && owner is Component;
            if (!isSwitch && FindField(owner, field.Name, field.Place) is { } stored) ReadValue(owner, stored, field, from);
        }
    }

    StoredField? FindField(object owner, string name, TextPlace place)
    {
        StoredField? field = StoredFields.Find(owner.GetType(), name);
        if (field == null) faults.Add(place, $"{owner.GetType().Name} has no field {name}");
        return field;
    }

    void ReadValue(object owner, StoredField stored, TextField field, Transform? from)
    {
        // A signal is not replaced: each word is one call to bind to the object that the owner
        // already holds.
        if (stored.Get(owner) is SignalBase signal)
        {
            foreach (string call in Words(field.Value)) Bind(signal, call, field.Place, from);
        }
        else if (StoredFields.ItemType(stored.Type) is { } element)
        {
            // Spaces part the items, so an item that contains one needs a line of its own below.
            // An item that can't be read is reported and left out: "1 x 3" gives the ints 1 and 3,
            // if no layer is called x. An empty value gives an empty list.
            List<object?> items = [];
            foreach (string word in Words(field.Value))
            {
                if (TryRead(element, field with { Value = word }, from, out object? item)) items.Add(item);
            }

            stored.Set(owner, MakeList(stored.Type, element, items));
        }
        else if (TryRead(stored.Type, field, from, out object? value))
        {
            stored.Set(owner, value);
        }
    }

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// A type that is no array must have a constructor that takes the items as an array, as List
    /// has.
    /// </summary>
    static IList MakeList(Type type, Type element, List<object?> items)
    {
        var array = Array.CreateInstance(element, items.Count);
        for (int i = 0; i < items.Count; i++) array.SetValue(items[i], i);
        return type.IsArray ? array : (IList)Activator.CreateInstance(type, array)!;
    }

    /// <summary>
    /// True means that the value is to be stored, even if it is null: an empty or unresolved
    /// reference clears the field. False means that a fault was added and the field keeps what it
    /// had.
    /// </summary>
    bool TryRead(Type type, TextField field, Transform? from, out object? value)
    {
        value = null;
        if (typeof(EngineObject).IsAssignableFrom(type))
        {
            if (field.Value != "") value = FindObject(type, field, from);
            return true;
        }

        // An int that is no number gets a second try as layer names before it counts as a fault.
        if (!TextValues.IsPlain(type)) faults.Add(field.Place, $"{field.Name} holds several fields, which belong on lines below it");
        else if (TextValues.TryRead(type, field.Value, out value) || (type == typeof(int) && TryReadLayers(field.Value, out value))) return true;
        else if (type.IsEnum) faults.Add(field.Place, $"{field.Name}: '{field.Value}' is none of {string.Join(", ", Enum.GetNames(type))}");
        else faults.Add(field.Place, $"{field.Name}: '{field.Value}' is no {type.Name}");

        return false;
    }

    /// <summary>"UI,Player", for what a camera draws.</summary>
    static bool TryReadLayers(string text, out object? mask)
    {
        string[] names = text.Split(',');
        mask = Layers.Mask(names);
        // One unknown name refuses the whole value, so a misspelt layer is reported instead of
        // dropping out of the mask.
        return Array.TrueForAll(names, n => Layers.Number(n) >= 0);
    }

    /// <summary>An object or component of the same tree, "Name:Kind", or else an asset.</summary>
    EngineObject? FindObject(Type type, TextField field, Transform? from)
    {
        // Other assets, such as pictures, can't lie in the object tree, so their whole value is
        // the asset's name and is not split at a colon.
        bool isPart = type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type);
        if (!isPart) return assets?.Find(field.Value, type, field.Place);

        string[] parts = field.Value.Split(':', 2);
        Transform? found = from == null ? null : objects?.Find(parts[0], from);
        // The object tree is asked first. A template from the assets steps in if nothing is found
        // there or the object is no longer alive.
        SceneObject? owner = found.Living()?.Owner ?? (SceneObject?)assets?.Find(parts[0], typeof(SceneObject), field.Place);
        if (owner == null || type == typeof(SceneObject)) return owner;

        // "Door:Button" asks for a Button on Door, while "Door" alone asks for the field's own
        // type. A named kind must still fit the field, which is tested below.
        Type? kind = parts.Length == 1 ? type : TypeNames.Find(parts[1], typeof(Component), field.Place, faults);
        if (kind == null) return null;

        Component? component = owner.GetComponent(kind);
        if (component == null) faults.Add(field.Place, $"{field.Name}: {owner.Name} has no {kind.Name}");
        else if (!type.IsInstanceOfType(component)) faults.Add(field.Place, $"{field.Name}: a {kind.Name} is no {type.Name}");
        else return component;

        return null;
    }

    /// <summary>"Object:Kind.Method" or ":Kind.Method".</summary>
    void Bind(SignalBase signal, string call, TextPlace place, Transform? from)
    {
        // "Door:Lock.Open" splits at the last dot into the reference "Door:Lock" and the method
        // Open.
        int dot = call.LastIndexOf('.');
        if (dot < 0 || !call.Contains(':'))
        {
            faults.Add(place, $"'{call}' is no Object:Kind.Method");
            return;
        }

        if (FindObject(typeof(Component), new TextField(call, call[..dot], place), from) is not Component target) return;

        string method = call[(dot + 1)..];
        // Only public methods count, and one overload with no or one parameter is enough.
        bool exists = Array.Exists(target.GetType().GetMethods(), m => m.Name == method && m.GetParameters().Length < 2);
        if (exists) signal.Bind(target, method);
        else faults.Add(place, $"{target.GetType().Name} has no method {method} to call");
    }

    /// <summary>A record is filled in place, so what its owner's constructor gave it stays where the text is silent.</summary>
    void ReadBelow(object owner, StoredField stored, TextNode node, Transform? from)
    {
        // A list is built anew from the items below, so none of the owner's earlier items stay.
        if (StoredFields.ItemType(stored.Type) is { } element)
        {
            List<object?> items = [];
            foreach (TextNode item in node.Children) ReadItem(element, item, from, items);
            stored.Set(owner, MakeList(stored.Type, element, items));
        }
        else if (StoredFields.IsRecord(stored.Type))
        {
            object record = stored.Get(owner) ?? Make(stored.Type);
            Fill(record, node, from);
            // A record that was only just made reaches its owner here.
            stored.Set(owner, record);
        }
        else
        {
            faults.Add(node.Place, $"{node.Name} holds one value, written {node.Name}=…");
        }
    }

    /// <summary>
    /// A record item starts from a fresh object, unlike a record field. For other items the node's
    /// name is the value, and "item" is only the name that faults show.
    /// </summary>
    void ReadItem(Type element, TextNode item, Transform? from, List<object?> into)
    {
        if (item.Kind != NodeKind.Item)
        {
            faults.Add(item.Place, $"'{item.Name}' is no item of a list");
        }
        else if (StoredFields.IsRecord(element))
        {
            object record = Make(element);
            Fill(record, item, from);
            into.Add(record);
        }
        else if (TryRead(element, new TextField("item", item.Name, item.Place), from, out object? value))
        {
            into.Add(value);
        }
    }

    /// <summary>
    /// Private constructors will do, but a class needs one without parameters, or this throws.
    /// </summary>
    static object Make(Type type) => Activator.CreateInstance(type, nonPublic: true)!;
}
