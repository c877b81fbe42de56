using Engine;

public static class GameObjectExpand
{
    public static void RemoveComponentIfExists<T>(this SceneObject gameObject) where T : Component => EngineObject.Destroy(gameObject.GetComponent<T>());

    internal static T GetOrAdd<T>(this SceneObject gameObject) where T : Component
    {
        T? known = gameObject.GetComponent<T>();
        return EngineObject.IsAlive(known) ? known : gameObject.AddComponent<T>();
    }
}
