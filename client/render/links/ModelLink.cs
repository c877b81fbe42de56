using Engine;

/// <summary>The parts of a character that the game logic reaches for.</summary>
public class ModelLink : Component, ILink
{
    public List<BodySkinLink> bodySkinLinks = [];
    public List<BodyHookLink> bodyHooks = [];

    /// <summary>For the spring bones of its apparel.</summary>
    public List<ModelColliderData> colliders = [];

    readonly Dictionary<string, SceneObject> m_HookMapper = [];

    public SceneObject gameObject => Owner;

    protected override void OnCreated()
    {
        foreach (BodyHookLink hook in bodyHooks)
            if (hook.gameObject != null) m_HookMapper[hook.gameObject.Name] = hook.gameObject;
    }

    /// <summary>By the name of its object, among those that it had when it was created.</summary>
    public SceneObject? GetBodyHookObject(string hookName) => m_HookMapper.GetValueOrDefault(hookName);

    public void AddLink(SceneObject gameobject)
    {
        if (bodyHooks.Exists(hook => hook.gameObject == gameobject)) EngineLog.LogError("已经添加了重复项!");
        else bodyHooks.Add(new BodyHookLink { gameObject = gameobject });
    }
}

[Stored]
public class BodySkinLink
{
    public int key;
    public SceneObject? gameObject;
}

[Stored]
public class BodyHookLink
{
    public string? key;
    public SceneObject? gameObject;
}

[Stored]
public class ModelColliderData
{
    public string name = "";
    public SpringBoneColliderBaseJob? collider;
}
