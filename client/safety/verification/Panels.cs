/*
 * Holds the dialogs around real-name checks: questions before identity data is sent, a guide to
 * the account page, and a page for asking how a check stands. HidingPanel and TopPanel supply the
 * showing, hiding and stacking, and QuestionPanel keeps the action that its two subclasses run on
 * confirmation. CertificationPanel passes a query to VerificationMgr and limits how often it can
 * be made, with a short pause after each query and a longer lock from ButtonBan after several.
 */
using Engine;
using VTPublic.UI;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Verification;

/// <summary>A panel that hides itself when it closes, so that its own buttons can close it.</summary>
public abstract class HidingPanel : PanelController
{
    public override void OnOpen() => Owner.Active = true;

    public override void OnClose() => Owner.Active = false;
}

/// <summary>Lies over the other panels, the account dialogs and the confirm dialogs.</summary>
public abstract class TopPanel : HidingPanel
{
    const int SortOrder = 4000;

    public override void OnOpen()
    {
        base.OnOpen();
        Transform parent = OverlayCanvas.FindOrMake("VerificationParent", SortOrder, OverlayCanvas.Resolution).Transform;
        Transform.SetParent(parent, false);
        // The panel is already among the parent's children, so the last place is Count - 1: with
        // three children, index 2. This puts a reopened panel behind none of its siblings in the
        // order.
        Transform.Index = parent.Count - 1;
        Transform.LocalScale = Vector3.one;
    }
}

/// <summary>Asks whether the data of the identity form may be sent.</summary>
public abstract class QuestionPanel : TopPanel
{
    public Action? actConfirm;

    /// <summary>
    /// Replaces the action of the last question; with null, OnOk only closes the panel.
    /// </summary>
    public void ShowInfo(Action? act) => actConfirm = act;

    public void OnOk()
    {
        actConfirm?.Invoke();
        Close();
    }
}

public class VerificationComfirmPanel : QuestionPanel
{
    public override void OnInitComponent()
    {
        Transform.OnClick("PanelRemind/ButtonComfirm", OnOk);
        Transform.OnClick("PanelRemind/ButtonCancel", OnCancel);
    }

    public void OnCancel() => Close();
}

/// <summary>The question for minors, with a second page that explains their rules.</summary>
public class VerificationChildConfirmPanel : QuestionPanel
{
    Transform childConfirm = null!, childTips = null!;

    /// <summary>
    /// Both buttons of the tips page lead back to the question, which stays active underneath; only
    /// the question's own buttons close the panel.
    /// </summary>
    public override void OnInitComponent()
    {
        childConfirm = Transform.Child<Transform>("NameVerificationTips");
        childConfirm.OnClick("ButtonConfirm", OnOk);
        childConfirm.OnClick("ButtonCancel", OnConfirmCancel);
        childConfirm.OnClick("ButtonTips", OnTips);
        childTips = Transform.Child<Transform>("ChildTips");
        childTips.OnClick("ButtonCancel", OnTipsCancel);
        childTips.OnClick("ButtonConfirm", OnTipsCancel);
        (childConfirm.Owner.Active, childTips.Owner.Active) = (true, false);
    }

    public void OnConfirmCancel() => Close();

    public void OnTips() => childTips.Owner.Active = true;

    public void OnTipsCancel() => childTips.Owner.Active = false;
}

/// <summary>Urges the player to give his account a real name. Its template is the game's.</summary>
public class VerificationGuidePanel : HidingPanel
{
    public enum ForceBindFlag { Bind_Force = 1, Bind_NoForce }

    static readonly PubLog m_Logger = new("verification");

    public void InitInfo(int Bind_ForceFlag)
    {
        m_Logger.Info("VerificationGuide Bind_ForceFlag:{0}", Bind_ForceFlag);
        // Only 1 reveals the enforcing part and connects its button. Another value, such as 2,
        // leaves the template as it is.
        if ((ForceBindFlag)Bind_ForceFlag != ForceBindFlag.Bind_Force) return;

        Transform.Show("ModuleEnforce", true);
        Transform.OnClick("ModuleEnforce/Button", OnForceBind);
    }

    /// <summary>For the template's own close control.</summary>
    public void OnGuideClose() => Close();

    public void OnForceBind() => YHAccountSystem.OpenManageDialog();
}

/// <summary>Lets a player whose data is still being checked ask for the result, but not all the time.</summary>
public class CertificationPanel : HidingPanel
{
    const int QueriesToLock = 5;
    const float SecondsBetweenQueries = 3, SecondsToAnswer = 7;

    static readonly PubLog m_Logger = new("verification");

    Transform _certificationTips = null!, _certificationMore = null!;
    Button _buttonAgain = null!;
    bool _isButtonCooling;
    /// <summary>
    /// Counts accepted queries from 0 to 4. OnOpen does not reset it, so closing and reopening the
    /// panel does not start the count afresh.
    /// </summary>
    int _clickButtonTime;

    public override void OnInitComponent()
    {
        _certificationTips = Transform.Child<Transform>("CertificationTips");
        _certificationTips.OnClick("ButtonMore", () => ControlMorePanel(true));
        _buttonAgain = _certificationTips.OnClick("ButtonAgain", RequestInfo);
        _certificationMore = Transform.Child<Transform>("CertificationMore");
        _certificationMore.OnClick("ButtonChange", ChangeAcct);
        _certificationMore.OnClick("ButtonKefu", OpenURL);
        _certificationMore.OnClick("ButtonClose", () => ControlMorePanel(false));
    }

    public override void OnOpen()
    {
        base.OnOpen();
        _certificationTips.Owner.Active = true;
        ControlMorePanel(false);
    }

    public void ControlMorePanel(bool open) => _certificationMore.Owner.Active = open;

    /// <summary>
    /// Starts the pause, opens the loading screen, asks the game, then counts the query. Clicks
    /// during the pause return early, so they neither send nor count.
    /// </summary>
    public void RequestInfo()
    {
        if (_isButtonCooling)
        {
            TipsManager.Instance.EasyShowPrompt(ScanToken("点击过于频繁，请稍后再重新查询"));
            return;
        }
        _isButtonCooling = true;
        // The callback is wanted only at the end; a call on each tick would lift the pause too
        // soon.
        new CountDown(SecondsBetweenQueries, _ => _isButtonCooling = false, bOnlyFinishCallBack: true).StartCountDown();

        LoadingMgr.Instance.OpenLoading(SecondsToAnswer, TimeOut);    // first, since the game may answer at once
        if (VerificationMgr.Instance.QueryVerifyInfo is { } query) query();
        else m_Logger.Error("The game has not set QueryVerifyInfo");

        // Goes 1, 2, 3, 4, 0: the fifth accepted query brings it back to 0 and locks the button.
        _clickButtonTime = (_clickButtonTime + 1) % QueriesToLock;
        if (_clickButtonTime == 0) ButtonBan.Start(_buttonAgain, _buttonAgain.Transform.Child<PubText>("TextComfirm"), "重新查询");
    }

    /// <summary>
    /// Passed to OpenLoading for when no answer comes within SecondsToAnswer; it has to close the
    /// loading screen itself.
    /// </summary>
    static void TimeOut(float left)
    {
        TipsManager.Instance.EasyShowPrompt(ScanToken("网络繁忙，请稍后再试"));
        LoadingMgr.Instance.CloseLoading();
    }

    public void ChangeAcct() => YHAccountSystem.OpenSwitchDialog();

    public void OpenURL() => VerificationMgr.Instance.OpenSupport();
}

/// <summary>
/// Locks a button at once and leaves the rest to a countdown callback, which writes the seconds
/// left and, at zero, sets the given caption and unlocks it.
/// </summary>
static class ButtonBan
{
    const float Seconds = 60;

    /// <summary>Locks a button for a minute, in which its caption counts down.</summary>
    internal static void Start(Button button, PubText caption, string keyAfterwards)
    {
        button.Interactable = false;
        new CountDown(Seconds, BanBtnTime).StartCountDown();

        void BanBtnTime(float left)
        {
            // The countdown can outlast the panel, so a button that has been destroyed by then is
            // left alone, and its caption too.
            if (button == null) return;

            // With 12 left it reads "12s" and stays locked; at 0 the caption key returns, and the
            // next line unlocks the button.
            caption.SetKey(left > 0 ? string.Format("{0}s", left) : keyAfterwards);
            button.Interactable = left <= 0;
        }
    }
}
