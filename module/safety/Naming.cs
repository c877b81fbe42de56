using VTPublic.RenameUI;
using VTPublic.UI;
using VTPublic.XQ.Rename;

namespace Q7B3;

/// <summary>The names of roles, given and changed on the library's naming panel.</summary>
public class Naming : Feature
{
    const int Refused = 0, Done = 1, Taken = 5;

    /// <summary>The name that the player has confirmed last. The server's answer does not repeat it.</summary>
    internal static string Chosen { get; private set; } = "";

    /// <summary><see cref="Player.Role"/> has its new name.</summary>
    public static event Action? Renamed;

    static RenameModule Panel => RenameModule.Instance;

    public override void Init()
    {
        Panel.ResetRenameLevelData(1, 1, 9);
        Panel.actNameChanged = () => Take(Chosen);
        NetXQRename.OnAskrenameRspCallback = OnGranted;
        NetXQRename.OnLoginrenameRspCallback = _ => LoadingMgr.Instance.CloseLoading();     // the login waits for the player now
        NetXQRename.OnRenameRspCallback = result =>
        {
            LoadingMgr.Instance.CloseLoading();
            if (result == Refused && Player.Plays && Panel.costMoney > Shop.Gems) Toast.Show("Rename_Gems", ("{0}", $"{Panel.costMoney}"));
            else Toast.Show(result == Done ? "改名成功" : result == Taken ? "这个名字已经有人用了" : "改名失败，请稍后再试");
        };
        SendAsRename();
    }

    public override void OnLeft() => Close();

    internal static void SendAsRename()
    {
        NetXQRename wire = NetXQRename.Instance;
        wire.SetProtocol();
        Panel.actSendRename = (name, type, cost) =>
        {
            GameLogin.WaitForAnswer();
            wire.SendRename(Chosen = name, type, cost);
        };
        Panel.actSendLoginRename = (role, name) =>
        {
            GameLogin.WaitForAnswer();
            wire.SendLoginRename(role, Chosen = name);
        };
    }

    /// <summary>The panel opens when the server has said what it costs.</summary>
    public static void AskRename()
    {
        _toCome++;
        _isAwaited = true;
        Panel.SendAskRename();
    }

    static int _toCome;             // answers to the player; the server may also grant a rename by itself
    static bool _isAwaited;

    /// <summary>He has left the dialog in which he has asked.</summary>
    internal static void StopAsking() => _isAwaited = false;

    static void OnGranted(int type, uint cost)
    {
        if (_toCome == 0) return;

        _toCome--;
        if (_isAwaited) return;

        PanelManger.Instance.ClosePanel<NamePanel>();
        Panel.SendAskCloseRename();
    }

    /// <summary>The role has this name now.</summary>
    internal static void Take(string name)
    {
        if (name == Player.Role.Name) return;

        Player.Role = new Role(Player.Role.Id, name);
        Renamed?.Invoke();
    }

    /// <summary>There is no role to rename yet: the name goes into the request that makes one.</summary>
    internal static void OpenForNewRole()
    {
        Panel.actSendRename = (name, _, _) => GameLogin.MakeRole(Chosen = name);
        Panel.actSendAskCloseRename = GameLogin.BackToRoles;
        Panel.OnAskrenameRsp((int)RenameType.NewPlayerMakeName, 0);
    }

    /// <summary>Also when the role or its line goes, and with it the answers that were to come.</summary>
    internal static void Close()
    {
        _toCome = 0;
        PanelManger.Instance.ClosePanel<NamePanel>();
        SendAsRename();
    }
}
