using Engine;
using VTPublic.UI;

namespace VTPublic.GM;

/// <summary>The developers' console. It runs "#" commands itself; what "$" commands mean is up to the game's subclass.</summary>
public class BaseGMMgr<T> : Singleton<T> where T : BaseGMMgr<T>, new()
{
    const string PanelAsset = "prefab/GMPanel";

    public static readonly string RECENT = GMDataMgr.RECENT;

    protected readonly PubLog m_Logger = new("gm");
    bool isInit;
    string? currentGroup;
    Transform? panelParent;

    static GMDataMgr Data => GMDataMgr.Instance;
    static GMPanel? Panel => PanelManger.Instance.GetPanel<GMPanel>();

    public override void Init()
    {
        PanelManger.Instance.AddPanelPrefab(typeof(GMPanel), PanelAsset, GMPanel.Package, false);
        InitNet();
    }

    public virtual void InitNet() { }

    /// <param name="cmd">Without its "$".</param>
    public virtual void OnServerCmd(string cmd) { }

    /// <param name="sAssetName">Empty for the console's own template.</param>
    public void OpenGMPanel(string sAssetName, string sPacketName)
    {
        if (Panel == null) (isInit, currentGroup) = (false, null);    // all panels may have been destroyed since

        bool own = sAssetName == "";
        GMPanel? panel = PanelManger.Instance.OpenPanel<GMPanel>(own ? PanelAsset : sAssetName, own ? GMPanel.Package : sPacketName, false);
        if (panel == null || isInit) return;

        panel.InitData(ExecuteCmd, CloseGMPanel, OnTextChange, SwitchGroup, Data.GetCmdGroup());
        if (Data.HistoryList.Count == 0) panel.ChooseGroup(1);    // there are no recent commands to see
        if (panelParent != null) panel.Transform.SetParent(panelParent, keepPlace: false);
        isInit = true;
    }

    public void CloseGMPanel()
    {
        PanelManger.Instance.ClosePanel<GMPanel>();
        Data.SaveCmdRecord();
    }

    public void SetPanelParent(Transform? parent)
    {
        panelParent = parent;
        if (Panel != null) Panel.Transform.SetParent(parent, keepPlace: false);
    }

    public void ExecuteCmd(string? cmd)
    {
        if (string.IsNullOrEmpty(cmd)) return;

        AddInfo("开始执行指令:" + cmd);
        if (cmd[0] is not ('#' or '$'))
        {
            AddInfo("指令格式不正确，客户端指令以#开头，服务端指令以$开头");
            m_Logger.Info("unrecognize cmd: {0}", cmd);
            return;
        }
        Data.RecordCmd(cmd);
        if (currentGroup == RECENT) RefreshCmdList(GetHistoryCmd());

        if (cmd[0] == '$') OnServerCmd(cmd[1..]);
        else RunClientCmd(cmd[1..]);
    }

    void RunClientCmd(string cmd)
    {
        string[] words = cmd.Split(' ');
        if (Data.ClientFuncDict.TryGetValue(words[0], out Action<string[]>? handler)) handler(words[1..]);
        else AddInfo(string.Format("客户端指令{0}不存在", cmd));
    }

    public void AddInfo(string? text)
    {
        if (Panel != null && !string.IsNullOrEmpty(text)) Panel.AddInfo(text);
    }

    public void AddClientTestCmd(string groupName, string cmd, string desc, Action<string[]> func)
    {
        Data.AddClientTestCmd(groupName, cmd, desc, func);
        if (groupName == currentGroup) RefreshCmdList(GetCmdByGroup(groupName));
    }

    public void RefreshCmdList(OrderedDictionary<string, string> map)
    {
        if (Panel != null) Panel.RefreshCmdList(map);
    }

    public void SwitchGroup(string groupName)
    {
        if (groupName == currentGroup) return;

        currentGroup = groupName;
        RefreshCmdList(GetCmdByGroup(groupName));
    }

    public void OnTextChange(string text) => RefreshCmdList(GetSearchCmd(text));

    public OrderedDictionary<string, string> GetSearchCmd(string text) => text == "" ? GetCmdByGroup(currentGroup ?? "") : Data.GetSearchCmd(text);

    public OrderedDictionary<string, string> GetCmdByGroup(string groupName) => groupName == RECENT ? GetHistoryCmd() : Data.CmdDict.GetValueOrDefault(groupName) ?? [];

    public OrderedDictionary<string, string> GetHistoryCmd() => new(Data.HistoryList.Select(cmd => KeyValuePair.Create(cmd, Data.GetCmdDesc(cmd))));
}
