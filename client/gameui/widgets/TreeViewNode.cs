using Engine;

/// <summary>A node of a tree that folds. Its objects need not lie below each other; mostly they are rows of one list.</summary>
public class TreeViewNode : Component
{
    [Stored] bool m_IsShowSelf = true;
    [Stored] TreeViewNode? m_ParentNode;
    [Stored] List<TreeViewNode> m_ChildNodeList = [];

    public void SetParent(TreeViewNode? parent) => m_ParentNode = parent;

    public void AddChildNode(TreeViewNode child)
    {
        child.SetParent(this);
        m_ChildNodeList.Add(child);
    }

    public int GetChildCount() => m_ChildNodeList.Count;

    /// <summary>A root is always shown.</summary>
    public bool IsShow() => m_ParentNode == null || (m_IsShowSelf && m_ParentNode.IsShow());

    public void ShowSelf(bool isShow)
    {
        m_IsShowSelf = isShow;
        ShowIterate(isShow);
    }

    /// <summary>Only the flags of the nodes decide what is seen.</summary>
    public void ShowIterate(bool isShow)
    {
        Owner.Active = IsShow();
        foreach (TreeViewNode child in m_ChildNodeList) child.ShowIterate(isShow && m_IsShowSelf);
    }

    /// <summary>Folds or unfolds one level.</summary>
    public void ShowChild(bool isShow)
    {
        foreach (TreeViewNode child in m_ChildNodeList) child.ShowSelf(isShow);
    }

    public void RemoveChildNode(TreeViewNode child)
    {
        if (m_ChildNodeList.Remove(child)) Destroy(child.Owner);
    }

    public void ClearChild()
    {
        foreach (TreeViewNode child in m_ChildNodeList)
        {
            child.ClearChild();
            Destroy(child.Owner);
        }
        m_ChildNodeList.Clear();
    }

    /// <summary>Each node before its children.</summary>
    public void SortTreeIntoList(List<TreeViewNode> list)
    {
        list.Add(this);
        foreach (TreeViewNode child in m_ChildNodeList) child.SortTreeIntoList(list);
    }
}
