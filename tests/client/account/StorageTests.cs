using VTPublic.Keychain;
using static VTPublic.AccountStorage.AccountStorage;

namespace ClientTests;

public sealed class AccountStorageTests : RunningClient
{
    const string Key = "_mobile_acct_pwd_production";

    static string Saved => string.Join(' ', GetTotalAccountInfo().Select(saved => saved.MobileAccount + saved.SerializedAccountInfo));

    [Fact]
    public void Accounts_keep_the_order_of_their_last_use()
    {
        AddAccountInfo("A", "1");
        AddAccountInfo("B", "二");
        AddAccountInfo("A", "3");
        Start(null);
        Assert.Equal("B二 A3", Saved);
        Assert.False(TryGetAccountInfo("a", out _));

        DeleteLastAccountInfo();
        Assert.Equal((false, true), (RemoveAccountInfo("A"), RemoveAccountInfo("B")));
        Start(null);
        Assert.Equal(("", "0FAFF621AA47BD5A"), (Saved, Keychain.LoadUserData(Key)));
    }

    [Fact]
    public void Store_that_cannot_be_read_at_all_is_put_aside_and_starts_empty()
    {
        Keychain.SaveUserData(Key, "ABCD");
        AddAccountInfo("A", "1");
        Assert.Equal(("A1", "ABCD"), (Saved, Keychain.LoadUserData(Key + "_damaged")));
        Assert.Contains("Warning: 账号数据读取错误", Logged);
    }

    [Theory]
    [InlineData(86_399, "D", true)]
    [InlineData(86_399, "B", false)]
    [InlineData(86_400, "D", false)]    // A is a whole day old
    public void Three_accounts_a_day_may_log_in(double now, string account, bool overLimit)
    {
        foreach ((int time, string name) in ((string[])["A", "B", "C", "D"]).Index()) AddAccountLoginInfo(name, time);
        Assert.Equal(overLimit, IsSignInLimitationPerdayBefore(account, now));
    }
}
