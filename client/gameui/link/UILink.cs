using Engine;

namespace Q7B3.UI;

/// <summary>
/// The logic's way to the parts of a template: components, events, parts with a link of their own, and animations.
/// The logic knows them by their place in these lists, so the order is part of what a template promises.
/// </summary>
public partial class UILink : Component, ILink
{
    // For authoring tools
    public bool autoRefLink = true;
    public bool dynamicInstance;
    [Stored] string m_UIType = "";
    [Stored] bool m_SelfGeneraterUIBaseValue;

    public string UIType { get => m_UIType; set => m_UIType = value; }
    public bool generaterUIBase { get => m_SelfGeneraterUIBaseValue; set => m_SelfGeneraterUIBaseValue = value; }

    // For the logic
    public string UIName = "";
    public string onShowSoundBankEvent = "";
    public string onHideSoundBankEvent = "";
    public bool isRoot;

    public List<LinkCom> links = [];
    public List<LinkEvent> linkEvents = [];
    public List<UILink> childUILinks = [];

    public SceneObject gameObject => Owner;

    /// <summary>Does nothing; the links of models do.</summary>
    public void AddLink(SceneObject gameobject) { }

    object? m_UIController;

    public void SetUIController(object? controller) => m_UIController = controller;

    public object? GetUIController() => m_UIController;

    protected override void OnCreated() => GetAllClip();

    protected override void OnDestroyed() => m_UIController = null;

    /// <summary>A component of another kind, or none, is logged, as is a place outside the list.</summary>
    public T? Get<T>(int idx) where T : class
    {
        if (idx < 0 || idx >= links.Count)
        {
            EngineLog.LogError($"TSName:{Name} UILink::GetWithIndex异常，Index越界！！Index：{idx} LinkCount:{links.Count}! 检查预制体是否被保存 或 使用的预制体变体未变更");
            return null;
        }

        Component? com = links[idx].com;
        if (com.Living()?.As<T>() is { } found) return found;

        string kind = com.Living()?.GetType().FullName ?? "null";
        EngineLog.LogError($"UILink::获取组件引用失败!!当前Link:{Transform} Link存储的ComType:{kind},需要的ComType:{typeof(T).FullName}");
        return null;
    }

    /// <summary>The first link of this name counts, whatever its component is.</summary>
    public T? Get<T>(string name) where T : class => FindCom(name).Living()?.As<T>();

    public Transform? GetTS(string name) => FindCom(name).Living()?.Transform;

    Component? FindCom(string name)
    {
        foreach (LinkCom link in links)
            if (link.name == name) return link.com;
        return null;
    }

    public SceneObject? GetGo(int idx)
    {
        Component? com = idx >= 0 && idx < links.Count ? links[idx].com : null;
        return com.Living()?.Owner;
    }

    public UILink? GetBaseLink(int index) => index >= 0 && index < childUILinks.Count ? childUILinks[index] : null;

    public UILink? GetOtherLink(int index) => GetBaseLink(index);

    /// <summary>By the name of its object.</summary>
    public UILink? GetBaseLink(string name)
    {
        foreach (UILink child in childUILinks)
            if (child != null && child.Name == name) return child;
        return null;
    }
}
