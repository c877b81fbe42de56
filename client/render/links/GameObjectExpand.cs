/*
 * Looks up a scene object's component by type and destroys it.
 */
using Engine;

public static class GameObjectExpand
{
    public static void RemoveComponentIfExists<T>(this SceneObject gameObject) where T : Component => EngineObject.Destroy(gameObject.GetComponent<T>());
}
