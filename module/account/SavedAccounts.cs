using Engine;
using Newtonsoft.Json.Linq;
using VTPublic.AccountStorage;
using VTPublic.AccountStorage.Core;

namespace Q7B3;

/// <summary>The device accounts of this device. None is ever removed: a guest's password exists nowhere else.</summary>
public static class SavedAccounts
{
    // The server does not know it, or not with this password. That may pass, so it is tried again at the next start.
    static string s_refused = "";

    /// <summary>The one that was used last; none on a new device, and after the server has refused it.</summary>
    public static AccountInfo? Last => AccountStorage.GetTotalAccountInfo() is [.., var last] && last.MobileAccount != s_refused ? last : null;

    public static string PasswordOf(AccountInfo saved) => (string?)JObject.Parse(saved.SerializedAccountInfo)["password"] ?? "";

    /// <summary>It is on the disk when this returns.</summary>
    internal static void Keep(string account, string password)
    {
        s_refused = "";
        if (Last is { } last && last.MobileAccount == account && PasswordOf(last) == password) return;

        AccountStorage.AddAccountInfo(account, new JObject { ["password"] = password }.ToString(Newtonsoft.Json.Formatting.None));
    }

    internal static void MarkRefused(string account) => s_refused = account;

    static double Now => Clock.Wall.GetUtcNow().ToUnixTimeSeconds();

    internal static bool IsOneTooMany(string account) => AccountStorage.IsSignInLimitationPerdayBefore(account, Now);

    internal static void NoteLogin(string account) => AccountStorage.AddAccountLoginInfo(account, Now);
}
