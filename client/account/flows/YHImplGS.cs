using System.Diagnostics.CodeAnalysis;
using Client;
using Engine;
using Newtonsoft.Json;
using VTPublic.ConfirmPanel;
using VTPublic.DataCenter.Domain;
using VTPublic.XQ.CommonInteraction;
using VTPublic.YhSdk.GameServer;
using VTPublic.YhSdk.Results;
using VTPublic.YhSdk.UI;

namespace VTPublic.YhSdk;

/// <summary>
/// The account flows. Each tells the player of its own failures. One that asks the game server calls its handler on success alone;
/// one that asks the web service hands on each reply that has a code, see <see cref="WebReply"/>.
/// </summary>
public static partial class YHImplGS
{
    static readonly DomainManager _domains = new();

    public static void SetDomain(Domain domain)
    {
        _domains.SetDomain(domain);
        WebServerFactory.WebServer.Init(_domains, YHUIManager.BeginPlayingLoading, YHUIManager.StopPlayingLoading);
    }

    /// <summary>The region profile.</summary>
    public static InitHelper InitType
    {
        get => field ?? throw new InvalidOperationException("Did you call YHAccountSystem.Init() first?");
        private set;
    }

    /// <summary>With the host's key, registrations and account queries take the paths that are signed with it.</summary>
    public static byte[]? SignKey { get; set; }

    public static void Init(string gate, byte[]? signKey, Action<string, string> login, InitHelper initHelper)
    {
        ArgumentNullException.ThrowIfNull(login);
        ArgumentNullException.ThrowIfNull(initHelper);

        InitType = initHelper;
        initHelper.Init();
        YH.Init<GSYunheLoader>(gate, null);
        SignKey = signKey;
        _errors = new Errors();
        if (CommonInteraction.Instance.IsAuditVersion())
        {
            const string ForReviewers = "请使用审核材料中提供的可注册邮箱进行注册";
            _errors.SetNewErrorCodes(Fault.PortalMailIsMadeThere, ForReviewers);
            _errors.SetNewErrorCodes("d10355", ForReviewers);
        }
        YHDelegate.LoginWithMobileAccountHandler = (account, password) =>
        {
            YHUIManager.CloseAll();
            login(account, password);
            YHDelegate.OnLoginMobileAccount?.Invoke();
        };
        YHDelegate.OnGameServerPushAccountBindInfo = OnBindMap;
    }

    public static void SetGameServer(IGameServerAPI gameServerApi)
    {
        GameServerFactory.GameServer = gameServerApi;
        gameServerApi.Init(YHUIManager.BeginPlayingLoading, YHUIManager.StopPlayingLoading);
        ComponentFactory.GetComponent<GSYunheLoader>();
    }

    /// <summary>What is bound to the device account, by bind type.</summary>
    [AllowNull]
    public static Dictionary<string, AccountBindInfo> AccountBindInfo { get; set => field = value ?? field; } = [];

    /// <summary>Through whose account the player has signed in; null for guests and the platform's own accounts.</summary>
    internal static string? Provider => AccountBindInfo.Values.Select(bind => bind.GetProvider()).FirstOrDefault(name => name != null);

    static void OnBindMap(string? json)
    {
        if (string.IsNullOrEmpty(json)) return;

        try
        {
            AccountBindInfo = JsonConvert.DeserializeObject<Dictionary<string, AccountBindInfo>>(json);
        }
        catch (JsonException error)
        {
            EngineLog.LogError(error.Message);
            return;
        }
        if (AccountBindInfo.GetValueOrDefault(YhSdk.AccountBindInfo.Platform)?.bindAcct is [_, ..] account) AccountPages.TurnToBound(account);
    }

    public class ErrorEventArgs(string errorCode, string errorMsg) : EventArgs
    {
        public string errorCode = errorCode;
        public string errorMsg = errorMsg;
    }

    public static event EventHandler<ErrorEventArgs>? ErrorOccuredHandler;

    static ErrorsBase _errors = new Errors();

    public static void ErrorOccur(string errcode) => ErrorOccuredHandler?.Invoke(null, new ErrorEventArgs(errcode, _errors.ParseErrorCode(errcode)));

    /// <summary>For checks: tells the player, if something is wrong.</summary>
    internal static bool Refuses(bool wrong, string fault)
    {
        if (wrong) ErrorOccur(fault);
        return wrong;
    }

    /// <summary>The same for checks that find a fault, or none.</summary>
    internal static bool Passes(string? errcode)
    {
        if (errcode != null) ErrorOccur(errcode);
        return errcode == null;
    }

    /// <summary>The account is being cancelled: offers the page on which that can be undone.</summary>
    public static void ShowCheckDlg() => ConfirmPanelMgr.Instance.ShowConfirm(new ConfirmPanelData
    {
        title = "提示",
        message = "该帐号正在注销中，若需要撤销注销，请点击【前往撤销】按钮，根据流程撤销帐号注销",
        okName = "前往撤销",
        cancelName = "返回",
        toggleBtnsPos = true,
        okAction = () =>
        {
            bool testing = PubInterfaceMgr.Instance.GetPubInterface() is { } game && (game.IsInnerNet() || game.IsMiddleNet() || game.IsOutTest());
            Device.OpenAddress(BuildSettings.Text(testing ? "addresses.account.testSite" : "addresses.account.site") + "/vtt/cancel-cancellation.html");
        },
    });

    /// <summary>What all requests to the game server do with their reply.</summary>
    static YunheDelegate<T> OnSuccess<T>(string operation, Action<T> success) where T : IResult => result =>
    {
        LogResult(operation, result);
        if (Succeeded(result)) success(result);
    };

    static bool Succeeded(IResult result) => Passes(result.Error switch { null => Fault.NoGameAnswer, "0" => null, _ => "d" + result.Error });

    /// <summary>What all web requests do with theirs. An error page or a proxy's greeting counts as no reply.</summary>
    static YunheDelegate<IYHResult> OnReply(string operation, YunheDelegate<IYHResult>? handler) => result =>
    {
        LogResult(operation, result);
        if (!Refuses(result.Code() == null, Fault.NoWebAnswer)) handler?.Invoke(result);
    };

    static void LogResult(string operation, IResult result) => YunheLogger.Log("{0} Result Received: {1}", operation, result.ToString());
}
