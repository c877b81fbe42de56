using Engine;
using VTPublic;
using VTPublic.Cert.UI;
using VTPublic.UI;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;

/// <summary>The notice of the rules that limit the play of minors.</summary>
public class AntiAddictionMgr : Singleton<AntiAddictionMgr>
{
    public AntiAddictionPanel? antiAddictionPanel;

    /// <summary>Off, the callers give their notices to the game.</summary>
    public bool bIsUsingPubUI { get; set; } = true;

    /// <summary>Takes the place of the dialog that switches accounts.</summary>
    public Action? OnChangeAction;

    public override void Init() => YHDelegate.SwitchMobileAccountHandler += SwitchMobileAccountCallBack;

    public override void UnInit() => YHDelegate.SwitchMobileAccountHandler -= SwitchMobileAccountCallBack;

    public void AddOnchangeAction(Action? action) => OnChangeAction = action;

    /// <param name="sMsg">A text's key. Without one the panel tells the minutes in the value "{0}", or that there are none left.</param>
    /// <param name="bIsTimeRemain">It only informs; else it ends the play.</param>
    public void OpenAntiAddictionPanel(string sMsg, Dictionary<string, string>? paramDict, bool bIsTimeRemain)
    {
        antiAddictionPanel = PanelManger.Instance.OpenPanel<AntiAddictionPanel>("prefab/AntiAddiction", "com.vantor.antiaddiction", false);
        if (antiAddictionPanel == null) return;

        if (!bIsTimeRemain) CertUIManager.CloseAllDialog();    // they would cover it
        (antiAddictionPanel.sMsg, antiAddictionPanel.dDict, antiAddictionPanel.bIsTimeRemain) = (sMsg, paramDict, bIsTimeRemain);
        antiAddictionPanel.SetInitMsg();
    }

    public void CloseAntiAddictionPanel() => PanelManger.Instance.ClosePanel<AntiAddictionPanel>();

    public void SwitchMobileAccountCallBack(string info, string yhUser) => CloseAntiAddictionPanel();
}

public class AntiAddictionPanel : PanelController
{
    const string TimeLeft = "根据防沉迷规则，您今日的游戏时间还剩{0}分钟，请合理安排游戏时间，注意休息";
    const string TimeUp = "根据防沉迷规则，您今日累计游戏时长已达上限，无法继续游戏。请合理安排游戏时间，注意休息";

    PubText m_oTextTimeLimit = null!;
    SceneObject m_oButtonExit = null!, m_oButtonChange = null!, m_oButtonComfirm = null!;

    public bool bIsTimeRemain { get; set; }
    public string sMsg { get; set; } = "";
    public Dictionary<string, string>? dDict { get; set; }

    public override void OnInitComponent()
    {
        m_oTextTimeLimit = Transform.Child<PubText>("TipsPanel/TextTimeLimit");
        m_oButtonExit = Transform.OnClick("TipsPanel/ButtonExit", OnExit).Owner;
        m_oButtonChange = Transform.OnClick("TipsPanel/ButtonChange", OnChange).Owner;
        m_oButtonComfirm = Transform.OnClick("TipsPanel/ButtonComfirm", OnComfirm).Owner;
    }

    public override void OnOpen()
    {
        Glass.Over(Transform);
        if (AntiAddictionMgr.Instance.OnChangeAction != null) m_oButtonChange.FindBelow<PubText>(inactive: true)!.SetKey("退出帐号");
    }

    public void SetInitMsg()
    {
        Transform.Index = Transform.Parent!.Count - 1;    // over the panels that were made later
        m_oButtonExit.Active = m_oButtonChange.Active = !bIsTimeRemain;
        m_oButtonComfirm.Active = bIsTimeRemain;
        m_oTextTimeLimit.SetKey(sMsg != "" ? sMsg : bIsTimeRemain ? TimeLeft : TimeUp, dDict);
    }

    public void OnExit() => App.Quit();

    public void OnChange() => (AntiAddictionMgr.Instance.OnChangeAction ?? YHAccountSystem.OpenSwitchDialog)();

    public void OnComfirm() => AntiAddictionMgr.Instance.CloseAntiAddictionPanel();
}
