namespace Engine;

/// <summary>An object's place in the tree and in space, and on a canvas its rectangle. Every object has one.</summary>
public sealed partial class Transform : Component
{
    readonly List<Transform> _children = [];

    public Transform? Parent { get; private set; }

    public Transform Root => Parent == null ? this : Parent.Root;

    internal List<Transform> Children => _children;

    public int Count => _children.Count;

    public Transform this[int child] => _children[child];

    /// <summary>The place among its siblings: setting it takes the object out, then puts it in there, or at the nearer end.</summary>
    public int Index
    {
        get => Math.Max(0, Siblings.IndexOf(this));
        set
        {
            List<Transform> siblings = Siblings;
            if (!siblings.Remove(this)) return;

            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            ComponentLife.NoteChange();
            NoteAmongSiblings();
        }
    }

    // Templates at the top have no siblings.
    List<Transform> Siblings => Parent != null ? Parent._children : Owner.IsTemplate ? [] : Scene.Tops;

    public bool IsBelow(Transform other)
    {
        for (Transform? at = Parent; at != null; at = at.Parent)
            if (at == other) return true;
        return false;
    }

    /// <summary>
    /// Without a parent it goes to the top. Keeping the place in the world changes the local one, below a scaled canvas
    /// its scale too; canvas code nearly always wants the local one kept.
    /// </summary>
    public void SetParent(Transform? parent, bool keepPlace = true)
    {
        if (!IsAlive(this)) throw new InvalidOperationException($"{this} has been destroyed and can't move");
        CheckParent(parent);
        if (ReferenceEquals(parent, Parent)) return;

        Matrix place = ToWorld;
        Quaternion rotation = Rotation;
        Leave();
        Enter(parent);
        if (keepPlace) PlaceAt(place, rotation);
        Owner.UpdateActivity();
    }

    void CheckParent(Transform? parent)
    {
        if (ReferenceEquals(parent, null)) return;
        if (!IsAlive(parent)) throw new InvalidOperationException($"{this} can't go below {parent}, which has been destroyed");
        if (parent == this || parent.IsBelow(this)) throw new InvalidOperationException($"{this} can't go below itself, to {parent}");
        if (parent.Owner.IsTemplate != Owner.IsTemplate) throw new InvalidOperationException($"{this} can't go below {parent}: only one of them is a template");
    }

    /// <summary>Puts an object that is in no list yet behind its new siblings.</summary>
    internal void Enter(Transform? parent)
    {
        CheckParent(parent);
        Parent = parent;
        Siblings.Add(this);
        ForgetRect();
        NoteAmongSiblings();
    }

    /// <summary>Tells the canvas that a rectangle has other ones below it, or in another order.</summary>
    internal static Action<Transform>? ChildrenChanged;

    internal void NoteAmongSiblings()
    {
        if (Parent != null && Parent._isRectangle && Parent.Owner.ActiveInScene) ChildrenChanged?.Invoke(Parent);
    }

    internal void Leave()
    {
        NoteAmongSiblings();
        Siblings.Remove(this);
        ComponentLife.NoteChange();
    }

    /// <summary>By its path, as "A/B/C"; finds inactive ones too.</summary>
    [return: Living]
    public Transform? Find(string path) => path != "" ? Find(path.AsSpan()) : this.Living();

    Transform? Find(ReadOnlySpan<char> path)
    {
        int slash = path.IndexOf('/');
        ReadOnlySpan<char> name = slash < 0 ? path : path[..slash];
        foreach (Transform child in _children)
        {
            if (!name.SequenceEqual(child.Name)) continue;
            if (slash < 0) return child;

            // siblings may share a name
            Transform? found = child.Find(path[(slash + 1)..]);
            if (found != null) return found;
        }
        return null;
    }

    /// <summary>The component on the object at that path. Throws if either is missing.</summary>
    public T Child<T>(string path) where T : class
    {
        Transform? child = Find(path);
        if (child == null) throw new InvalidOperationException($"{this} has no child \"{path}\"");

        return child.Owner.GetComponent<T>() ?? throw new InvalidOperationException($"\"{path}\" below {this} has no {typeof(T).Name}");
    }

    /// <summary>The first of that name at any depth, active or not: a bone of a skeleton.</summary>
    [return: Living]
    public Transform? FindBelow(string name)
    {
        foreach (Transform child in _children)
        {
            if (child.Name == name) return child;
            if (child.FindBelow(name) is { } found) return found;
        }
        return null;
    }
}
