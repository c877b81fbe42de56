/*
 * Models scene objects that create, own and drive their components.
 */
namespace Host;

/// <summary>Base of what lives on a scene object; script classes extend it.</summary>
public class Component
{
    public SceneObject Owner = null!;
    public virtual void OnCreated() { }
    public virtual void OnFrame() { }
    public virtual void OnFocus(bool focused) { }
}

public class SceneObject(string name)
{
    public string Name = name;
    public readonly List<Component> Components = [];

    public T AddComponent<T>() where T : Component, new()
    {
        // Owner is set after T's constructor but before OnCreated, so only the latter can use it.
        var added = new T { Owner = this };
        Components.Add(added);
        added.OnCreated();
        return added;
    }

    public T? GetComponent<T>() where T : Component => Components.OfType<T>().FirstOrDefault();

    /// <summary>
    /// A component that adds another during OnFrame makes this enumeration throw.
    /// </summary>
    public void Frame() { foreach (Component component in Components) component.OnFrame(); }
}
