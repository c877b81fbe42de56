/*
 * Checks that saved accounts and login times outlast restarts, damaged data and wrong calls. The
 * tests write through the static account functions or put raw text into the keychain, then call
 * Start(null), which clears the singletons, so that the next read has to come from what is stored.
 * Saved turns the list into one string that shows both content and order.
 */
using VTPublic.AccountStorage.Core;
using VTPublic.AccountStorage.Crypto;
using VTPublic.AccountStorage.Crypto.Base;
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
        // Adding A again replaced its data and moved it behind B, so the list runs from the
        // longest unused to the latest.
        Assert.Equal("B二 A3", Saved);
        Assert.False(TryGetAccountInfo("a", out _));

        DeleteLastAccountInfo();
        // The last entry was A, so removing A finds nothing and removing B succeeds. The tuple is
        // evaluated from left to right.
        Assert.Equal((false, true), (RemoveAccountInfo("A"), RemoveAccountInfo("B")));
        Start(null);
        Assert.Equal(("", "0FAFF621AA47BD5A"), (Saved, Keychain.LoadUserData(Key)));
    }

    [Fact]
    public void Store_that_cannot_be_read_at_all_is_put_aside_and_starts_empty()
    {
        Keychain.SaveUserData(Key, "ABCD");
        AddAccountInfo("A", "1");
        // The unreadable text is moved to a second key before the new list is written, so it is
        // not lost.
        Assert.Equal(("A1", "ABCD"), (Saved, Keychain.LoadUserData(Key + "_damaged")));
        Assert.Contains("Warning: 账号数据读取错误", Logged);
    }

    [Fact]
    public void Sound_entries_of_a_damaged_list_are_kept()
    {
        Assert.Throws<ArgumentException>(() => AddAccountInfo("", "1"));
        const string List = """[null, {"AccountInfo": {"MobileAccount": null, "SerializedAccountInfo": "1"}}, {"AccountInfo": {"MobileAccount": "A", "SerializedAccountInfo": "1"}}]""";
        // The list is encrypted with the client's own key, so decryption and parsing succeed and
        // just the entries are at fault: one is null and one has no account name.
        Keychain.SaveUserData(Key, Des.Encrypt(List, Client.BuildSettings.Text("keys.savedAccounts")));
        Start(null);
        Assert.Equal("A1", Saved);
    }

    [Theory]
    [InlineData(86_399, "D", true)]
    [InlineData(86_399, "B", false)]
    [InlineData(86_400, "D", false)]    // A is a whole day old
    [InlineData(1, "D", false)]         // C is still to come, so the clock was wrong
    public void Three_accounts_a_day_may_log_in(double now, string account, bool overLimit)
    {
        // A to D log in at seconds 0 to 3. At 86,399 A, B and C all lie within a day, so D is one
        // too many, while B is already among the counted.
        foreach ((int time, string name) in ((string[])["A", "B", "C", "D"]).Index()) AddAccountLoginInfo(name, time);
        Assert.Equal(overLimit, IsSignInLimitationPerdayBefore(account, now));
    }

    [Fact]
    public void Nothing_is_never_written_over_what_is_stored()
    {
        AddAccountInfo("A", "1");
        // Without a list in memory a write must throw, because it would replace the stored
        // accounts with nothing. Saved then still finds A1.
        Storager.Instance.accountCaches = null;
        Assert.Throws<InvalidOperationException>(Storager.Instance.WriteAccounts);
        Assert.Throws<ArgumentException>(() => Storager.Instance.History = null!);
        Assert.Equal("A1", Saved);

        ClearAccountInfo();
        Start(null);
        Assert.Equal("", Saved);
    }

    [Fact]
    public void Buffer_cannot_end_before_it_begins()
    {
        // The highest address itself can be reached; one byte further would wrap round to a low
        // address, so it throws.
        Assert.Equal(nuint.MaxValue, Pointer.Offset(nuint.MaxValue - 4, 4));
        Assert.Throws<InvalidOperationException>(() => Pointer.Offset(nuint.MaxValue - 4, 5));
        Assert.Throws<InvalidOperationException>(() => Pointer.Offset(8, -1));
    }
}
