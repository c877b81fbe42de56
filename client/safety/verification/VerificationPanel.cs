using Engine;
using VTPublic.UI;
using VTPublic.XQ;
using VTPublic.XQ.CommonInteraction;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;
using static VTPublic.Verification.VerificationCheck;
using static VTPublic.XQ.International.Misc;

namespace VTPublic.Verification;

/// <summary>Whose real name the form asks for.</summary>
/// <param name="Account">His platform account; empty for a guest.</param>
/// <param name="IsNew">It has just been registered.</param>
/// <param name="Accepted">What comes next.</param>
sealed record IdentityOwner(string Account, bool IsNew, Action? Accepted);

/// <summary>The real-name form. Data that the account has already is shown masked.</summary>
public class VerificationPanel : TopPanel
{
    /// <summary>Data that is still being checked counts as bound. A reset is the player's own wish to enter new data.</summary>
    public enum BindFlag { Bind_None, Bind_Success, Bind_Check, Bind_Fail, Bind_Reset }

    const string Mainland = "中国大陆", ConfirmKey = "确 定";
    const float SecondsToAnswer = 10;

    /// <summary>In the order of their codes; any other has the code behind the last.</summary>
    static readonly string[] Regions = [Mainland, "中国香港", "中国澳门", "中国台湾", "其他地区"];

    static readonly PubLog m_Logger = new("verification");

    public static bool bShowAreaList;
    public static bool IsOpen;

    static VerificationMgr Manager => VerificationMgr.Instance;
    static IPubInterface pubInstance => PubInterfaceMgr.Instance.GetPubInterface()!;

    string sIDCard = "", sName = "", AreaName = Mainland;
    PubText FirstTips = null!, Area = null!, IDType = null!, BtnText = null!;
    Dropdown AreaList = null!;
    InputField RealNameInput = null!, RealIDCardInput = null!;
    Button confirmBtn = null!, closeBtn = null!, resetBtn = null!, kefuBtn = null!, newCloseBtn = null!;
    Image btnImage = null!;

    public override void OnInitComponent()
    {
        Transform plate = Transform.Child<Transform>("PanelLogin");
        FirstTips = plate.Child<PubText>("TextTips1");
        Area = plate.Child<PubText>("TextChinaMainland");
        IDType = plate.Child<PubText>("TextNumber");
        BtnText = plate.Child<PubText>("ButtonConfirm/TextLogin");
        btnImage = plate.Child<Image>("ButtonConfirm");
        RealNameInput = plate.Child<InputField>("InputFeildName");
        RealIDCardInput = plate.Child<InputField>("InputFeildNumber");
        AreaList = plate.Child<Dropdown>("DropdownRegion");
        AreaList.Changed.Add(DropDownSelectionChanged);

        confirmBtn = plate.OnClick("ButtonConfirm", OnConfirmInfo);
        closeBtn = plate.OnClick("ButtonShut", Close);
        newCloseBtn = plate.OnClick("ButtonClose", Close);
        resetBtn = plate.OnClick("ButtonReset", () => InitNewInfo((int)BindFlag.Bind_Reset, true, "", ""));
        kefuBtn = plate.OnClick("ButtonKefu", OpenURL);
        plate.OnClick("ButtonZhangHao", ChangeAcct);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        (IsOpen, _isAside) = (true, false);
        Manager.OnOpenVerification?.Invoke();
    }

    public override void OnClose()
    {
        base.OnClose();
        IsOpen = false;
        PanelManger.Instance.ClosePanel<VerificationComfirmPanel>();
        PanelManger.Instance.ClosePanel<VerificationChildConfirmPanel>();
        Manager.OnCloseVerification?.Invoke();
    }

    // Until the form is answered, or opened for somebody else
    IdentityOwner? _owner;
    int _unanswered;        // submits
    NetInterface? _line;    // on which they went out

    internal bool AsksAnother => _owner != null && VerificationMgr.IsAnothers(_owner);

    /// <summary>The player is not asked now: he is busy with another account, or with the dialogs to which he has gone from the form.</summary>
    internal bool IsTaken => IsOpen ? AsksAnother : _isAside && YHUIManager.IsAnyOpen;

    internal void AskFor(IdentityOwner owner, bool wasOpen)
    {
        if (_unanswered > 0 && owner.Account != _owner!.Account)
        {
            NetClientMgr.Instance.GiveUp(_line);
            _unanswered = 0;
        }
        _goesOn = wasOpen && owner.Account == _owner?.Account;
        _owner = owner;
    }

    /// <summary>False if nothing was sent.</summary>
    internal bool TakeAnswer(bool accepted, out IdentityOwner owner)
    {
        owner = _owner!;
        if (_unanswered == 0) return false;

        if (accepted) (_owner, _unanswered) = (null, 0);
        else _unanswered--;     // the next may be about better data
        return true;
    }

    /// <summary>The player has become bound, so the form does not come back to him from a side way either. True if a submit was out.</summary>
    internal bool Settle()
    {
        bool waits = _unanswered > 0;
        (_owner, _unanswered) = (null, 0);
        return waits;
    }

    /// <summary>That the player is bound closes no form of another account, nor one in which he corrects what was known before.</summary>
    internal bool OutlastsBind(bool wasBound) => AsksAnother || (wasBound && _owner != null && RealNameInput.Interactable);

    public void SetIsChinaMainland(bool flag) => bShowAreaList = !flag;

    /// <summary>For a player who has come of his own accord. It holds until the next fill.</summary>
    public void AllowClose() => newCloseBtn.Owner.Active = true;

    public void InitInfo(int iBindFlag, string sName, string sIDCard)
    {
        BeginFill("button_Red_L", closable: false);
        resetBtn.Owner.Active = false;
        FirstTips.SetKey("根据国家相关政策法规要求，请先进行实名认证\n系统会自动同步在维拓产品下已登记的实名信息");
        if ((BindFlag)iBindFlag is BindFlag.Bind_None or BindFlag.Bind_Fail)
        {
            EmptyInfo();
            return;
        }
        SetInfo(sIDCard);
        closeBtn.Owner.Active = true;
        closeBtn.Transform.Child<PubText>("Text").SetKey("关 闭");
    }

    public void InitNewInfo(int bindFlag, bool showCloseBtn, string idCard, string name)
    {
        BeginFill("pubres_btn_bigblue", showCloseBtn);
        FirstTips.SetKey((BindFlag)bindFlag == BindFlag.Bind_Fail
            ? "你的实名信息未通过认证，为保障你的帐号安全\n请再次填写实名信息，后续我们将帮你再次申请认证"
            : "当前实名信息已填写，若非本人操作，请及时修改为本人身份证信息并修改帐号密码");

        // The reset button stands where the confirm button does.
        bool isEmpty = (BindFlag)bindFlag is BindFlag.Bind_Reset or BindFlag.Bind_Fail;
        resetBtn.Owner.Active = !isEmpty;
        if (isEmpty)
        {
            EmptyInfo();
            return;
        }
        SetInfo(idCard);
        (newCloseBtn.Owner.Active, closeBtn.Owner.Active) = (true, false);
    }

    void BeginFill(string confirmPlate, bool closable)
    {
        newCloseBtn.Owner.Active = closable;
        kefuBtn.Owner.Active = !CommonInteraction.Instance.IsAuditVersion();
        (btnImage.Sprite, btnImage.Mode) = (PubABManager.Load<SpriteAtlas>(VerificationMgr.packageName, "plates")!.Get(confirmPlate), ImageMode.Sliced);
    }

    void SetInfo(string idCard)
    {
        SetFields(GetPubLan("已设置"), Manager.CodeIDCard(idCard), editable: false);
        Area.SetKey("已设置");
        kefuBtn.Owner.Active = false;
    }

    /// <summary>The same account is asked again, and who types goes on where he was.</summary>
    bool _goesOn;

    void EmptyInfo()
    {
        if (!(_goesOn && RealNameInput.Interactable && AreaList.Owner.Active == bShowAreaList)) SetFields("", "", editable: true);
        Area.SetKey(Mainland);
        closeBtn.Owner.Active = false;
        if (confirmBtn.Interactable) BtnText.SetKey(ConfirmKey);
    }

    void SetFields(string name, string number, bool editable)
    {
        AreaList.Value = 0;
        DropDownSelectionChanged(0);
        (RealNameInput.Text, RealIDCardInput.Text) = (name, number);
        RealNameInput.Interactable = RealIDCardInput.Interactable = confirmBtn.Owner.Active = editable;
        RealNameInput.ReadOnly = RealIDCardInput.ReadOnly = !editable;
        AreaList.Owner.Active = editable && bShowAreaList;
        Area.Owner.Active = !AreaList.Owner.Active;
    }

    public void DropDownSelectionChanged(int index)
    {
        AreaName = AreaList.Options[index];
        IDType.SetKey(AreaName == Mainland ? "身份证" : "有效证件");
        RealIDCardInput.Transform.Child<PubText>("Placeholder").SetKey(AreaName == Mainland ? "请输入你的身份证号码" : "请输入你的有效证件号");
    }

    public void OnConfirmInfo()
    {
        if (BtnText.LanKey.Replace(" ", "") != "确定") return;    // it counts down

        (sIDCard, sName) = (RealIDCardInput.Text.Replace(" ", ""), RealNameInput.Text.Replace(" ", ""));
        if (Objection() is not "" and var tip) TipsManager.Instance.EasyShowPrompt(tip);
        else if (AreaName == Mainland && GetIDCardAge(sIDCard) < AdultAge) Ask<VerificationChildConfirmPanel>();
        else Ask<VerificationComfirmPanel>();
    }

    string Objection()
    {
        if (pubInstance.IsOffline()) return ScanToken("当前是离线状态，请连接网络后再提交实名信息");

        (string name, string number) = AreaName == Mainland ? (GetRealNameTips(sName), GetIDCardTips(sIDCard)) : (GetOverSeaNameTips(sName), GetOtherCardTips(sIDCard));
        return name != "" ? name : number;
    }

    void Ask<T>() where T : QuestionPanel
    {
        RealNameInput.Leave();
        RealIDCardInput.Leave();
        T? question = Manager.OpenPanel<T>();
        if (question != null) question.ShowInfo(SendIDInfo);
    }

    public void SendIDInfo()
    {
        const int OfPlayer = 1, OfRegistration = 2;

        (string account, bool registering, _) = _owner!;
        int region = Array.IndexOf(Regions, AreaName) is >= 0 and int known ? known : Regions.Length;
        int platform = pubInstance.GetPlatForm();
        NetInterface? line = NetClientMgr.Instance.GetNetInstance();
        (_unanswered, _line) = (line == _line ? _unanswered + 1 : 1, line);
        if (!Manager.isUseOldProtocol && Manager.NewIdentityInfoForYHAccount is { } send) send(registering ? OfRegistration : OfPlayer, region, sIDCard, sName, account, platform);
        else if (registering && Manager.IdentityInfoForYHAccount is { } sendForAccount) sendForAccount(account, region, sIDCard, sName, platform);
        else if (!registering && Manager.SendVerificationInfo is { } sendForPlayer) sendForPlayer(region, sIDCard, sName);
        else m_Logger.Error("Identity data is not sent: no wire module has been made");
        LoadingMgr.Instance.OpenLoading(SecondsToAnswer, TimeOut);
    }

    static void TimeOut(float left)
    {
        m_Logger.Info("Verification TimeOut");
        TipsManager.Instance.EasyShowPrompt(ScanToken("网络连接超时，请重试"));
        LoadingMgr.Instance.CloseLoading();
    }

    public void BanButton() => ButtonBan.Start(confirmBtn, BtnText, ConfirmKey);

    public void OpenURL() => Manager.OpenSupport();

    /// <summary>Device account of the player whom the server has asked. He may look at other accounts, but the form finds him again.</summary>
    string _askedPlayer = "";

    internal void AskPlayerLater()
    {
        _askedPlayer = pubInstance.GetDeviceAccount();
        YHUIManager.UnRegisterUpdateAction(AskPlayerAgain);
        YHUIManager.RegisterUpdateAction(AskPlayerAgain);
    }

    bool _isAside;      // while he does

    public void ChangeAcct()
    {
        if (!AsksAnother && !newCloseBtn.Owner.Active && !closeBtn.Owner.Active) AskPlayerLater();
        PanelManger.Instance.ClosePanel<VerificationPanel>();
        _isAside = true;
        YHAccountSystem.OpenSwitchDialog();
        YHUIManager.GetDialog<DialogChangeAccount>().BackButtonClickCB += ChangeAcctCloseCB;
    }

    /// <summary>The form comes back as it was, unless it has served a new account meanwhile.</summary>
    public void ChangeAcctCloseCB()
    {
        YHUIManager.GetDialog<DialogChangeAccount>().BackButtonClickCB -= ChangeAcctCloseCB;
        if (_owner != null) Manager.OpenPanel<VerificationPanel>();
    }

    /// <summary>Once he has left all account dialogs.</summary>
    void AskPlayerAgain()
    {
        if (IsOpen || YHUIManager.IsAnyOpen) return;

        YHUIManager.UnRegisterUpdateAction(AskPlayerAgain);
        if (pubInstance.IsLoginSuccess() && pubInstance.GetDeviceAccount() == _askedPlayer && !Manager.IsBind()) Manager.ShowVerificatonPanel((int)BindFlag.Bind_None, "", "");
    }
}
