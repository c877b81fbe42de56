using Engine;

namespace VTPublic.YhSdk;

/// <summary>The object on which the SDK's components live. It outlives the scenes.</summary>
public static class ComponentFactory
{
    public enum IfNotExist { AddNew, ReturnNull }

    public const string GameObjectName = "EngineYunheSDKPlugin";

    static SceneObject? yunheGameObject;

    public static SceneObject YunheGameObject => yunheGameObject.Living() ?? (yunheGameObject = new SceneObject(GameObjectName) { KeepOverLoads = true });

    [return: Living]
    public static T? GetComponent<T>(IfNotExist ifNotExist = IfNotExist.AddNew) where T : Component =>
        ifNotExist == IfNotExist.AddNew ? YunheGameObject.GetOrAdd<T>() : YunheGameObject.GetComponent<T>();

    public static T AddComponent<T>() where T : Component => YunheGameObject.AddComponent<T>();
}
