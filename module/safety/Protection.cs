using VTHFPublic;
using VTHFPublic.XQ.Cert.GameServer;
using VTPublic.Cert.GameServer;
using VTPublic.Cert.UI;
using VTPublic.XQ;
using VTPublic.YhSdk;

namespace Q7B3;

/// <summary>Device certificates. The library's packets carry neither the proof of one nor the device's id, so the game has a command for both.</summary>
class Protection : Feature
{
    const int Command = 94, Proof = 1, DeviceName = 2;

    public override void Init()
    {
        CertInvoke.Init();
        CertInvoke.SetGameServerAPI(new XQGameServerFactory().CreateGameServer());
        CertInvoke.SetInformProjectAction(GameLogin.TryAgain, HoldLogin);
        GameServerAction.onRequestAction += NameDevice;
        Settings.Add(SettingsPage.Account, new LinkSetting("Settings_Protection", "Icon/Shield", Open) { IsThere = () => !Accounts.IsOverseas, State = State });
    }

    static string State() => GameText.Of(CertInvoke.IsCert() ? "Protection_On" : "Protection_Off");

    public override void TearDown() => GameServerAction.onRequestAction -= NameDevice;

    public override void OnLeft() => CertInvoke.CloseAllDialog();

    static void Open()
    {
        if (!YHAccountSystem.IsBindingYunheAccount())
        {
            Toast.Show("Protection_NeedsAccount");
            return;
        }
        CertInvoke.OpenStart();
        WhenClosed(Settings.Refresh);    // the library tells nobody when a certificate comes or goes
    }

    static void HoldLogin()
    {
        GameLogin.Hold();
        WhenClosed(GameLogin.LetGo);
    }

    /// <summary>Runs the action once none of the certificates' dialogs is open.</summary>
    static void WhenClosed(Action action)
    {
        void Look()
        {
            if (CertUIManager.IsAnyOpen) return;

            CertUIManager.UnRegisterUpdateAction(Look);
            action();
        }
        CertUIManager.RegisterUpdateAction(Look);
    }

    /// <summary>Goes before the login of <see cref="Player.Account"/>.</summary>
    internal static void Prove()
    {
        Dictionary<string, string> pair = CertInvoke.GetLoginCertKeys();
        if (pair["sRan"] != "") Send(Proof, pair["sRan"], pair["sCertKey"]);
    }

    static void NameDevice() => Send(DeviceName, Accounts.DeviceId);

    static void Send(int kind, params string[] texts)
    {
        if (!GameConnection.IsConnected) return;

        NetInterface net = GameConnection.Net!;
        net.PacketPrepare(Command);
        net.PacketAddI(kind, 1);
        foreach (string text in texts) net.PacketAddSL(text, 1);
        net.PacketSend();
    }
}
