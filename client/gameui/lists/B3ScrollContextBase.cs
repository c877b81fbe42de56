using System.Collections;
using Engine;

namespace Q7B3.UI;

/// <summary>What a list knows of an item; its content is the logic's.</summary>
public class B3ScrollItemData
{
    public bool notIsFristShow;

    /// <summary>The logic has seen it, on whichever cell: that was its first show.</summary>
    internal bool Known;

    /// <summary>May show as selected without a gamepad.</summary>
    public bool select;
}

/// <summary>What the cells of a list share: the selection, the logic's callbacks, and the queue from which they first appear one by one.</summary>
public abstract class B3ScrollContextBase<TContext> : IListContext where TContext : B3ScrollContextBase<TContext>
{
    public Action<B3ScrollScriptCellBase<TContext>>? pushDelayShowRequest;
    public List<B3ScrollScriptCellBase<TContext>> cellDelayList = [];
    public int SelectedIndex = -1;

    /// <summary>Only kept for the logic.</summary>
    public List<SceneObject>? cellList;

    /// <summary>Seconds from cell to cell.</summary>
    public Func<float> GetDelayTime = () => 0.2f;

    public Action<B3ScrollScriptCellBase<TContext>>? onCellDisable;
    public Action? onShowed;
    public bool enableDelayShow = true;
    public bool inCoroutine;

    /// <summary>Index, cell, and whether the item appears for the first time.</summary>
    public Action<int, Transform, bool>? onCellShowCallback;

    /// <summary>Index, cell, and whether it is selected.</summary>
    public Action<int, Transform, bool>? onCellSelectCallback;

    /// <summary>The cell is null while it still waits for its first show.</summary>
    public Action<int, Transform?>? onCellhideCallback;

    public virtual ScrollDirection ScrollDirection { get; set; }
    public virtual Func<(float ScrollSize, float ReuseMargin)>? CalculateScrollSize { get; set; }
    public abstract int dataCount { get; }

    internal static void StopAnimations(B3ScrollScriptCellBase<TContext> cell) => cell.Instance!.GetComponent<UILink>()?.StopAnimation();

    /// <summary>Puts the cell at the end of the queue, also one that waits already.</summary>
    internal void Queue(B3ScrollScriptCellBase<TContext> cell)
    {
        cellDelayList.Remove(cell);
        cellDelayList.Add(cell);
    }

    /// <summary>One wave: shows the waiting cells in turn. Those that come after it appear at once.</summary>
    public IEnumerator DelayCoroutine()
    {
        inCoroutine = true;
        var pause = new WaitSeconds(GetDelayTime());
        try
        {
            yield return pause;

            while (cellDelayList.Count > 0)
            {
                B3ScrollScriptCellBase<TContext> cell = cellDelayList[0];
                cellDelayList.RemoveAt(0);
                cell.OnDelayShow(cell.Index);
                yield return pause;
            }
            enableDelayShow = false;
            yield return null;
        }
        finally { inCoroutine = false; }
        onShowed?.Invoke();
    }
}
