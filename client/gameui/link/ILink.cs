using Engine;

/// <summary>What the logic finds on the root of a template, be it of the interface or of a model.</summary>
public interface ILink
{
    SceneObject gameObject { get; }
    void AddLink(SceneObject gameobject);
}
