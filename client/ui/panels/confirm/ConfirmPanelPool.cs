using Engine;

namespace VTPublic;

/// <summary>Confirm dialogs that wait to be used again.</summary>
public static class ConfirmPanelPool
{
    static ObjectPool<SceneObject>? confirmPool;

    public static ObjectPool<SceneObject> ConfirmPool => confirmPool ??= new ObjectPool<SceneObject>(null, null);
}
