using System.Runtime.InteropServices;

namespace Engine;

/// <summary>All living objects. One scene is open at a time; objects marked KeepOverLoads outlive it.</summary>
public static class Scene
{
    static SceneLoad? _asked;

    internal static List<Transform> Tops { get; } = [];

    /// <summary>The name that it was loaded by.</summary>
    public static string Active { get; private set; } = "";

    /// <summary>Raised with the scene's name, after its objects have come alive.</summary>
    public static event Action<string>? Loaded;

    /// <summary>Changes the scene when the frame ends. It comes from the open bundles, else from the built-in one.</summary>
    public static SceneLoad Load(string name)
    {
        _asked?.Finish();    // only the last one counts
        return _asked = new SceneLoad(name);
    }

    internal static bool IsChanging => _asked != null;

    internal static void Change()
    {
        if (_asked is not { } load) return;

        _asked = null;
        SceneObject? template = Bundle.FindScene(load.Name);
        if (template == null) EngineLog.LogError($"No open bundle has the scene \"{load.Name}\"");
        else Open(load.Name, template);
        load.Finish();
    }

    /// <summary>The template holds the scene's top objects.</summary>
    static void Open(string name, SceneObject template)
    {
        Clear(keepSome: true);
        Active = name;
        SceneObject copy = new Copier().CopyTemplate(template);
        var tops = new List<SceneObject>();
        while (copy.Transform.Count > 0)
        {
            SceneObject top = copy.Transform[0].Owner;
            top.Transform.Leave();
            top.EnterScene(null);
            tops.Add(top);
        }
        ComponentLife.Settle(CollectionsMarshal.AsSpan(tops));
        foreach (Action<string> listener in Delegate.EnumerateInvocationList(Loaded)) Hooks.Call(() => listener(name));
    }

    /// <summary>Destroys what stands in the scene, hooks included.</summary>
    static void Clear(bool keepSome)
    {
        // sought anew each time, since hooks may add and destroy others
        Transform? next;
        while ((next = Tops.Find(top => !keepSome || !top.Owner.KeepOverLoads)) != null) EngineObject.DestroyNow(next.Owner);
        EngineObject.RemoveDoomed();
        Hooks.DropDestroyed();
    }

    internal static void Close()
    {
        Clear(keepSome: false);
        _asked = null;
        Active = "";
        Loaded = null;
    }

    /// <summary>Finds active objects: by the whole name first, then as a path such as "UIRoot/Canvas".</summary>
    [return: Living]
    public static SceneObject? Find(string name)
    {
        if (FindNamed(Tops, name) is { } found) return found;

        int slash = name.IndexOf('/');
        if (slash < 0) return null;

        SceneObject? below = FindNamed(Tops, name[..slash])?.Transform.Find(name[(slash + 1)..])?.Owner;
        return below != null && below.ActiveInScene ? below : null;
    }

    [return: Living]
    static SceneObject? FindNamed(List<Transform> among, string name)
    {
        foreach (Transform transform in among)
        {
            if (!transform.Owner.ActiveInScene) continue;
            if (transform.Name == name) return transform.Owner;

            if (FindNamed(transform.Children, name) is { } below) return below;
        }
        return null;
    }

    /// <summary>The first one on an active object, by class or interface.</summary>
    [return: Living]
    public static T? FindComponent<T>() where T : class
    {
        foreach (Transform top in Tops)
            if (top.Owner.FindBelow<T>() is { } found) return found;
        return null;
    }

    public static List<T> FindComponents<T>() where T : class => FindComponents(new List<T>());

    /// <param name="all">Is filled anew.</param>
    public static List<T> FindComponents<T>(List<T> all) where T : class
    {
        all.Clear();
        foreach (Transform top in Tops) top.Owner.AddAllBelowTo(all, inactive: false);
        return all;
    }

    /// <summary>The living tree in the text form of templates; without an object, all of them.</summary>
    public static string Dump(SceneObject? from = null) => TemplateWriter.Write(from != null ? [from] : Tops.Select(t => t.Owner));
}
