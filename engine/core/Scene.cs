namespace Engine;

public static class Scene
{
    public static string Active { get; } = default!;
    // at the frame's end; from the open bundles, then the built-in one
    public static SceneLoad Load(string name) => throw new NotImplementedException();
    // active ones; the whole name first, then read as a path
    public static SceneObject? Find(string name) => throw new NotImplementedException();
    public static T? FindComponent<T>() where T : class => throw new NotImplementedException();
    public static List<T> FindComponents<T>() where T : class => throw new NotImplementedException();
    public static event Action<string>? Loaded;
    public static string Dump(SceneObject? from = null) => throw new NotImplementedException();
}

public sealed class SceneLoad : IWait
{
    public bool Done { get; } = default!;
    public float Progress { get; } = default!;
}

public static class Layers
{
    public static int Number(string name) => throw new NotImplementedException();
    public static int Mask(params string[] names) => throw new NotImplementedException();
}
