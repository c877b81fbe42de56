using Engine;
using VTPublic.UI;

namespace Q7B3.UI;

/// <summary>A cell that places its instance along the list.</summary>
public abstract class ScrollRectCell_Script<TItemData, TContext> : ListCell<TItemData, TContext> where TContext : class, IListContext
{
    public override void UpdatePosition(float position)
    {
        (float size, float margin) = Context.CalculateScrollSize!();
        UpdatePosition((size * position - margin) / (size - 2 * margin), size * (0.5f - position));
    }

    /// <param name="normalizedPosition">From 0 to 1 across the view.</param>
    /// <param name="localPosition">Units from the middle of the view towards its start.</param>
    public virtual void UpdatePosition(float normalizedPosition, float localPosition) => Place(localPosition, 0);

    protected void Place(float along, float across) =>
        Transform!.LocalPosition = Context.ScrollDirection == ScrollDirection.Vertical ? new Vector3(across, along) : new Vector3(-along, -across);
}

/// <summary>A cell that the logic fills. Its instance is made when it is first seen, which may be held back.</summary>
public abstract class B3ScrollScriptCellBase<TContext> : ScrollRectCell_Script<B3ScrollItemData, TContext> where TContext : B3ScrollContextBase<TContext>
{
    int m_Index = -1;
    bool m_IsVisible;
    SceneObject m_Prefab = null!;
    Transform? m_PrefabParent;
    float m_Position;

    public bool waitForDelayShow { get; set; }

    public override int Index
    {
        get => m_Index;
        set
        {
            if (value != m_Index && m_Index >= 0 && m_Index < Context.dataCount) Context.onCellhideCallback?.Invoke(m_Index, Transform);
            m_Index = value;
        }
    }

    /// <summary>Without telling the logic.</summary>
    public void ClearIndex() => m_Index = -1;

    public override bool IsVisible => m_IsVisible;

    public abstract B3ScrollItemData? GetItemData();

    public virtual void InitializeWithPrefab(SceneObject template, Transform parent) => (m_Prefab, m_PrefabParent) = (template, parent);

    public void CreaterGameObject()
    {
        if (Instance == null) Instance = EngineObject.Copy(m_Prefab, m_PrefabParent);
    }

    public override void SetVisible(bool visible)
    {
        if (Instance != null && m_IsVisible && !visible) Context.onCellDisable?.Invoke(this);
        m_IsVisible = visible;

        B3ScrollItemData? item = GetItemData();
        if (item != null && !Context.enableDelayShow) item.notIsFristShow = item.Known = true;

        bool delays = Context.enableDelayShow && Context.GetDelayTime() > 0;
        bool isForgotten = Instance == null && !Waits;      // it got the item of a cell that waited for it
        if (visible && delays && item != null && (isForgotten || !item.notIsFristShow))
        {
            item.notIsFristShow = true;
            TryDelayShow();
            return;
        }
        if (Instance == null && (!visible || delays)) return;

        if (visible && waitForDelayShow) Context.cellDelayList.Remove(this);
        CreaterGameObject();
        base.SetVisible(visible);
    }

    /// <summary>Hidden until its turn has come.</summary>
    bool Waits => Context.cellDelayList.Contains(this);

    public void TryDelayShow()
    {
        if (Instance != null) Context.onCellDisable?.Invoke(this);
        base.SetVisible(false);
        waitForDelayShow = true;
        Context.pushDelayShowRequest?.Invoke(this);
    }

    public void OnDelayShow(int lastIndex)
    {
        waitForDelayShow = false;
        CreaterGameObject();
        base.SetVisible(m_IsVisible);
        if (!m_IsVisible || lastIndex != m_Index || GetItemData() is not { } item) return;

        UpdatePosition(m_Position);
        UpdateContent(item);
    }

    public override void UpdateContent(B3ScrollItemData itemData)
    {
        if (Instance == null) return;

        bool first = !itemData.Known && !Waits;
        itemData.notIsFristShow = true;
        itemData.Known |= first;
        try
        {
            Context.onCellShowCallback?.Invoke(m_Index, Instance.Transform, first);
            ClearUnnecessary(itemData);
        }
        catch (Exception error)
        {
            EngineLog.LogException(error);      // the cells behind it appear all the same
        }
    }

    /// <summary>Tells the logic whether the item is selected, since the instance may still bear another's highlight.</summary>
    public void ClearUnnecessary(B3ScrollItemData itemData) =>
        Context.onCellSelectCallback?.Invoke(m_Index, Transform!, m_Index == Context.SelectedIndex && (itemData.select || HandleInputManager.IsActiveHandle()));

    public void SetSelect(Action<int, Transform, bool> selectCallback, bool select)
    {
        if (Instance != null && m_IsVisible) selectCallback(m_Index, Instance.Transform, select);
    }

    public override void UpdatePosition(float position)
    {
        m_Position = position;
        if (Instance != null) base.UpdatePosition(position);
    }
}
