using Engine;
using Newtonsoft.Json.Linq;
using VTHFPublic;
using VTPublic.Login;
using VTPublic.UI;
using VTPublic.XQ.Login;
using VTPublic.XQ.Queue;
using VTPublic.YhSdk;

namespace Q7B3;

/// <summary>
/// The way from an account to a role that plays, and back to it when the connection was lost. There is always one
/// <see cref="State"/>, which decides what a hello, a lost line and a refusal mean.
/// </summary>
public static partial class GameLogin
{
    const int WrongGatewayToken = 100;
    const float SecondsToAnswer = 10, SecondsToComeBack = 30;

    static State _state = new Starting();

    /// <summary>The role is in the game and has a line to it. What it says at any other time is lost.</summary>
    public static bool IsIn => _state is Playing;

    static void Go(State next)
    {
        _state = next;
        Player.Plays = next.Plays;
        YHAccountSystem.EnableCloseDialogVerification(!next.Plays);    // at a login there are other accounts to go to
    }

    public static void Init()
    {
        NetLogin.CreateInstance();
        NetLogin.OnConnectedGameServerHandler = () => _state.OnHello();
        NetLogin.OnGetBriefListCallback = OnRoles;
        NetLogin.OnBriefInfoCallback = OnRole;
        NetLogin.OnLoginSucceedCallback = _ => _state.OnEntered();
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
        ConnectToEntrance();
    }

    /// <summary>With the account that was used last, if there is one.</summary>
    public static void Resume()
    {
        // New terms are asked for over the welcome dialog, which stays if they are refused.
        ShowWelcome();
        if (SavedAccounts.Last is { } saved) YHAccountSystem.LoginWithMobileAccount(saved.MobileAccount, SavedAccounts.PasswordOf(saved));
    }

    static void ShowWelcome()
    {
        if (_state is not Welcome) Go(new Welcome());
        LoginScreen.Open().Offer(resume: SavedAccounts.Last != null, retry: false);
        Accounts.OfferGuest();
        YHAccountSystem.OpenWelcomDialog();
    }

    /// <summary>Where each of the SDK's logins and switches ends. Who plays already goes on if it is refused.</summary>
    internal static void LogIn(string account, string password)
    {
        // It is kept first, or the server could make a guest whose password is lost.
        bool isOneTooMany = SavedAccounts.IsOneTooMany(account);
        if (isOneTooMany || !SavedAccounts.Keep(account, password))
        {
            if (isOneTooMany) SavedAccounts.TurnAway(account, isGone: false);
            Toast.Show(isOneTooMany ? "这台设备今天登录的帐号已达上限" : "C_Gamesatrt_2001032");    // no room
            if (!_state.Plays) Leave();
            return;
        }

        bool isConnected = _state is Welcome { IsConnected: true };
        Go(new LoggingIn(account, password));
        Player.Account = account;
        Naming.Close();
        CertInvoke.CloseAllDialog();
        LoginScreen.Open().Offer(resume: false, retry: false);
        Wait(SecondsToAnswer);
        if (isConnected) _state.OnHello();
        else ConnectToEntrance();
    }

    /// <summary>The server wants a certificate or the password first, which takes as long as the player does.</summary>
    internal static void Hold()
    {
        if (_state is not LoggingIn login) return;

        login.IsHeld = true;
        LoadingMgr.Instance.CloseLoading();
    }

    /// <summary>Now the device has a certificate.</summary>
    internal static void TryAgain()
    {
        if (_state is not LoggingIn login) return;

        login.IsHeld = false;
        Wait(SecondsToAnswer);
        login.OnHello();
    }

    /// <summary>The player has closed what held his login, which leads nowhere now.</summary>
    internal static void LetGo()
    {
        if (_state is LoggingIn { IsHeld: true }) MakeRoom();
    }

    /// <summary>The account can't play now, but another one of this device may.</summary>
    /// <param name="isGone">The server does not know it, or not with this password.</param>
    internal static void MakeRoom(bool isGone = false)
    {
        SavedAccounts.TurnAway(Player.Account, isGone);
        Leave();
    }

    /// <summary>Leaves the game for the roles of the same account.</summary>
    public static void SwitchRole()
    {
        NetLogin last = NetLogin.Instance;
        last.C2SQuitGame();
        Go(new LoggingIn(last.Account, last.Password));
        Wait(SecondsToAnswer);
        ConnectToEntrance();
    }

    /// <summary>Back to the login, where another account may come.</summary>
    public static void Leave()
    {
        LoadingMgr.Instance.CloseLoading();
        Naming.Close();
        PanelManger.Instance.ClosePanel<QueuePanel>();
        Gateway.Forget();
        CertInvoke.CloseAllDialog();
        GameConnection.Close();
        if (_state is Starting)
        {
            LoginScreen.Open().Offer(resume: false, retry: true);
            return;
        }
        Go(new Welcome());
        Player.Account = "";
        YHAccountSystem.CloseAllDialog();
        ShowWelcome();
        ConnectToEntrance();
    }

    static void GiveUp(string reason)
    {
        Toast.Show(reason);
        SavedAccounts.Interrupted = Player.Account;
        Leave();
    }

    static void Wait(float seconds)
    {
        LoadingMgr.Instance.CloseLoading();
        LoadingMgr.Instance.OpenLoading(seconds, _ => GiveUp("当前网络繁忙，请稍后再试"));
    }

    /// <summary>
    /// Keeps the player from asking twice. The answer closes the loading dialog; without one the line counts as lost, since it
    /// may have been done all the same.
    /// </summary>
    internal static void WaitForAnswer()
    {
        LoadingMgr.Instance.CloseLoading();
        LoadingMgr.Instance.OpenLoading(SecondsToAnswer, _ => OnLost());
    }

    // The connection

    /// <summary>The server to which the player was sent on, if any.</summary>
    static (string Host, int Port)? _elsewhere;

    static void ConnectToEntrance()
    {
        _elsewhere = null;
        GameInformation.ServerId = GameInformation.Entrance;
        Connect();
    }

    static void Connect()
    {
        GameConnection.Close();
        Gateway.FindLine((host, port) =>
        {
            (string Host, int Port) server = _elsewhere ?? (host, port);
            GameConnection.Open(server.Host, server.Port, OnLineLost);
        }, OnLost);
    }

    static void OnLineLost()
    {
        if (App.Running) Gateway.Report(works: false);
        OnLost();
    }

    internal static void OnLost()
    {
        if (App.Running) _state.OnLost();       // else the game ends, and its connection with it
    }

    /// <summary>The player has been told why.</summary>
    static void OnRefused(int error)
    {
        LoadingMgr.Instance.CloseLoading();
        if (error == WrongGatewayToken) Toast.Show(ErrorTipMgr.Instance.GetErrorMsg(error));    // the library is silent about this one
        _state.OnRefused(error);
    }

    /// <summary>The role plays on another server.</summary>
    static void OnSentOn(string host, int port, int index, string key, int server)
    {
        _elsewhere = (host, port);
        GameInformation.ServerId = server;
        Go(new SentOn(_state.Plays, index, key));
        Wait(_state.Plays ? SecondsToComeBack : SecondsToAnswer);
        Connect();
    }

    // The roles of the account

    static readonly List<Role> _roles = [];
    static int _rolesToCome;

    static void OnRoles(List<int> ids)
    {
        // Another server has taken the account over
        if (_state is SentOn { Plays: false }) Go(new LoggingIn(NetLogin.Instance.Account, NetLogin.Instance.Password));
        if (_state is not LoggingIn) return;

        SavedAccounts.NoteLogin(Player.Account);
        if (GameScreen.Current is not NewRoleScreen) Words.AskMode();
        _roles.Clear();
        _rolesToCome = ids.Count;
        if (ids.Count == 0) ShowRoles();
    }

    static void OnRole(int id, string info)
    {
        var role = new Role(id, (string)JObject.Parse(info)["name"]!);
        if (_state.Plays && id == Player.Role.Id) Naming.Take(role.Name);
        if (_state is not LoggingIn) return;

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
}
