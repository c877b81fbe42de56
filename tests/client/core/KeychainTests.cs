using Engine;
using StandIns;
using VTPublic.Keychain;

namespace ClientTests.Core;

public sealed class KeychainTests : RunningClient
{
    [Theory]
    [InlineData("Android OS 9 / API-28 (PPR1.180610.011)", "v1 羽毛球")]
    [InlineData("Android OS 10 / API-29 (QKQ1.190910.002)", "")]       // has no storage that apps share freely
    public void Value_survives_removal_of_the_game_up_to_Android_9(string system, string found)
    {
        Start(options => options.Platform = PlatformKind.Android);
        Device.Facts = new WatchedPhone { SystemText = system };
        Keychain.SaveUserData("k1", "v1 羽毛球");
        Assert.Equal("v1 羽毛球", Keychain.LoadUserData("k1"));

        string phone = PhoneStorage.Root;
        Directory.Delete(Persistent, recursive: true);
        Directory.CreateDirectory(Persistent);
        File.Delete(Path.Combine(phone, "keystore.json"));
        Start(options => options.Platform = PlatformKind.Android);

        Assert.Equal(found, Keychain.LoadUserData("k1"));
        string[] shared = Directory.GetFiles(phone, "*", SearchOption.AllDirectories);
        Assert.Equal(found != "" ? 1 : 0, shared.Length);
        if (found != "") Assert.Equal("[AB89DFF5C0304E2D]", File.ReadLines(shared[0]).First());
    }

    [Fact]
    public void Desktop_store_has_its_known_form()
    {
        string file = Path.Combine(Persistent, "user/common/9fd89cffad1edae7db71e5823f7286");
        Assert.Equal("", Keychain.LoadUserData("k1"));
        Assert.False(File.Exists(file));        // reading has to do where nothing can be written

        Keychain.SaveUserData("k1", "v1");
        Assert.Equal(["[75CD458472CAE9A3]", "1B4135D9BA16AC88=CD89C8B20AAFA26F", ""], File.ReadAllLines(file));
        Assert.DoesNotContain("v1", Preferences.GetText("k1"), StringComparison.Ordinal);

        Preferences.DeleteAll();
        Assert.Equal("v1", Keychain.LoadUserData("k1"));
        Assert.Equal("", Keychain.LoadUserData("k2"));
        Assert.Throws<ArgumentException>(() => Keychain.SaveUserData("", "v"));
    }
}
