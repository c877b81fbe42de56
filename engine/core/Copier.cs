/*
 * Copies in two passes: MakeTree first builds a twin for each object and component and notes the
 * pairs in _copies, then CopyFields fills the twins. So a field can refer to something later in
 * the tree and still find its twin. CopyTree adds a third step, which brings the filled copy into
 * the scene and runs its hooks. Called alone with an empty map, as for assets, CopyFields leaves
 * references to engine objects as they are.
 */
using System.Collections;

namespace Engine;

/// <summary>Copies stored fields and whole trees. References to what was copied along lead into the copy, others stay.</summary>
sealed class Copier
{
    readonly Dictionary<EngineObject, EngineObject> _copies = [];

    /// <summary>
    /// Throws for anything that this copier hasn't copied, so the copying comes first.
    /// </summary>
    internal EngineObject CopyOf(EngineObject original) => _copies[original];

    /// <summary>The hooks of the copy run when all of it is filled.</summary>
    internal void CopyTree(SceneObject original, Transform? parent)
    {
        SceneObject copy = CopyTemplate(original);
        copy.EnterScene(parent);
        ComponentLife.Settle([copy]);
    }

    /// <summary>The copy is a template whatever the original is.</summary>
    internal SceneObject CopyTemplate(SceneObject original)
    {
        SceneObject copy = MakeTree(original, null);
        // Scene objects are left out because MakeTree has set their values already. The map must
        // not grow in this loop, or the enumeration throws.
        foreach ((EngineObject from, EngineObject to) in _copies)
            if (from is not SceneObject) CopyFields(from, to);
        return copy;
    }

    SceneObject MakeTree(SceneObject original, Transform? parent)
    {
        var copy = SceneObject.NewTemplate(original.Name, parent);
        copy.Active = original.Active;
        copy.Layer = original.Layer;
        copy.Transform.CopyPlace(original.Transform);
        _copies[original] = copy;
        _copies[original.Transform] = copy.Transform;
        for (int i = 1; i < original.Components.Count; i++)    // the first is the transform
        {
            Component component = original.Components[i], twin = copy.AddComponent((component.Guest != null ? component.Guest : component).GetType());
            twin.Enabled = component.Enabled;
            _copies[component] = twin;
            // Fields may refer to the component or to its guest, so each needs its own pair; the
            // pair also gets the guest's own fields copied.
            if (component.Guest != null) _copies[component.Guest] = twin.Guest!;
        }
        for (int i = 0; i < original.Transform.Count; i++) MakeTree(original.Transform[i].Owner, copy.Transform);
        return copy;
    }

    internal void CopyFields(object from, object to)
    {
        foreach (StoredField field in StoredFields.Of(from.GetType()))
        {
            object? value = field.Get(from);
            field.Set(to, field.IsPlain ? value : CopyValue(value, field.Get(to)));
        }
    }

    object? CopyValue(object? value, object? present)
    {
        switch (value)
        {
            case null: return null;
            // A reference to a child inside the tree becomes the child's twin; one to an object
            // outside stays shared.
            case EngineObject original: return _copies.GetValueOrDefault(original, original);
            case Curve curve: return curve.Copy();
            case IList list: return CopyList(list);
        }
        if (StoredFields.IsPlain(value.GetType())) return value;

        // A record that the owner's constructor made stays, with what it holds beside its stored fields.
        object copy = present?.GetType() == value.GetType() ? present : Activator.CreateInstance(value.GetType(), nonPublic: true)!;
        CopyFields(value, copy);
        return copy;
    }

    IList CopyList(IList list)
    {
        if (list is Array array)
        {
            var items = (Array)array.Clone();
            // The clone still holds the original's items, so null is passed as present: a record
            // reused from there would be the original's own.
            for (int i = 0; i < items.Length; i++) items.SetValue(CopyValue(array.GetValue(i), null), i);
            return items;
        }

        var copy = (IList)Activator.CreateInstance(list.GetType())!;
        foreach (object? item in list) copy.Add(CopyValue(item, null));
        return copy;
    }
}
