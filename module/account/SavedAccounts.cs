using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VTPublic.AccountStorage;
using VTPublic.AccountStorage.Core;
using VTPublic.YhSdk;

namespace Q7B3;

/// <summary>The device accounts of this device. None is ever removed: a guest's password exists nowhere else.</summary>
public static class SavedAccounts
{
    // The server does not know it, or not with this password. That may pass, so it is tried again at the next start.
    static string _refused = "";

    /// <summary>The one that was used last; none on a new device, and after the server has refused it.</summary>
    public static AccountInfo? Last => AccountStorage.GetTotalAccountInfo() is [.., var last] && last.MobileAccount != _refused ? last : null;

    public static string PasswordOf(AccountInfo saved) => (string?)JObject.Parse(saved.SerializedAccountInfo)["password"] ?? "";

    /// <summary>Whether the device has it on its disk now.</summary>
    internal static bool Keep(string account, string password)
    {
        _refused = "";
        if (Last is { } last && last.MobileAccount == account && PasswordOf(last) == password) return true;

        JObject kept = AccountStorage.TryGetAccountInfo(account, out string known) ? JObject.Parse(known) : new JObject();
        kept["password"] = password;
        return Store(account, kept);
    }

    static bool Store(string account, JObject kept)
    {
        try
        {
            AccountStorage.AddAccountInfo(account, kept.ToString(Formatting.None));
            return true;
        }
        catch (Exception error) when (error is IOException or JavaException)
        {
            EngineLog.LogWarning(error.Message);
            return false;
        }
    }

    /// <summary>Notes beside the account that plays by which role its owner can find it again.</summary>
    /// <param name="role">None for an account that is no guest's.</param>
    internal static void NoteGuest(Role? role)
    {
        if (!AccountStorage.TryGetAccountInfo(Player.Account, out string known)) return;

        var kept = JObject.Parse(known);
        if (role == null) kept.Remove("guest");
        else kept["guest"] = new JObject { ["id"] = role.Id, ["name"] = role.Name };
        if (kept.ToString(Formatting.None) != known) Store(Player.Account, kept);
    }

    /// <summary>The latest first.</summary>
    internal static List<GuestAccountData> Guests()
    {
        var found = new List<GuestAccountData>();
        foreach (AccountInfo saved in AccountStorage.GetTotalAccountInfo())
        {
            if (JObject.Parse(saved.SerializedAccountInfo)["guest"] is { } role)
                found.Insert(0, new() { RoleId = $"{role["id"]}", RoleName = $"{role["name"]}", MobileAccount = saved.MobileAccount, MobilePassword = PasswordOf(saved) });
        }
        return found;
    }

    internal static void MarkRefused(string account) => _refused = account;

    static double Now => Clock.Wall.GetUtcNow().ToUnixTimeSeconds();

    internal static bool IsOneTooMany(string account) => AccountStorage.IsSignInLimitationPerdayBefore(account, Now);

    internal static void NoteLogin(string account) => AccountStorage.AddAccountLoginInfo(account, Now);
}
