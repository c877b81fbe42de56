namespace Engine;

/// <summary>What the cells of one list share.</summary>
public interface IListContext
{
    ScrollDirection ScrollDirection { get; set; }

    /// <summary>The way of a cell's middle from position 0 to 1, and how far that reaches beyond each end of the view.</summary>
    Func<(float ScrollSize, float ReuseMargin)>? CalculateScrollSize { get; set; }
}

public interface IGridContext : IListContext
{
    Func<float>? GetStartAxisSpacing { get; set; }

    /// <summary>Across the list.</summary>
    Func<float>? GetCellSize { get; set; }

    SceneObject? CellTemplate { get; set; }

    /// <summary>The cells of a row.</summary>
    Func<int>? GetGroupCount { get; set; }
}

/// <summary>A plain object in a list's pool. It shows one item after another on an instance, which it may make late.</summary>
public abstract class ListCell<TItem, TContext> where TContext : class
{
    public virtual int Index { get; set; } = -1;

    public virtual bool IsVisible => Instance != null && Instance.Active;

    public SceneObject? Instance { get; protected set; }

    public Transform? Transform => Instance.Living()?.Transform;

    protected TContext Context { get; private set; } = null!;

    public virtual void SetContext(TContext context) => Context = context;

    /// <summary>Once, after the context is set.</summary>
    public virtual void Initialize() { }

    /// <summary>Runs each time the cell gets an item, not only when something changes.</summary>
    public virtual void SetVisible(bool visible)
    {
        if (Instance != null) Instance.Active = visible;
    }

    public abstract void UpdateContent(TItem itemData);

    /// <summary>0 where the cell leaves the view at its start, 1 where it does at its end.</summary>
    public abstract void UpdatePosition(float position);
}
