using VTPublic.YhSdk;

namespace Q7B3;

/// <summary>The door to the SDK's account management, and what that asks of its host: the guests who have played on this device.</summary>
class AccountManagement : Feature
{
    public override void Init()
    {
        Settings.Add(SettingsPage.Account, new LinkSetting("Settings_Manage", "Icon/Person", YHAccountSystem.OpenManageDialog) { State = Describe });
        Player.RoleChanged += NotePlayer;

        YHAccountSystem.EnableFindGuestAccount(true);
        YHAccountSystem.SetChangeAccountTipMessage("可在【设置】->【帐号管理】中找回这台设备上的游客角色");

        // In place of the handlers before, which are those of the module that was loaded before.
        YHDelegate.FindGuestAccountHandler = answer =>
        {
            NotePlayer();    // he may have been bound a moment ago
            answer(SavedAccounts.Guests());
        };
        YHDelegate.OnSelectGuestAccountDataHandler = guest => YHImplGS.SwitchAccountWithMobile(guest.MobileAccount, guest.MobilePassword);
        YHDelegate.OnCloseDialogBind = () =>
        {
            NotePlayer();
            if (Player.Plays) Settings.Refresh();
        };
        YHDelegate.OnOpenDialogVerification = GameLogin.Hold;
        YHDelegate.OnCloseDialogVerification = () => GameLogin.MakeRoom();
    }

    public override void OnEntered() => NotePlayer();

    static string Describe()
    {
        if (YHAccountSystem.IsBindingYunheAccount()) return Utilities.EncodeYunheAccount(AccessAuthentication.CurrentAccessAuthentication!.YunheAccount);

        foreach (AccountBindInfo bind in YHAccountSystem.GetBindingData().Values)
            if (bind.GetProvider() is { } provider) return $"{provider} {bind.nick}";
        return GameText.Of("Settings_Guest");
    }

    static bool IsGuest => !YHAccountSystem.IsBindingYunheAccount() && YHAccountSystem.GetBindingData().Count == 0;

    /// <summary>In a switch, the SDK has the next account before the game has left the last.</summary>
    static void NotePlayer()
    {
        if (Player.Plays && AccessAuthentication.CurrentAccessAuthentication?.MobileUsername == Player.Account)
            SavedAccounts.NotePlayer(IsGuest ? Player.Role : null);
    }
}
