namespace VTPublic.YhSdk;

/// <summary>A device account, and the platform account that is bound to it.</summary>
public class AccessAuthentication
{
    public AccessAuthentication(string? yunheAccount, string? mobileUsername, string? mobilePassword)
    {
        (YunheAccount, MobileUsername, MobilePassword) = (yunheAccount, mobileUsername, mobilePassword);
        YHDelegate.OnYHAccountCB?.Invoke(new() { ["yhUser"] = yunheAccount, ["mobileUser"] = mobileUsername });
    }

    public string? YunheAccount { get; set; }
    public string? MobileUsername { get; set; }
    public string? MobilePassword { get; set; }

    /// <summary>The one that the player uses.</summary>
    public static AccessAuthentication? CurrentAccessAuthentication { get; set; }

    public static void SetYhUser(string? account)
    {
        YunheLogger.Log("SetYhUser: " + account);
        (CurrentAccessAuthentication ??= new(account, null, null)).YunheAccount = account;
    }

    public static void SetMobileUser(string? account) => (CurrentAccessAuthentication ??= new(null, account, null)).MobileUsername = account;

    public static void SetMobilePass(string? password) => (CurrentAccessAuthentication ??= new(null, null, password)).MobilePassword = password;

    public override string ToString() =>
        Utilities.FormatToString(null, nameof(AccessAuthentication), new Dictionary<string, string?> { ["Yunhe User"] = YunheAccount, ["Mobile User"] = MobileUsername });
}
