namespace Engine;

public sealed class SceneObject : EngineObject
{
    public SceneObject(string name, Transform? parent = null) => throw new NotImplementedException();
    /// <summary>An object outside the scenes: its components get no hooks until a copy of it lives.</summary>
    internal static SceneObject NewTemplate(string name, Transform? parent = null) => throw new NotImplementedException();
    public Transform Transform { get; } = default!;
    public bool Active { get; set; } = default!;
    public bool ActiveInScene { get; } = default!;
    public int Layer { get; set; } = default!;
    // holds for the whole tree it is in
    public bool KeepOverLoads { get; set; } = default!;
    public T AddComponent<T>() where T : Component => throw new NotImplementedException();
    public Component AddComponent(Type type) => throw new NotImplementedException();
    public T? GetComponent<T>() where T : class => throw new NotImplementedException();
    public Component? GetComponent(Type type) => throw new NotImplementedException();
    public List<T> GetComponents<T>(List<T>? into = null) where T : class => throw new NotImplementedException();
    public T? FindAbove<T>() where T : class => throw new NotImplementedException();
    // from the object itself on
    public T? FindBelow<T>(bool inactive = false) where T : class => throw new NotImplementedException();
    public List<T> FindAllBelow<T>(bool inactive = false) where T : class => throw new NotImplementedException();
}
