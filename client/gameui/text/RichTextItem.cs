using Engine;

namespace Q7B3.UI;

public enum RichTextTagType
{
    None,
    Emote,
    Link,
}

/// <summary>An object within a text. The game logic derives its own kinds.</summary>
public class RichTextItem
{
    public SceneObject? m_GameObject;
    public Transform? m_RectTransform;

    public virtual bool IsQuad() => true;

    /// <summary>Makes the object that is shown.</summary>
    public virtual void InitView()
    {
        m_GameObject = new SceneObject("RichTextItem");
        m_RectTransform = m_GameObject.Transform;
    }

    public virtual void Destroy()
    {
        m_RectTransform = null;
        EngineObject.DestroyNow(m_GameObject);
        m_GameObject = null;
    }
}
