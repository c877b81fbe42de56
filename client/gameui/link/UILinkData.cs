using Engine;

namespace Q7B3.UI;

/// <summary>The part of a template that has a link of its own.</summary>
public class UILinkData : ILinkData
{
    public UILink? targetLink;

    public LinkDataType dataType => LinkDataType.ChildUILink;

    public string GetGameObjectName() => targetLink.Living()?.Name ?? "";

    public bool IsMissRequire() => targetLink == null;
}
