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
    /// <summary>For the subclasses to share.</summary>
    public static object[] m_TagInfo = new object[3];

    // What it was made for
    public RichTextTagType m_TagType;
    public int m_TagID;
    public string m_TagParams = "";
    public int m_FontSize;

    public SceneObject? m_GameObject;
    public Transform? m_RectTransform;
    public int m_StartIndex;

    /// <summary>The characters of the source text that it stands for.</summary>
    public int m_TagTextLenght;

    /// <summary>How far the view reaches below its placeholder.</summary>
    public int m_OffSetY = 9;

    /// <summary>From the lower left corner of the text's rectangle.</summary>
    public Vector3 m_StartPosition;

    public List<Vector4> m_BoundList = [];

    /// <summary>Its placeholder was drawn.</summary>
    public bool m_Valid;

    /// <summary>The placeholder; the view stands at its first character.</summary>
    public string m_PopulateText = "";

    public RichTextTagType GetTagType() => m_TagType;
    public string GetPopulateText() => m_PopulateText;
    public int GetTagTextLen() => m_TagTextLenght;
    public bool GetValid() => m_Valid;
    public void SetValid(bool valid) => m_Valid = valid;

    /// <summary>Whether its view takes the place of the placeholder's first character.</summary>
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

    public void SetStartPosition(Vector3 position) => m_StartPosition = position - new Vector3(0, m_OffSetY);

    public void SetToRichText(Transform transform)
    {
        if (m_GameObject == null) return;

        SetParent(transform);
        SetPosition(m_StartPosition);
    }

    public void SetParent(Transform parent)
    {
        if (m_RectTransform == null) return;

        m_RectTransform.SetParent(parent, false);
        (m_RectTransform.LocalScale, m_RectTransform.LocalRotation) = (Vector3.one, Quaternion.identity);
        m_RectTransform.Pivot = m_RectTransform.AnchorMin = m_RectTransform.AnchorMax = Vector2.zero;
    }

    public void SetPosition(Vector3 position)
    {
        if (m_RectTransform == null) return;

        m_RectTransform.LocalPosition = position;       // for its depth
        m_RectTransform.AnchoredPosition = position;
    }
}

public class RichTextLinkItem : RichTextItem;
