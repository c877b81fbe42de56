using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Scene objects, components and assets. A destroyed one counts as null in ==, != and conditions.</summary>
public abstract class EngineObject
{
    static readonly List<EngineObject> Doomed = [];
    static int _lastId;

    string _name = "";
    bool _gone;

    /// <summary>A component has its object's name.</summary>
    public virtual string Name
    {
        get => _name;
        set => _name = value;
    }

    public int Id { get; } = Interlocked.Increment(ref _lastId);

    /// <summary>The test for generic code, where == compares references. Objects from elsewhere live if they are not null.</summary>
    public static bool IsAlive([NotNullWhen(true)] object? o) => o is EngineObject known ? !known._gone : o is not null;

    public static bool operator ==(EngineObject? a, EngineObject? b) => ReferenceEquals(a, b) || (IsMissing(a) && IsMissing(b));

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => !IsMissing(o);

    static bool IsMissing([NotNullWhen(false)] EngineObject? o) => ReferenceEquals(o, null) || o._gone;

    /// <summary>At the end of the frame; until then the object works in full.</summary>
    public static void Destroy(EngineObject? o)
    {
        if (!IsAlive(o)) return;

        o.CheckRemoval();
        Doomed.Add(o);
    }

    public static void DestroyNow(EngineObject? o)
    {
        if (!IsAlive(o)) return;

        o.CheckRemoval();
        o.Remove();
    }

    internal static void RemoveDoomed()
    {
        // hooks may add to the list
        for (int i = 0; i < Doomed.Count; i++) DestroyNow(Doomed[i]);
        Doomed.Clear();
    }

    /// <summary>Throws for what can't go by itself.</summary>
    private protected virtual void CheckRemoval() { }

    private protected virtual void Remove() => MarkGone();

    internal void MarkGone()
    {
        if (_gone) return;

        _gone = true;
        Release();
    }

    /// <summary>Runs once, when the object is destroyed: assets give back here what the garbage collector doesn't see.</summary>
    internal virtual void Release() { }

    /// <summary>
    /// Copies an object with all below it, a component with its object, or an asset. References inside the tree lead into
    /// the copy. It keeps its local place; without a parent it stands at the top of the scene.
    /// </summary>
    public static T Copy<T>(T original, Transform? parent = null) where T : EngineObject
    {
        if (!IsAlive(original)) throw new ArgumentNullException(nameof(original), $"No {typeof(T).Name} to copy, or a destroyed one");

        return (T)original.MakeCopy(parent);
    }

    private protected virtual EngineObject MakeCopy(Transform? parent) => CopyAsset();

    /// <summary>Assets that hold more than stored fields copy it here.</summary>
    internal virtual EngineObject CopyAsset()
    {
        var copy = (EngineObject)Activator.CreateInstance(GetType(), nonPublic: true)!;
        copy.Name = Name;
        new Copier().CopyFields(this, copy);
        return copy;
    }

    public override string ToString() => $"{Name} ({GetType().Name})";
}
