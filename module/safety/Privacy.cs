using Client;
using Engine;
using VTPublic;

namespace Q7B3;

/// <summary>The player's consent. Until he has given it, the library reads nothing that tells who he is, and the game reaches no server of its own.</summary>
class Privacy : Feature
{
    const string Agreed = "PrivacyAgreed";

    static string Page => BuildSettings.Text(Accounts.IsOverseas ? "addresses.account.overseasSite" : "addresses.account.site") + "/html/privacy.html";

    /// <summary>Before all else, since the library begins with its switch on.</summary>
    internal static void SetGate() => PubCore.Instance.canGetPrivateInformation = Preferences.GetInt(Agreed) == 1;

    /// <summary>Who does not agree can't play.</summary>
    internal static void Ask(Action goOn)
    {
        if (PubCore.Instance.canGetPrivateInformation)
        {
            goOn();
            return;
        }
        LoginScreen.Open().Offer(resume: false, retry: false);
        PrivacyHelper.Instance.OpenPrivacy(Page, GameText.Of("Privacy_Refuse"), GameText.Of("Privacy_Agree"), () => App.Quit(), () =>
        {
            PrivacyHelper.Instance.Close();
            Preferences.Set(Agreed, 1);
            SetGate();
            goOn();
        });
    }

    public override void Init() => Settings.Add(SettingsPage.Help, new LinkSetting("Settings_Privacy", "Icon/Lock", Read));

    static void Read() => PrivacyHelper.Instance.CheckPrivacy(Page, GameText.Of("Privacy_Read"), PrivacyHelper.Instance.Close);
}
