using Engine;

namespace VTPublic.YhSdk;

/// <summary>The object on which the SDK's components live. It outlives the scenes.</summary>
public static class ComponentFactory
{
    public enum IfNotExist { AddNew, ReturnNull }

    public const string GameObjectName = "EngineYunheSDKPlugin";

    static SceneObject? yunheGameObject;

    public static SceneObject YunheGameObject => yunheGameObject != null ? yunheGameObject : yunheGameObject = new SceneObject(GameObjectName) { KeepOverLoads = true };

    public static T? GetComponent<T>(IfNotExist ifNotExist = IfNotExist.AddNew) where T : Component
    {
        T? found = YunheGameObject.GetComponent<T>();
        return found == null && ifNotExist == IfNotExist.AddNew ? AddComponent<T>() : found;
    }

    public static T AddComponent<T>() where T : Component => YunheGameObject.AddComponent<T>();
}
