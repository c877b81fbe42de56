using VTPublic.UI;
using VTPublic.YhSdk;
using static VTPublic.Verification.VerificationPanel;

namespace VTPublic.Verification;

/// <summary>
/// The hub of the real-name feature. The wire modules install its senders and bring it the server's notices, the account SDK tells
/// it of sign-ups and switches, and the game sets it up.
/// </summary>
public class VerificationMgr : Singleton<VerificationMgr>
{
    /// <summary>Why the server refuses a submit. All count alike.</summary>
    public enum ErrTip { Err_Params = 20, Err_Exists = 58, Err_Match = 202, Err_WrongID = 203 }

    public delegate void VerificationSuccessDelegate(bool bSuccess);
    public delegate void QueryVerifyInfoDelegate();
    public delegate void RequestVerificationInfoDelegate();
    public delegate void SendVerificationInfoDelegate(int areanum, string iIDCard, string iName);
    public delegate void IdentityInfoForYHAccountDelegate(string sAccount, int Area, string sIDCard, string sName, int iPlatform);
    /// <param name="iType">1 for the account that plays, 2 for one that has just been registered.</param>
    public delegate void NewIdentityInfoForYHAccountDelegate(int iType, int Area, string sIDCard, string sName, string sAccount, int iPlatform);
    public delegate void OnCurfewTimeDelegate(string sMsg);
    public delegate void OnTimeLimiteDelegate(int iMinute, string sMsg);

    public const string packageName = "com.vantor.verification";
    const int FailuresToLock = 3;

    static readonly PubLog m_Logger = new("verification");

    // What the server has told
    public int sBindFlag, sGuideFlag = 2, sMask;
    public string sName = "", sIDCard = "";
    public bool isShowAreaList;

    public bool IsBind() => (BindFlag)sBindFlag is BindFlag.Bind_Success or BindFlag.Bind_Check;
    public bool GetbShowAreaList() => isShowAreaList;
    public void OnIDCardInfoReceived(int iBindflag, string iIDNum, string iName) => (sBindFlag, sIDCard, sName) = (iBindflag, iIDNum, iName);
    public void OnGuideReceivd(int iBindflag) => sGuideFlag = iBindflag;
    public void OnStatusChanged(int iMask) => sMask = iMask;
    public void SetbShowAreaList(bool flag) => isShowAreaList = flag;

    // A registration says with these whom the form that it opens next is for. The form takes them over, so they hold for no later one.
    public bool isFirstLogin, isMailRegister;
    public Action? OnYHLogin, OnRegisterSuccess;

    /// <summary>The platform account to which identity data belongs.</summary>
    public string m_sYHAccount = "";

    public void SetYHAccount(string sYHAccount) => m_sYHAccount = sYHAccount;
    public string GetYHAccount() => m_sYHAccount;

    /// <summary>That of the player.</summary>
    static string PlayingAccount => AccessAuthentication.CurrentAccessAuthentication?.YunheAccount ?? "";

    /// <summary>Nobody plays with the account yet. One that was bound as it was made is the player's own.</summary>
    internal static bool IsAnothers(IdentityOwner owner) => owner.IsNew && owner.Account != PlayingAccount;

    IdentityOwner TakeOwner()
    {
        bool isNew = isFirstLogin || isMailRegister;
        if (!isNew) SetYHAccount(PlayingAccount);
        Action? accepted = isFirstLogin ? OnYHLogin + OnRegisterSuccess : null;
        (isFirstLogin, isMailRegister, OnYHLogin, OnRegisterSuccess) = (false, false, null, null);
        return new IdentityOwner(m_sYHAccount, isNew, accepted);
    }

    /// <summary>The wire modules read it once, when they are made.</summary>
    public bool isUseOldProtocol;

    public RequestVerificationInfoDelegate? RequestVerificationInfo;
    public SendVerificationInfoDelegate? SendVerificationInfo;
    public IdentityInfoForYHAccountDelegate? IdentityInfoForYHAccount;
    public NewIdentityInfoForYHAccountDelegate? NewIdentityInfoForYHAccount;

    public void SetUseProtocol(bool isUseOldProtocol) => this.isUseOldProtocol = isUseOldProtocol;
    public void SetRequestVerificationInfoDelegate(RequestVerificationInfoDelegate? sender) => RequestVerificationInfo = sender;
    public void SetSendVerificationInfoDelegate(SendVerificationInfoDelegate? sender) => SendVerificationInfo = sender;
    public void SetIdentityInfoForYHAccountDelegate(IdentityInfoForYHAccountDelegate? sender) => IdentityInfoForYHAccount = sender;

    /// <summary>Hears after each bind flag whether the account is bound.</summary>
    public VerificationSuccessDelegate? VerificationSuccessCB;

    /// <summary>Asks again for the result of a check. Who sets it closes the loading dialog when that comes.</summary>
    public QueryVerifyInfoDelegate? QueryVerifyInfo;

    // For a game that shows these itself
    public OnCurfewTimeDelegate? OnCurfewTime;
    public OnTimeLimiteDelegate? OnTimeLimite;
    public Action<int>? OnShowGuidePanel;
    public Action? OnCloseGuidePanel, OpenCustomKefu;

    public Action? OnOpenVerification { get; set; }
    public Action? OnCloseVerification { get; set; }
    public Action? OnCloseChangeTips;

    public void SetbVerificationSuccessDelegate(VerificationSuccessDelegate? call) => VerificationSuccessCB = call;
    public void SetOnCurfewTimeDelegate(OnCurfewTimeDelegate? call) => OnCurfewTime = call;
    public void SetOnTimeLimiteDelegate(OnTimeLimiteDelegate? call) => OnTimeLimite = call;
    public void SetShowGuideDelegate(Action<int>? call) => OnShowGuidePanel = call;
    public void SetCloseGuideDelegate(Action? call) => OnCloseGuidePanel = call;
    public void SetUnderAgeAccessFlag(bool bFlag, int iAge) => VerificationCheck.SetAccessFlag(bFlag, iAge);

    readonly Dictionary<Type, (string Asset, string Package)> _templates = new()
    {
        [typeof(VerificationPanel)] = ("prefab/NameVerification", packageName),
        [typeof(VerificationComfirmPanel)] = ("prefab/NameVerificationComfirm", packageName),
        [typeof(VerificationChildConfirmPanel)] = ("prefab/NameVerificationChildConfirm", packageName),
        [typeof(CertificationPanel)] = ("prefab/Certification", packageName),
    };

    public override void Init() => RegisterPanels();

    /// <summary>The guide has no template until the game names one. The first stays.</summary>
    public void SetGuideToBindPathUIPath(string sAssetName, string sPackageName)
    {
        _templates.TryAdd(typeof(VerificationGuidePanel), (sAssetName, sPackageName));
        RegisterPanels();
    }

    void RegisterPanels()
    {
        foreach ((Type panel, (string asset, string package)) in _templates) PanelManger.Instance.AddPanelPrefab(panel, asset, package, false);
    }

    internal T? OpenPanel<T>() where T : PanelController
    {
        RegisterPanels();    // the main object empties the registry after the module's entry
        T? panel = PanelManger.Instance.OpenPanel<T>();
        if (panel == null) m_Logger.Warning("{0} is null", typeof(T).Name);
        return panel;
    }

    public VerificationPanel? vPanel;

    public void ShowVerificatonPanel(int iBindFlag, string sIDNum, string sName)
    {
        if (OpenFormForOwner()) vPanel!.InitInfo(iBindFlag, sName, sIDNum);
    }

    public void ShowNewVerificatonPanel(int bindFlag, bool showCloseBtn, string idNum, string name)
    {
        if (OpenFormForOwner()) vPanel!.InitNewInfo(bindFlag, showCloseBtn, idNum, name);
    }

    /// <summary>False if there is no form, or it is taken: each line that comes back has the server ask the player again.</summary>
    bool OpenFormForOwner()
    {
        if (!isFirstLogin && !isMailRegister && vPanel != null && vPanel.IsTaken)
        {
            vPanel.AskPlayerLater();
            return false;
        }
        IdentityOwner owner = TakeOwner();
        bool wasOpen = VerificationPanel.IsOpen;
        if (!OpenForm()) return false;

        vPanel!.AskFor(owner, wasOpen);
        return true;
    }

    bool OpenForm()
    {
        bShowAreaList = isShowAreaList;
        vPanel = OpenPanel<VerificationPanel>();
        return vPanel != null;
    }

    public void ShowVerificatonGuidePanel(int Bind_ForceFlag)
    {
        VerificationGuidePanel? guide = OpenPanel<VerificationGuidePanel>();
        if (guide != null) guide.InitInfo(Bind_ForceFlag);
    }

    public void ShowCertificationPanel() => OpenPanel<CertificationPanel>();

    public void OnBindFlagReceivd(int iBindflag)
    {
        bool wasBound = IsBind();
        sBindFlag = iBindflag;
        if (IsBind())
        {
            if (!wasBound && vPanel != null && !vPanel.AsksAnother && vPanel.Settle() && VerificationPanel.IsOpen)
            {
                LoadingMgr.Instance.CloseLoading();     // the result comes behind this, and finds no form
                OnCloseChangeTips?.Invoke();
            }
            if (!(VerificationPanel.IsOpen && vPanel!.OutlastsBind(wasBound)))
            {
                if (!OpenForm()) return;    // the game hears the form open and close, also where it was not up

                vPanel!.Close();
            }
            OnCloseGuidePanel?.Invoke();
            PanelManger.Instance.ClosePanel<VerificationGuidePanel>();
        }
        VerificationSuccessCB?.Invoke(IsBind());
    }

    /// <summary>A platform account has been bound, registered or switched to.</summary>
    public void OnYunheCallBack()
    {
        if (OnCloseGuidePanel != null)
        {
            OnCloseGuidePanel();
            return;
        }
        PanelManger.Instance.ClosePanel<VerificationGuidePanel>();
        PanelManger.Instance.ClosePanel<CertificationPanel>();
    }

    /// <summary>Failures since the last lock; a success does not take them back.</summary>
    public int iErrorCount;

    /// <summary>The result of a submit; 0 is a success.</summary>
    public void OnAcctInfoReceived(int errid)
    {
        if (vPanel == null || !vPanel.TakeAnswer(accepted: errid == 0, out IdentityOwner owner)) return;

        if (errid != 0)
        {
            iErrorCount = (iErrorCount + 1) % FailuresToLock;
            if (iErrorCount == 0) vPanel.BanButton();
            return;
        }
        if (IsAnothers(owner)) vPanel.Close();
        else OnBindFlagReceivd((int)BindFlag.Bind_Success);
        owner.Accepted?.Invoke();
        OnCloseChangeTips?.Invoke();
    }

    public string CodeIDCard(string sIDCard) => sIDCard.Length < 2 ? "" : sIDCard[..2] + new string('*', 16);

    internal void OpenSupport()
    {
        if (OpenCustomKefu != null) OpenCustomKefu();
        else CustomerService.OpenCustomerService(false);
    }
}
