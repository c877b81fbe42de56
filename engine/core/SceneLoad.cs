namespace Engine;

/// <summary>A scene change on its way; a task can wait for it.</summary>
public sealed class SceneLoad : IWait
{
    internal SceneLoad(string name) => Name = name;

    internal string Name { get; }

    /// <summary>Also when the scene was not found; the log says so.</summary>
    public bool Done { get; private set; }

    internal void Finish() => Done = true;
}
