using Engine;

namespace Client;

/// <summary>The one component of a kind that plugins reach by the name of its object. Several kinds may share an object.</summary>
static class Receiver<T> where T : Component, new()
{
    static T? _instance;

    /// <summary>Finds or makes the object, which outlives the scenes, and the component on it.</summary>
    internal static T On(string objectName)
    {
        if (_instance != null) return _instance;

        SceneObject owner = Scene.Find(objectName) ?? new SceneObject(objectName);
        owner.KeepOverLoads = true;
        return _instance = owner.GetOrAdd<T>();
    }
}
