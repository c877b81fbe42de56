using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>A named place in the scene for components; what it does lies in them.</summary>
public sealed class SceneObject : EngineObject
{
    // A template, or an object that is being destroyed, is outside the scenes.
    bool _inScene;
    bool _ending;       // on its way out, while its hooks still run
    bool _active = true;
    bool _keepOverLoads;

    public SceneObject(string name, Transform? parent = null) : this(name, inScene: true, parent) { }

    SceneObject(string name, bool inScene, Transform? parent)
    {
        Name = name;
        _inScene = inScene;
        Transform = new Transform { Owner = this };
        Components.Add(Transform);
        Transform.Enter(parent);
        RefreshActivity();
    }

    /// <summary>An object outside the scenes: its components get no hooks until a copy of it lives.</summary>
    internal static SceneObject NewTemplate(string name, Transform? parent = null) => new(name, inScene: false, parent);

    internal List<Component> Components { get; } = [];

    public Transform Transform { get; }

    public int Layer { get; set; }

    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value) return;

            _active = value;
            UpdateActivity();
            Transform.NoteAmongSiblings();
        }
    }

    /// <summary>Active, and so is everything above it.</summary>
    public bool ActiveInScene { get; private set; }

    /// <summary>Runs the hooks of whatever came alive or was switched off.</summary>
    internal void UpdateActivity()
    {
        if (RefreshActivity()) ComponentLife.Settle([this]);
    }

    bool RefreshActivity()
    {
        bool active = _inScene && !_ending && _active && IsAlive(this) && (Transform.Parent == null || Transform.Parent.Owner.ActiveInScene);
        if (active == ActiveInScene) return false;

        ActiveInScene = active;
        for (int i = 0; i < Transform.Count; i++) Transform[i].Owner.RefreshActivity();
        return true;
    }

    internal bool IsTemplate => !_inScene;

    /// <summary>Puts a template tree into the scene. Its hooks are still to run.</summary>
    internal void EnterScene(Transform? parent)
    {
        MarkInScene();
        Transform.Enter(parent);
        RefreshActivity();
    }

    void MarkInScene()
    {
        _inScene = true;
        for (int i = 0; i < Transform.Count; i++) Transform[i].Owner.MarkInScene();
    }

    /// <summary>Whether a scene change spares the object. Holds for the whole tree that it is in.</summary>
    public bool KeepOverLoads
    {
        get => Transform.Root.Owner._keepOverLoads;
        set => Transform.Root.Owner._keepOverLoads = value;
    }

    public T AddComponent<T>() where T : Component => AddComponent(typeof(T)).As<T>()!;

    /// <summary>The component's first hooks run inside.</summary>
    public Component AddComponent(Type type)
    {
        if (!typeof(Component).IsAssignableFrom(type) || type.IsAbstract || type == typeof(Transform))
            throw new ArgumentException($"{type} can't be added to {this}", nameof(type));
        if (!IsAlive(this)) throw new InvalidOperationException($"{this} has been destroyed; it gets no {type.Name}");

        Component component = Make(type).Standing;
        component.Owner = this;
        if (component.Guest != null) component.Guest.Owner = this;
        Components.Add(component);
        if (component.IsOnCanvas) Transform.BecomeRectangle();
        if (ActiveInScene) ComponentLife.Settle(component);
        return component;
    }

    /// <summary>What the constructor throws reaches the caller as it is.</summary>
    static Component Make(Type type)
    {
        try
        {
            return (Component)Activator.CreateInstance(type, nonPublic: true)!;
        }
        catch (TargetInvocationException error)
        {
            ExceptionDispatchInfo.Throw(error.InnerException!);
            throw;
        }
    }

    /// <summary>The object's component of that class, which is added if there is none.</summary>
    public T GetOrAdd<T>() where T : Component => GetComponent<T>() ?? AddComponent<T>();

    internal void Drop(Component component)
    {
        Components.Remove(component);
        ComponentLife.NoteChange();
        Hooks.NoteDestroyed();
    }

    /// <summary>By class or interface; the first in the order in which they were added.</summary>
    [return: Living]
    public T? GetComponent<T>() where T : class
    {
        foreach (Component component in Components)
            if (component.As<T>() is { } found) return found;
        return null;
    }

    [return: Living]
    public Component? GetComponent(Type type)
    {
        foreach (Component component in Components)
            if (type.IsInstanceOfType(component) || type.IsInstanceOfType(component.Guest)) return component;
        return null;
    }

    /// <summary>Fills the list given, or a new one.</summary>
    public List<T> GetComponents<T>(List<T>? into = null) where T : class
    {
        into ??= [];
        into.Clear();
        AddComponentsTo(into);
        return into;
    }

    void AddComponentsTo<T>(List<T> list) where T : class
    {
        foreach (Component component in Components)
            if (component.As<T>() is { } found) list.Add(found);
    }

    /// <summary>On the object itself or the nearest one above it.</summary>
    [return: Living]
    public T? FindAbove<T>() where T : class
    {
        for (Transform? at = Transform; at != null; at = at.Parent)
            if (at.Owner.GetComponent<T>() is { } found) return found;
        return null;
    }

    /// <summary>On the object itself or the first one below it, in the order of the tree.</summary>
    [return: Living]
    public T? FindBelow<T>(bool inactive = false) where T : class
    {
        if ((inactive || ActiveInScene) && GetComponent<T>() is { } own) return own;

        for (int i = 0; i < Transform.Count; i++)
            if (Transform[i].Owner.FindBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public List<T> FindAllBelow<T>(bool inactive = false) where T : class
    {
        var all = new List<T>();
        AddAllBelowTo(all, inactive);
        return all;
    }

    internal void AddAllBelowTo<T>(List<T> all, bool inactive) where T : class
    {
        if (!inactive && !ActiveInScene) return;

        AddComponentsTo(all);
        for (int i = 0; i < Transform.Count; i++) Transform[i].Owner.AddAllBelowTo(all, inactive);
    }

    private protected override void Remove()
    {
        _ending = true;
        UpdateActivity();
        ComponentLife.End(this);
        if (!IsAlive(this)) return;    // a hook was faster

        Transform.Leave();
        MarkTreeGone();
        Hooks.NoteDestroyed();
    }

    void MarkTreeGone()
    {
        MarkGone();
        foreach (Component component in Components) component.MarkGone();
        foreach (Transform child in Transform.Children) child.Owner.MarkTreeGone();

        // So that no search answers with what is gone.
        Components.Clear();
        Transform.Children.Clear();
    }

    private protected override EngineObject MakeCopy(Transform? parent)
    {
        var copier = new Copier();
        copier.CopyTree(this, parent);
        return copier.CopyOf(this);
    }
}
