using Engine;

namespace VTPublic.UI;

// The rows that there are: whole ones come and go at either end
public abstract partial class ScrollView
{
    readonly ItemPool _pool;

    protected ScrollView() => _pool = new ItemPool(this);

    string defaultItemName = "";

    // The views in the content are those of the items from itemTypeStart up to, not including, itemTypeEnd.
    // In an endless list both run on beyond the ends.
    protected int itemTypeStart, itemTypeEnd;

    /// <summary>The item that an endless list shows at a place beyond its ends.</summary>
    public int FilterItemIdx(int itemIdx) => IsCycled && TotalCount > 0 ? (itemIdx % TotalCount + TotalCount) % TotalCount : itemIdx;

    int _timesCleared;

    Transform? InstantiateNextItem(int itemIdx)
    {
        string name = GetPrefabNameByIndex != null ? GetPrefabNameByIndex(itemIdx) : defaultItemName;
        Transform? view = _pool.Take(name);
        if (view == null)
        {
            EngineLog.LogErrorFormat("Item {0} wants the template {1}, which the list does not have", itemIdx, name);
            return null;
        }
        (int, int, int) before = (itemTypeStart, itemTypeEnd, _timesCleared);
        CallDataFun(itemIdx, view);
        if (m_Content == null || before != (itemTypeStart, itemTypeEnd, _timesCleared) || itemIdx >= TotalCount)
        {
            EngineObject.DestroyNow(view.Owner);    // the callback has changed the list, or ended it
            return null;
        }
        view.SetParent(m_Content, keepPlace: false);
        view.Owner.Active = true;
        Layout.Now(view);       // it may fit its size to what it shows
        _rowsChanged = true;
        return view;
    }

    public virtual void CallDataFun(int idx, Transform trans) => SetDataFunc?.Invoke(idx, trans);

    /// <summary>Runs whenever a view has got an item and is seen with it.</summary>
    protected virtual void OnShown(int index, Transform view) { }

    /// <summary>Runs before a view leaves the list.</summary>
    protected virtual void OnLeft(Transform view) { }

    void BindAll()
    {
        for (int i = 0; i < GetContentCount(); i++)
        {
            int index = FilterItemIdx(itemTypeStart + i);
            Transform view = m_Content![i];
            CallDataFun(index, view);
            if (view == null || view.Parent != m_Content) continue;     // the callback has emptied the list

            Layout.Now(view);
            OnShown(index, view);
        }
    }

    void ReturnGmeObjectToDict(Transform view)
    {
        OnLeft(view);
        _rowsChanged = true;
        if (_pool.Made(view))
        {
            DelPoolInItem?.Invoke(view);
            _pool.Return(view, ReuseSize);
            return;
        }
        // Among the views it would count as an item. It may be the template, so it lives on.
        EngineLog.LogFormat("{0} was not made by the list {1}, and is put aside", view.Name, Name);
        _pool.PutAside(view);
    }

    // What adding a row answers when the data ends there
    protected const float NoMore = -1;

    bool HasMore => IsCycled || itemTypeEnd < TotalCount;

    /// <summary>Items that came since have room in the last row.</summary>
    bool IsLastRowShort => HasMore && m_Content!.Count % contentConstraintCount != 0;

    /// <summary>Adds the rest of the last row or a new one. Answers its size, 0 if nothing could be added.</summary>
    protected float NewItemAtEnd()
    {
        if (m_Content == null || TotalCount <= 0) return 0;
        if (!HasMore) return NoMore;

        float size = 0;
        int count = contentConstraintCount - m_Content.Count % contentConstraintCount;
        while (count-- > 0 && HasMore)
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
        m_Content.AnchoredPosition += GetVector(size);
        return size;
    }

    /// <summary>Takes away the first row; the others stay in their place. Answers its size.</summary>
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
        m_Content.AnchoredPosition -= GetVector(size);
        return size;
    }

    /// <summary>Takes away the last row, which may be a part of one. Answers its size.</summary>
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

    // Rows go once they are one and a half rows outside the view, so that small moves to and fro cost nothing
    const float Margin = 1.5f;

    // Units; follows the largest row that there ever was
    float threshold;

    // Views came, went or got another item since the last layout
    bool _rowsChanged;

    // Where both were when the last pass was through
    (Bounds View, Bounds Content) _filled;

    // Two are enough, but for rows that turn out smaller than they said
    const int MostPasses = 10;

    /// <summary>The one place that keeps the view filled: rows come and go until nothing changes.</summary>
    void FillView()
    {
        if (m_Content == null || !App.Running) return;

        if (_rowsChanged) LayOut();
        UpdateBounds(false);
        if (FillsSlowly || (!_rowsChanged && m_ViewBounds == _filled.View && m_ContentBounds == _filled.Content)) return;

        for (int pass = 0; pass < MostPasses && UpdateItems(m_ViewBounds, m_ContentBounds); pass++)
        {
            LayOut();
            UpdateBounds(false);
        }
        _rowsChanged = false;
        _filled = (m_ViewBounds, m_ContentBounds);
    }

    void LayOut()
    {
        if (m_Content != null) Layout.Now(m_Content);
    }

    /// <summary>
    /// Adds rows where the view would show none, and takes away those far outside. On a long way each new row takes the
    /// place of one left behind. True if anything changed.
    /// </summary>
    public virtual bool UpdateItems(Bounds viewBounds, Bounds contentBounds)
    {
        if (m_Content == null || TotalCount <= 0 || FillsSlowly) return false;

        // How far the content reaches beyond the view at either end
        Vector3 min = viewBounds.Min - contentBounds.Min, max = contentBounds.Max - viewBounds.Max;
        (float before, float behind) = Axis == 0 ? (min.x, max.x) : (max.y, min.y);
        bool changed = false;
        while (IsLastRowShort && NewItemAtEnd() > 0) changed = true;
        while (SpareAtEnd() < -Unseen && Add(NewItemAtEnd(), ref behind)) TakeFromStart();
        while (SpareAtStart() < -Unseen && Add(NewItemAtStart(), ref before)) TakeFromEnd();
        while (TakeFromStart() || TakeFromEnd()) { }
        return changed;

        // What was pulled beyond one end comes back, and needs the rows at the other
        float SpareAtStart() => before + Math.Min(0, behind);
        float SpareAtEnd() => behind + Math.Min(0, before);

        bool TakeFromStart() => SpareAtStart() > threshold && Take(DeleteItemAtStart(), ref before);
        bool TakeFromEnd() => SpareAtEnd() > threshold && Take(DeleteItemAtEnd(), ref behind);

        bool Add(float size, ref float length)
        {
            if (!(size > 0)) return false;

            length += size;
            return changed = true;
        }

        bool Take(float size, ref float length)
        {
            if (!(size > 0)) return false;

            length -= size;
            return changed = true;
        }
    }

    /// <summary>As <see cref="UpdateItems"/>, for the left or the lower edges.</summary>
    public bool UpdateBoundMin(float viewBoundsMinValue, float contentBoundMinValue)
    {
        UpdateBounds(false);
        return UpdateItems(
            Bounds.Between(WithEdge(m_ViewBounds.Min, viewBoundsMinValue), m_ViewBounds.Max),
            Bounds.Between(WithEdge(m_ContentBounds.Min, contentBoundMinValue), m_ContentBounds.Max));
    }

    /// <summary>As <see cref="UpdateItems"/>, for the right or the upper edges.</summary>
    public bool UpdateBoundMax(float viewBoundsMaxValue, float contentBoundMaxValue)
    {
        UpdateBounds(false);
        return UpdateItems(
            Bounds.Between(m_ViewBounds.Min, WithEdge(m_ViewBounds.Max, viewBoundsMaxValue)),
            Bounds.Between(m_ContentBounds.Min, WithEdge(m_ContentBounds.Max, contentBoundMaxValue)));
    }

    Vector3 WithEdge(Vector3 corner, float value) => Axis == 0 ? corner with { x = value } : corner with { y = value };
}
