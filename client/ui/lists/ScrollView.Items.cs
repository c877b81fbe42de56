using Engine;

namespace VTPublic.UI;

// Item views: where they come from, where they go, and whole rows of them at either end
public abstract partial class ScrollView
{
    // Where views wait: active, but far from any screen
    static readonly Vector3 Away = new(999999, 999999, 999999);

    Transform? itemPoolTrans;

    Transform Pool
    {
        get
        {
            if (itemPoolTrans != null) return itemPoolTrans;

            itemPoolTrans = new SceneObject("ItemPool", Transform).Transform;
            itemPoolTrans.LocalPosition = Away;
            return itemPoolTrans;
        }
    }

    string defaultItemName = "";

    // By template: first the one that is copied, then spare views
    readonly Dictionary<string, List<Transform>> itemPrefabsDict = [];

    /// <summary>Spare views that are kept of each template.</summary>
    public int ReuseSize = 5;

    void ReplaceTemplates(List<SceneObject> goPrefabs)
    {
        foreach (List<Transform> views in itemPrefabsDict.Values)
            foreach (Transform view in views) DestroyNow(view.Owner);
        itemPrefabsDict.Clear();
        defaultItemName = goPrefabs[0].Name;
        AddItemInPool(goPrefabs);
    }

    public virtual void AddItemInPool(List<SceneObject> goPrefabs)
    {
        foreach (SceneObject template in goPrefabs)
        {
            SceneObject copy = Copy(template, Pool);
            if (copy.GetComponent<ReuseObject>() == null) copy.AddComponent<ReuseObject>().reuseName = template.Name;
            if (copy.GetComponent<LayoutElement>() == null)
            {
                Rect rect = copy.Transform.Rect;
                copy.AddComponent<LayoutElement>().Preferred = new Vector2(rect.width, rect.height);
            }
            itemPrefabsDict[template.Name] = [copy.Transform];
        }
    }

    /// <summary>A spare view or a new one.</summary>
    Transform? TakeView(int itemIdx)
    {
        string name = GetPrefabNameByIndex != null ? GetPrefabNameByIndex(itemIdx) : defaultItemName;
        if (!itemPrefabsDict.TryGetValue(name, out List<Transform>? views))
        {
            EngineLog.LogErrorFormat("Item {0} wants the template {1}, which the list does not have", itemIdx, name);
            return null;
        }
        if (views.Count < 2) return Copy(views[0].Owner, Pool).Transform;

        Transform view = views[^1];
        views.RemoveAt(views.Count - 1);
        return view;
    }

    Transform? InstantiateNextItem(int itemIdx)
    {
        Transform? view = TakeView(itemIdx);
        if (view == null) return null;

        CallDataFun(itemIdx, view);
        view.SetParent(m_Content, keepPlace: false);
        view.Owner.Active = true;
        return view;
    }

    public virtual void CallDataFun(int idx, Transform trans) => SetDataFunc?.Invoke(idx, trans);

    /// <summary>Runs whenever a view has got an item and is seen with it.</summary>
    protected virtual void OnShown(int index, Transform view) { }

    /// <summary>Runs before a view leaves the list.</summary>
    protected virtual void OnLeft(Transform view) { }

    void ReturnGmeObjectToDict(Transform view)
    {
        OnLeft(view);
        ReuseObject? mark = view.Owner.GetComponent<ReuseObject>();
        if (mark == null || !itemPrefabsDict.TryGetValue(mark.reuseName, out List<Transform>? views))
        {
            // Among the views it would count as an item. It may be the template, so it lives on.
            EngineLog.LogFormat("{0} was not made by the list {1}, and is put aside", view.Name, Name);
            view.SetParent(Pool, keepPlace: false);
            return;
        }
        DelPoolInItem?.Invoke(view);
        if (views.Count > ReuseSize)
        {
            DestroyNow(view.Owner);
            return;
        }
        views.Add(view);
        view.SetParent(Pool, keepPlace: false);
    }

    /// <summary>The item that an endless list shows at a place beyond its ends.</summary>
    public int FilterItemIdx(int itemIdx) => IsCycled && TotalCount > 0 ? (itemIdx % TotalCount + TotalCount) % TotalCount : itemIdx;

    // What adding a row answers when the data ends there
    protected const float NoMore = -1;

    /// <summary>Adds the rest of the last row or a new one. Answers its size, 0 if nothing could be added.</summary>
    protected float NewItemAtEnd()
    {
        if (m_Content == null || TotalCount <= 0) return 0;
        if (!IsCycled && itemTypeEnd >= TotalCount) return NoMore;

        float size = 0;
        int count = contentConstraintCount - m_Content.Count % contentConstraintCount;
        while (count-- > 0 && (IsCycled || itemTypeEnd < TotalCount))
        {
            int index = FilterItemIdx(itemTypeEnd);
            Transform? view = InstantiateNextItem(index);
            if (view == null) return 0;

            itemTypeEnd++;
            size = Math.Max(size, GetSize(view));
            OnShown(index, view);
        }
        threshold = Math.Max(threshold, Margin * size);
        return size;
    }

    /// <summary>Adds a whole row; those that are seen stay in their place. Answers like <see cref="NewItemAtEnd"/>.</summary>
    protected float NewItemAtStart()
    {
        if (m_Content == null || TotalCount <= 0) return 0;
        if (!IsCycled && itemTypeStart < contentConstraintCount) return NoMore;

        float size = 0;
        for (int count = contentConstraintCount; count > 0; count--)
        {
            int index = FilterItemIdx(itemTypeStart - 1);
            Transform? view = InstantiateNextItem(index);
            if (view == null) return 0;

            itemTypeStart--;
            view.Index = 0;
            size = Math.Max(size, GetSize(view));
            OnShown(index, view);
        }
        threshold = Math.Max(threshold, Margin * size);
        ShiftContent(size);
        return size;
    }

    /// <summary>Makes up for rows that came or went at the start, also for a drag under way.</summary>
    void ShiftContent(float size)
    {
        Vector2 way = GetVector(size);
        m_Content!.AnchoredPosition += way;
        m_PrevPosition += way;
        m_ContentStartPosition += way;
    }

    /// <summary>Takes away the first row. Answers its size.</summary>
    protected float DeleteItemAtStart()
    {
        if (m_Content == null) return 0;

        float size = 0;
        for (int count = contentConstraintCount; count > 0 && m_Content.Count > 0; count--)
        {
            size = Math.Max(size, GetSize(m_Content[0]));
            ReturnGmeObjectToDict(m_Content[0]);
            itemTypeStart++;
        }
        ShiftContent(-size);
        return size;
    }

    /// <summary>Takes away the last row, which may be a part of one. Answers like <see cref="DeleteItemAtStart"/>.</summary>
    protected float DeleteItemAtEnd()
    {
        if (m_Content == null) return 0;

        float size = 0;
        while (m_Content.Count > 0)
        {
            Transform last = m_Content[^1];
            size = Math.Max(size, GetSize(last));
            ReturnGmeObjectToDict(last);
            itemTypeEnd--;
            if (itemTypeEnd % contentConstraintCount == 0) break;
        }
        return size;
    }
}
