using VTPublic.AccountStorage.Core;

namespace VTPublic.AccountStorage;

/// <summary>The device accounts that were used here. They stay when the game is installed anew; each change is stored inside its call, which fails as the key store does.</summary>
public static class AccountStorage
{
    const double Day = 86400;

    static Storager Store => Storager.Instance;

    static List<AccountCache> Accounts => Store.ReadAccounts();

    static AccountCache? Find(string mobileAccount) => Accounts.Find(saved => saved.AccountInfo.MobileAccount == mobileAccount);

    /// <summary>The list that is held changes once the new one is stored.</summary>
    static void Change(Action<List<AccountCache>> change)
    {
        List<AccountCache> before = Accounts, changed = [.. before];
        change(changed);
        Store.accountCaches = changed;
        try
        {
            Store.WriteAccounts();
        }
        catch
        {
            Store.accountCaches = before;
            throw;
        }
    }

    /// <summary>An account that is saved already moves to the end.</summary>
    public static void AddAccountInfo(string mobileAccount, string serializedAccountInfo)
    {
        ArgumentException.ThrowIfNullOrEmpty(mobileAccount);
        AccountCache? known = Find(mobileAccount);
        Change(accounts =>
        {
            if (known != null) accounts.Remove(known);
            accounts.Add(new AccountCache(mobileAccount, serializedAccountInfo, known?.Segment ?? new Segment()));
        });
    }

    public static bool RemoveAccountInfo(string mobileAccount)
    {
        if (Find(mobileAccount) is not { } known) return false;

        Change(accounts => accounts.Remove(known));
        return true;
    }

    public static bool TryGetAccountInfo(string mobileAccount, out string serializedAccountInfo)
    {
        AccountCache? known = Find(mobileAccount);
        serializedAccountInfo = known?.AccountInfo.SerializedAccountInfo ?? "";
        return known != null;
    }

    /// <summary>Copies; the one that was added last comes last.</summary>
    public static List<AccountInfo> GetTotalAccountInfo() => Accounts.ConvertAll(saved => new AccountInfo(saved.AccountInfo.MobileAccount, saved.AccountInfo.SerializedAccountInfo));

    public static void DeleteLastAccountInfo() => Change(accounts =>
    {
        if (accounts.Count > 0) accounts.RemoveAt(accounts.Count - 1);
    });

    public static void ClearAccountInfo() => Change(accounts => accounts.Clear());

    /// <summary>A login beyond the limit is not noted.</summary>
    /// <param name="currentTimestamp">Seconds, on whichever clock the caller trusts.</param>
    public static void AddAccountLoginInfo(string mobileAccount, double currentTimestamp)
    {
        List<LoginInfo> logins = LastDay(currentTimestamp);
        logins.RemoveAll(login => login.MobileAccount == mobileAccount);
        if (logins.Count < Storager.MOBILE_ACCOUNT_LIMITS) logins.Add(new LoginInfo(mobileAccount, currentTimestamp));
        Store.History = logins;
    }

    /// <summary>Whether this account would be one too many within a day.</summary>
    public static bool IsSignInLimitationPerdayBefore(string mobileAccount, double currentTimestamp)
    {
        List<LoginInfo> logins = LastDay(currentTimestamp);
        return logins.Count >= Storager.MOBILE_ACCOUNT_LIMITS && !logins.Exists(login => login.MobileAccount == mobileAccount);
    }

    /// <summary>The same test. Neither action runs: it was never settled which outcome each belongs to.</summary>
    public static bool CheckSignInLimitationPerdayAfter(string mobileAccount, double currentTime, Action? moreAction, Action? retryAction) =>
        IsSignInLimitationPerdayBefore(mobileAccount, currentTime);

    /// <summary>One from the future was noted while the clock was wrong.</summary>
    static List<LoginInfo> LastDay(double now) => Store.History.FindAll(login => now - login.LoginTimestamp is >= 0 and < Day);
}
