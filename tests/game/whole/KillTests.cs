using Peers;
using VTPublic.AccountStorage;

namespace GameTests;

/// <summary>
/// The game is killed amid a first start, a purchase, a patch and a sign-in, and the next start finds all that the player had seen
/// confirmed. KILL_ROUNDS of four kills each make a longer run, KILL_SEED one with other moments.
/// </summary>
public sealed class KillTests : AppStoreTest
{
    // Milliseconds that each takes on an idle machine
    const int FirstStart = 4000, Purchase = 2500, Patch = 3000, SignIn = 1500;

    const int PatchedFiles = 200;

    [Theory]
    [InlineData(PlatformKind.Windows)]
    [InlineData(PlatformKind.Android)]
    [InlineData(PlatformKind.IPhone)]
    public void Next_start_finds_what_was_confirmed(PlatformKind platform)
    {
        var random = new Random(MonkeyTests.Variable("KILL_SEED", 1) + (int)platform * 1000);
        for (int round = 0; round < MonkeyTests.Variable("KILL_ROUNDS", 1); round++) PlayThrough(platform, $"晨风{round}", random);
    }

    void PlayThrough(PlatformKind platform, string name, Random random)
    {
        string[] others = Made;
        Player player = NewPlayer(platform).Launch();
        player.KillAmid(random.Next(FirstStart), () => player.PassLaunchScreen().SignInAsGuest().WaitFor("GUI_NewRole")).Start();
        AssertSaved(player, others);

        (int setting, int gems) = (0, Gems);
        player.EnterHall(name).KillAmid(random.Next(Purchase), () =>
        {
            player.Press("BtnSettings").Press("Voice_LiveText/Control");
            setting = 1;
            player.Hit(Key.Escape).WaitUntilGone("GUI_Settings");
            if (platform == PlatformKind.Windows) return;    // pays in a browser

            player.Press("BtnShop").Press("BtnPay").Press("确认付款").WaitFor(Paid);
            gems += 60;
        }).Start().ReturnToHall(name);
        Assert.InRange(player.Ask(() => Preferences.GetInt("VoiceWithoutLiveText")), setting, 1);
        if (player.Sees("确认付款")) player.Press("取消");
        player.Press("BtnShop").WaitFor("GUI_Shop");
        Until(() => Gems == Servers.Get<ShopService>().Orders.Count(order => order.Paid) * 60);
        Assert.InRange(Gems, gems, gems + 60);

        string version = PublishPatch(name);
        player.Quit().Launch().KillAmid(random.Next(Patch), () => player.PassLaunchScreen()).Start();
        Assert.All(Enumerable.Range(0, PatchedFiles), i => Assert.Equal(version, File.ReadAllText(Path.Combine(player.Data, $"PubData/{i}"))));

        player.KillAmid(random.Next(SignIn), () => player.SignIn(name + "二").WaitFor("GUI_NewRole")).Start();
        AssertSaved(player, others);
        player.ReturnToHall(name).Quit();
    }

    string[] Made => Servers.Memory.Change(() => Servers.Game.Accounts.Keys.ToArray());

    /// <summary>Whom the server knows from this device, the device knows.</summary>
    void AssertSaved(Player player, string[] others) =>
        Assert.Subset(player.Ask(() => AccountStorage.GetTotalAccountInfo().ConvertAll(saved => saved.MobileAccount)).ToHashSet(), Made.Except(others).ToHashSet());

    /// <returns>What stands in each of its files.</returns>
    string PublishPatch(string text)
    {
        string package = Path.Combine(Folder, "package");
        DamagedFolderTest.CopyFiles(EngineTests.PackagedContent.Folder, package, DamagedFolderTest.FilesOf(EngineTests.PackagedContent.Folder));
        Directory.CreateDirectory(Path.Combine(package, "PubData"));
        for (int i = 0; i < PatchedFiles; i++) File.WriteAllText(Path.Combine(package, $"PubData/{i}"), text);
        Patches.Publish(package, Servers.Get<PatchService>().Folder);
        return text;
    }
}
