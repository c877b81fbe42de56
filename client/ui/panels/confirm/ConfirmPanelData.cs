namespace VTPublic.ConfirmPanel;

/// <summary>A question to the player. Texts are keys.</summary>
public class ConfirmPanelData
{
    public string title = "提示";
    public string message = "";
    public Dictionary<string, string> paramDict = [];
    public Action? okAction;
    public Action? cancelAction;
    public string okName = "确定";
    public string cancelName = "取消";
    public bool noNeedCancelBtn;
    public bool needCloseBtn;

    /// <summary>OK on the right.</summary>
    public bool toggleBtnsPos;

    /// <summary>The sort order of the canvas, if this request makes it; 0 keeps the usual one.</summary>
    public int layer;

    /// <summary>The player has done nothing to be asked, so his next press may mean something else.</summary>
    internal bool comesByItself;
}
