namespace Q7B3.UI;

public enum LinkDataType { Component = 0, Event = 1, ChildUILink = 2 }

/// <summary>An entry of a <see cref="UILink"/>, as authoring tools list and check it.</summary>
public interface ILinkData
{
    LinkDataType dataType { get; }
    string GetGameObjectName();
    bool IsMissRequire();
}
