using System.Collections;
using Engine;

namespace VTPublic.UI;

// Whether an item is seen, and ways to bring it into view
public abstract partial class ScrollView
{
    public virtual bool ItemInView(int idx)
    {
        int start = -1, end = GetContentCount();
        return ItemInView(idx, ref start, ref end);
    }

    /// <summary>Whether the whole item is seen. Also tells the items around those that are: the last one before and the first one behind.</summary>
    public virtual bool ItemInView(int idx, ref int start, ref int end)
    {
        if (idx == -1 || m_Content == null) return false;

        UpdateViewBounds();
        start = 0;
        end = m_Content.Count;
        while (start < end && Before(BoundsOf(m_Content[start]), Axis) > Unseen) start++;
        while (end > start && Behind(BoundsOf(m_Content[end - 1]), Axis) > Unseen) end--;
        start += itemTypeStart - 1;
        end += itemTypeStart;
        return start < idx && idx < end;
    }

    /// <summary>The place of an item's view, as the viewport sees it; nothing where it has none.</summary>
    public Bounds GetBounds4Item(int index) => FindView(index) is { } view ? BoundsOf(view) : default;

    /// <summary>The view that shows an item, if one does.</summary>
    [return: Living]
    internal Transform? FindView(int index)
    {
        int child = index - itemTypeStart;
        return child >= 0 && child < GetContentCount() ? m_Content![child] : null;
    }

    internal int IndexOf(Transform view) => itemTypeStart + view.Index;

    /// <summary>Of those that are wholly seen; else of all.</summary>
    internal Transform? FirstInView()
    {
        if (IsPlaced) return FindShown(0, 1);

        int start = -1, end = 0;
        ItemInView(0, ref start, ref end);
        Transform? whole = start + 1 < end ? FindView(start + 1) : null;
        return whole.Living() ?? FindView(itemTypeStart);
    }

    /// <summary>In placed content, the first view from a place on that is not hidden; one with a control goes first.</summary>
    internal Transform? FindShown(int from, int step)
    {
        Transform? plain = null;
        for (int i = from; step != 0 && i >= 0 && i < GetContentCount(); i += step)
        {
            Transform view = m_Content![i];
            if (!view.Owner.Active) continue;
            if (view.Owner.Control() != null) return view;
            if (plain == null) plain = view;
        }
        return plain;
    }

    /// <summary>Moves the content, at once, until the whole view is seen.</summary>
    internal void Reveal(Transform view)
    {
        UpdateViewBounds();
        Bounds box = BoundsOf(view);
        m_Content!.AnchoredPosition += new Vector2(FindWayIn(box, 0), -FindWayIn(box, 1));
    }

    float FindWayIn(Bounds box, int axis) => Behind(box, axis) > 0 ? -Behind(box, axis) : Math.Max(0, Before(box, axis));

    /// <summary>Scrolls just as far as it takes to see the whole item.</summary>
    public virtual void KeepItemInView(int realIdx, float speed)
    {
        int start = -1, end = GetContentCount();
        if (!ItemInView(realIdx, ref start, ref end)) Scroll(realIdx, speed, toEnd: realIdx > start);
    }

    /// <summary>Shows the item at once; one from below comes last in the view.</summary>
    public virtual void HandleMove(int index)
    {
        if (index == TotalCount - 1)
        {
            JumpToBottom();
            return;
        }
        int start = -1, end = GetContentCount();
        if (ItemInView(index, ref start, ref end)) return;

        if (index > start)
        {
            int row = contentConstraintCount, seen = Math.Max(row, end - start - 1);
            index = Math.Max(0, index - index % row + row - seen);
        }
        JumpToIndex(index);
    }

    /// <summary>Brings the item to the start of the view, or as near as the list's end allows.</summary>
    /// <param name="speed">Units a second.</param>
    public virtual void ScrollToIndex(int index, float speed) => Scroll(index, speed, toEnd: false);

    void Scroll(int index, float speed, bool toEnd)
    {
        if (!IsItem(index)) return;

        if (speed <= 0)
        {
            EngineLog.LogWarningFormat("invalid speed {0}", speed);
            return;
        }
        if (_toBottom) ShowEnd();       // now, since it would end the scroll
        StopTasks();
        StopMovement();
        (_scroll, _scrollTarget) = (StartTask(ScrollTo(index, speed, toEnd)), index);
    }

    SceneTask? _scroll;
    int _scrollTarget;

    internal bool ScrollsTo(int index) => _scroll is { Done: false } && index == _scrollTarget;

    IEnumerator ScrollTo(int index, float speed, bool toEnd)
    {
        for (bool arrived = false; !arrived && TotalCount > 0;)
        {
            yield return null;

            if (Dragged || m_Content == null) continue;

            FillView();     // what was bound anew may have grown

            // Items may have gone meanwhile, and a longer step would pass by the one that is looked for
            float step = Math.Min(speed * Clock.Delta, ViewLength), way = FindWay(Math.Min(index, TotalCount - 1), toEnd);
            arrived = Math.Abs(way) <= step;
            m_Content.AnchoredPosition += GetVector(arrived ? way : step * Math.Sign(way));
        }
        StopMovement();
    }

    /// <summary>How far the list has to move on. For an item without a view it is endless.</summary>
    float FindWay(int index, bool toEnd)
    {
        if (index < itemTypeStart) return float.NegativeInfinity;
        if (index >= itemTypeEnd) return float.PositiveInfinity;

        UpdateViewBounds();
        Bounds item = GetBounds4Item(index), all = GetBounds();
        if (toEnd) return Behind(item, Axis);

        float way = -Before(item, Axis);
        if (IsCycled) return way;
        if (way > 0 && itemTypeEnd == TotalCount) return Math.Min(way, Math.Max(0, Behind(all, Axis)));
        if (way < 0 && itemTypeStart == 0) return Math.Max(way, -Math.Max(0, Before(all, Axis)));
        return way;
    }
}
