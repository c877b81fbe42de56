using Engine;
using Newtonsoft.Json.Linq;
using Q7B3.UI;
using VTHFPublic;
using VTPublic.Login;
using VTPublic.UI;
using VTPublic.XQ.Login;
using VTPublic.XQ.Queue;
using VTPublic.YhSdk;

namespace Q7B3;

/// <summary>The way from an account to a role that plays, and back to it when the connection was lost.</summary>
public static class GameLogin
{
    const int AsDigest = 1, WrongPassword = 1, UnknownAccount = 23, WrongGatewayToken = 100, MinorsHours = 102, MinorsDailyLimit = 103;
    const float SecondsToAnswer = 10, SecondsToComeBack = 30, SecondsBetweenTries = 1;

    static readonly List<Role> _roles = [];
    static int _rolesToCome;

    // The server to which the player was sent on, if any, and what is asked there once the server has said hello
    static string _host = "";
    static int _port;
    static Action _ask = () => { };
    static bool _comingBack;

    // The welcome dialog is up; the server has said hello, and no account has used the connection yet
    static bool _welcoming, _idle;

    public static void Init()
    {
        NetLogin.CreateInstance();
        NetLogin.OnConnectedGameServerHandler = () => _ask();
        NetLogin.OnGetBriefListCallback = OnRoles;
        NetLogin.OnBriefInfoCallback = OnRole;
        NetLogin.OnLoginSucceedCallback = OnEntered;
        NetLogin.OnLoginFailCallback = OnRefused;
        NetLogin.OnLoginSkipCallback = OnSentOn;
        NetLogin.OnQuickLoginFailCallback = () => GiveUp("过期的连接");
        NetQueue.Instance.AddCallback(NetQueue.Place, OnQueued);
    }

    /// <summary>The module is about to be loaded anew.</summary>
    internal static void TearDown() => NetQueue.Instance.RemoveCallback(NetQueue.Place, OnQueued);

    static void OnQueued(Dictionary<string, object> place) => LoadingMgr.Instance.CloseLoading();    // the queue takes as long as it takes

    /// <summary>Shows the title, and reaches the server. Who has played here before is logged in.</summary>
    public static void Start()
    {
        QuqueInvoke.Init();
        LoginScreen.Open().Offer(resume: false, retry: false);
        Wait(SecondsToAnswer);
        ConnectToEntrance(() =>
        {
            LoadingMgr.Instance.CloseLoading();
            Accounts.SetUp();
            _idle = true;
            if (SavedAccounts.Last == null) Welcome();
            else Resume();
        });
    }

    /// <summary>With the account that was used last.</summary>
    public static void Resume()
    {
        // New terms are asked for over the welcome dialog, which stays if they are refused.
        Welcome();
        if (SavedAccounts.Last is { } saved) YHAccountSystem.LoginWithMobileAccount(saved.MobileAccount, SavedAccounts.PasswordOf(saved));
    }

    static void Welcome()
    {
        _welcoming = true;
        LoginScreen.Open().Offer(resume: SavedAccounts.Last != null, retry: false);
        YHAccountSystem.OpenWelcomDialog();
    }

    /// <summary>Where each of the SDK's logins and switches ends.</summary>
    internal static void LogIn(string account, string password)
    {
        if (SavedAccounts.IsOneTooMany(account))
        {
            GiveUp("这台设备今天登录的帐号已达上限");
            return;
        }

        // First, or the server could make a guest whose password is lost.
        if (!SavedAccounts.Keep(account, password))
        {
            GiveUp(LanguageManager.GetText("C_Gamesatrt_2001032", true));    // no room
            return;
        }
        bool connected = _idle;
        _idle = _welcoming = _comingBack = Player.Plays = false;
        Player.Account = account;
        Naming.Close();
        CertInvoke.CloseAllDialog();
        LoginScreen.Open().Offer(resume: false, retry: false);
        Wait(SecondsToAnswer);

        _logIn = () =>
        {
            Protection.Prove();
            NetLogin.Instance.C2SLoginAccount(account, password, AsDigest, "{}");
        };
        if (connected) _logIn();
        else ConnectToEntrance(_logIn);
    }

    static Action _logIn = () => { };

    /// <summary>The server wants a certificate first, which takes as long as the player does.</summary>
    internal static void Hold()
    {
        LoadingMgr.Instance.CloseLoading();
        LoginScreen.Open().Offer(resume: true, retry: false);
    }

    /// <summary>Now the device has one.</summary>
    internal static void TryAgain()
    {
        if (Player.Account == "") return;

        Wait(SecondsToAnswer);
        _logIn();
    }

    /// <summary>Leaves the game for the roles of the same account.</summary>
    public static void SwitchRole()
    {
        NetLogin.Instance.C2SQuitGame();
        Player.Plays = false;
        Wait(SecondsToAnswer);
        ConnectToEntrance(_logIn);
    }

    static void ConnectToEntrance(Action ask)
    {
        _host = "";
        GameInformation.ServerId = GameInformation.Entrance;
        Connect(ask);
    }

    static void Connect(Action ask)
    {
        (_ask, _idle) = (ask, false);
        GameConnection.Close();
        Gateway.FindLine((host, port) => GameConnection.Open(_host == "" ? host : _host, _host == "" ? port : _port, OnLineLost), OnLost);
    }

    /// <summary>The SDK's dialogs need a connection, and tell the player themselves while there is none.</summary>
    static void ConnectForWelcome()
    {
        if (_welcoming && !_idle) ConnectToEntrance(() => _idle = true);
    }

    static void Wait(float seconds)
    {
        LoadingMgr.Instance.CloseLoading();
        LoadingMgr.Instance.OpenLoading(seconds, _ => GiveUp("当前网络繁忙，请稍后再试"));
    }

    static void OnRoles(List<int> ids)
    {
        SavedAccounts.NoteLogin(Player.Account);
        if (GameScreen.Current is not NewRoleScreen) Words.AskMode();
        _roles.Clear();
        _rolesToCome = ids.Count;
        if (ids.Count == 0) ShowRoles();
    }

    static void OnRole(int id, string info)
    {
        var role = new Role(id, (string)JObject.Parse(info)["name"]!);
        bool justMade = GameScreen.Current is NewRoleScreen && role.Name == Naming.Chosen;
        if (justMade) Analytics.OnRoleMade(isFirstOfAccount: _rolesToCome == 1);
        _roles.Insert(justMade ? 0 : _roles.Count, role);     // the first one is chosen
        if (_roles.Count == _rolesToCome) ShowRoles();
    }

    static void ShowRoles()
    {
        LoadingMgr.Instance.CloseLoading();
        Naming.Close();
        if (_roles.Count == 0) NewRoleScreen.Open();
        else RoleScreen.Open(_roles);
    }

    /// <summary>To the login if there are none.</summary>
    public static void BackToRoles()
    {
        if (_roles.Count == 0) Leave();
        else ShowRoles();
    }

    public static void MakeRole(string name)
    {
        Wait(SecondsToAnswer);
        NetLogin.Instance.C2SAccountAdd(name, null);
    }

    public static void Enter(Role role)
    {
        Player.Role = role;
        Wait(SecondsToAnswer);
        NetLogin.Instance.C2SAccountLogin(role.Id);
    }

    /// <summary>The role plays on another server.</summary>
    static void OnSentOn(string host, int port, int index, string key, int server)
    {
        (_host, _port) = (host, port);
        GameInformation.ServerId = server;
        Connect(() => NetLogin.Instance.C2SSkipLogin(index, key));
    }

    static void OnEntered(int role)
    {
        LoadingMgr.Instance.CloseLoading();
        if (!_comingBack) HallScreen.Open();
        _comingBack = false;
        Player.Plays = true;
        VTPublic.VtBugly.Identify();
    }

    /// <summary>The player has been told why, and may try another name for a role.</summary>
    static void OnRefused(int error)
    {
        LoadingMgr.Instance.CloseLoading();
        if (error == WrongGatewayToken) TipsManager.Instance.EasyShowPrompt(ErrorTipMgr.Instance.GetErrorMsg(error));    // the library is silent about this one
        if (GameScreen.Current is NewRoleScreen) return;
        if (error is MinorsHours or MinorsDailyLimit)
        {
            GameConnection.Close();     // their panel leads on; the welcome dialog would cover it
            return;
        }

        if (error is WrongPassword or UnknownAccount) SavedAccounts.MarkRefused(Player.Account);
        if (!_welcoming) Leave();    // else the hello was refused, and asking again at once would never end
    }

    static void OnLineLost()
    {
        if (App.Running) Gateway.Report(works: false);
        OnLost();
    }

    static void OnLost()
    {
        if (!App.Running) return;       // the game ends, and its connection with it

        _idle = false;
        if (_welcoming) TimerManager.AddTimer(SecondsBetweenTries, false, ConnectForWelcome);
        else if (_comingBack) TimerManager.AddTimer(SecondsBetweenTries, false, TryToComeBack);
        else if (Player.Plays && NetLogin.QuickKey != 0) ComeBack();
        else GiveUp(Gateway.Refusal != "" ? Gateway.Refusal : "网络错误");
    }

    static void ComeBack()
    {
        _comingBack = true;
        Wait(SecondsToComeBack);
        TryToComeBack();
    }

    static void TryToComeBack()
    {
        if (_comingBack) Connect(() => NetLogin.Instance.C2SLoginQuick(Player.Role.Id));
    }

    static void GiveUp(string reason)
    {
        TipsManager.Instance.EasyShowPrompt(reason);
        Leave();
    }

    /// <summary>Back to the login, where another account may come.</summary>
    public static void Leave()
    {
        LoadingMgr.Instance.CloseLoading();
        Naming.Close();
        QueueMgr.Instance.LeaveQueue([]);
        Gateway.Forget();
        CertInvoke.CloseAllDialog();
        GameConnection.Close();
        _idle = _comingBack = Player.Plays = false;
        Player.Account = "";
        if (!Accounts.Ready)
        {
            LoginScreen.Open().Offer(resume: false, retry: true);
            return;
        }
        YHAccountSystem.CloseAllDialog();
        Welcome();
        ConnectForWelcome();
    }
}
