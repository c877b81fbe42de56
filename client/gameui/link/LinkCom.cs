using Engine;

namespace Q7B3.UI;

/// <summary>A component that the logic fetches, by place or by name.</summary>
[Stored]
public class LinkCom : ILinkData
{
    public string name = "";
    public Component? com;
    /// <summary>A note of the author.</summary>
    public string summary = "";

    public LinkDataType dataType => LinkDataType.Component;

    public string GetGameObjectName() => com.Living()?.Name ?? "";

    public bool IsMissRequire() => com == null;

    /// <summary>What else the author may pick on the same object.</summary>
    public IEnumerable<(string, Component)> GetComponents()
        => com.Living()?.Owner.GetComponents<Component>().Select(found => (found.GetType().Name, found)) ?? [];
}
