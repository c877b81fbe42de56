using System.Globalization;
using Client;
using Engine;
using Newtonsoft.Json.Linq;
using VTHFPublic;
using VTPublic.ConfirmPanel;
using VTPublic.Login;
using VTPublic.UI;
using VTPublic.XQ.Login;

namespace Q7B3;

/// <summary>The way from an account to a role that plays, and back to it when the connection was lost.</summary>
public static class GameLogin
{
    const int AsDigest = 1, WrongPassword = 1;
    const float SecondsToAnswer = 10, SecondsToComeBack = 30, SecondsBetweenTries = 1;

    static readonly List<Role> s_roles = [];
    static int s_rolesToCome;

    // Where the player is, or was last, and what is asked there once the server has said hello
    static string s_host = "";
    static int s_port;
    static Action s_ask = () => { };
    static bool s_comingBack;

    public static void Init()
    {
        NetLogin.CreateInstance();
        NetLogin.OnConnectedGameServerHandler = () => s_ask();
        NetLogin.OnGetBriefListCallback = OnRoles;
        NetLogin.OnBriefInfoCallback = OnRole;
        NetLogin.OnLoginSucceedCallback = OnEntered;
        NetLogin.OnLoginFailCallback = OnRefused;
        NetLogin.OnLoginSkipCallback = OnSentOn;
        NetLogin.OnQuickLoginFailCallback = () => GiveUp("过期的连接");
        ErrorTipMgr.Instance.SetOnAntiIndulgenceDelegate((_, text) => ConfirmPanelMgr.Instance.ShowConfirm(new ConfirmPanelData { message = text, noNeedCancelBtn = true }));
    }

    public static void LogIn(string account, string password)
    {
        string[] server = BuildSettings.Text("addresses.gameServer").Split(':');
        (s_host, s_port) = (server[0], server.Length > 1 ? int.Parse(server[1], CultureInfo.InvariantCulture) : 0);
        Wait(SecondsToAnswer);
        Connect(() => NetLogin.Instance.C2SLoginAccount(account, password, AsDigest, "{}"));
    }

    static void Connect(Action ask)
    {
        s_ask = ask;
        GameConnection.Open(s_host, s_port, OnLost);
    }

    static void Wait(float seconds)
    {
        LoadingMgr.Instance.CloseLoading();
        LoadingMgr.Instance.OpenLoading(seconds, _ => GiveUp("当前网络繁忙，请稍后再试"));
    }

    static void OnRoles(List<int> ids)
    {
        s_roles.Clear();
        s_rolesToCome = ids.Count;
        if (ids.Count == 0) ShowRoles();
    }

    static void OnRole(int id, string info)
    {
        var role = new Role(id, (string)JObject.Parse(info)["name"]!);
        bool justMade = GameScreen.Current is NewRoleScreen screen && screen.RoleName == role.Name;
        s_roles.Insert(justMade ? 0 : s_roles.Count, role);     // the first one is chosen
        if (s_roles.Count == s_rolesToCome) ShowRoles();
    }

    static void ShowRoles()
    {
        LoadingMgr.Instance.CloseLoading();
        if (s_roles.Count == 0) NewRoleScreen.Open();
        else RoleScreen.Open(s_roles);
    }

    /// <summary>To the login if there are none.</summary>
    public static void BackToRoles()
    {
        if (s_roles.Count == 0) Leave();
        else RoleScreen.Open(s_roles);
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
        (s_host, s_port) = (host, port);
        Connect(() => NetLogin.Instance.C2SSkipLogin(index, key));
    }

    static void OnEntered(int role)
    {
        LoadingMgr.Instance.CloseLoading();
        if (!s_comingBack) HallScreen.Open();
        s_comingBack = false;
        Player.Plays = true;
    }

    /// <summary>The player has been told why, and may try another name for a role.</summary>
    static void OnRefused(int error)
    {
        LoadingMgr.Instance.CloseLoading();
        if (GameScreen.Current is NewRoleScreen) return;

        Leave();
        if (error == WrongPassword) ((LoginScreen)GameScreen.Current!).MarkPassword();
    }

    static void OnLost()
    {
        if (!App.Running) return;       // the game ends, and its connection with it

        if (s_comingBack) TimerManager.AddTimer(SecondsBetweenTries, false, TryToComeBack);
        else if (Player.Plays && NetLogin.QuickKey != 0) ComeBack();
        else GiveUp("网络错误");
    }

    static void ComeBack()
    {
        s_comingBack = true;
        Wait(SecondsToComeBack);
        TryToComeBack();
    }

    static void TryToComeBack()
    {
        if (s_comingBack) Connect(() => NetLogin.Instance.C2SLoginQuick(Player.Role.Id));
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
        GameConnection.Close();
        s_comingBack = Player.Plays = false;
        if (GameScreen.Current is not LoginScreen) LoginScreen.Open();
    }
}
