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
    // Who was turned away in this run: for now, the first one first, or because the account is of no use here. All are tried again at the next start.
    static readonly List<string> _barred = [];
    static readonly HashSet<string> _gone = [];

    /// <summary>Who was logging in, or playing, when the server was lost.</summary>
    internal static string Interrupted { get; set; } = "";

    /// <summary>
    /// The one whose login was interrupted, or who has played last, or else will be the first to. Who was turned away makes room for the
    /// others. There is none where a new guest takes nothing from anybody.
    /// </summary>
    public static AccountInfo? Last =>
        LastOf(saved => saved.MobileAccount == Interrupted)
        ?? LastOf(saved => !_barred.Contains(saved.MobileAccount) && !_gone.Contains(saved.MobileAccount))
        ?? LastOf(saved => _barred.IndexOf(saved.MobileAccount) == 0);

    static AccountInfo? LastOf(Predicate<AccountInfo> counts)
    {
        AccountInfo? last = null;
        foreach (AccountInfo saved in AccountStorage.GetTotalAccountInfo())
            if (counts(saved) && (last == null || TurnOf(saved) >= TurnOf(last))) last = saved;
        return last;
    }

    /// <summary>Grows with each change of the account that plays; 0 for one that never has. Those that were saved before turns were counted may have played.</summary>
    static int TurnOf(AccountInfo saved) => (int?)JObject.Parse(saved.SerializedAccountInfo)["turn"] ?? 1;

    public static string PasswordOf(AccountInfo saved) => (string?)JObject.Parse(saved.SerializedAccountInfo)["password"] ?? "";

    /// <summary>Whether the device has it on its disk now. It is the last one only when it has played: the server may not let it in.</summary>
    internal static bool Keep(string account, string password)
    {
        Interrupted = "";
        _barred.Remove(account);
        _gone.Remove(account);
        JObject kept = AccountStorage.TryGetAccountInfo(account, out string known) ? JObject.Parse(known) : new JObject { ["turn"] = 0 };
        if ((string?)kept["password"] == password) return true;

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

    /// <summary>Notes beside the account that plays that it is the last one, and by which role a guest can find it again.</summary>
    /// <param name="guest">None for an account that is no guest's.</param>
    internal static void NotePlayer(Role? guest)
    {
        if (!AccountStorage.TryGetAccountInfo(Player.Account, out string known)) return;

        var kept = JObject.Parse(known);
        AccountInfo last = LastOf(_ => true)!;
        if (last.MobileAccount != Player.Account || (int?)kept["turn"] is null or 0) kept["turn"] = TurnOf(last) + 1;
        if (guest == null) kept.Remove("guest");
        else kept["guest"] = new JObject { ["id"] = guest.Id, ["name"] = guest.Name };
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

    /// <param name="isGone">The server does not know it, or not with this password.</param>
    internal static void TurnAway(string account, bool isGone)
    {
        _barred.Remove(account);
        if (isGone || LastOf(saved => saved.MobileAccount == account) is not { } known || TurnOf(known) == 0) _gone.Add(account);
        else _barred.Add(account);
    }

    static double Now => Clock.Wall.GetUtcNow().ToUnixTimeSeconds();

    internal static bool IsOneTooMany(string account) => AccountStorage.IsSignInLimitationPerdayBefore(account, Now);

    internal static void NoteLogin(string account) => AccountStorage.AddAccountLoginInfo(account, Now);
}
