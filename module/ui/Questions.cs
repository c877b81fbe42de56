using VTPublic.ConfirmPanel;

namespace Q7B3;

/// <summary>Questions to the role that plays. They go with it, since the next one can't answer them.</summary>
public class Questions : Feature
{
    static readonly List<ConfirmPanelData> _asked = [];

    public static void Ask(ConfirmPanelData question)
    {
        _asked.Add(question);
        ConfirmPanelMgr.Instance.ShowConfirm(question);
    }

    public override void OnLeft()
    {
        foreach (ConfirmPanelData question in _asked) ConfirmPanelMgr.Instance.Withdraw(question);
        _asked.Clear();
    }
}
