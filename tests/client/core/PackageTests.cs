using Engine;
using EngineTests;
using VTPublic;

namespace ClientTests;

/// <summary>The library's packages, as the packer makes them.</summary>
public class PackageTests() : RunningClient(options => options.PackagedFolder = PackagedContent.Folder)
{
    const string Package = "com.vantor.baselogic";

    [Fact]
    public void Asset_comes_from_the_newest_package()
    {
        Assert.Contains("MT6", PubABManager.Load<TextAsset>(Package, "text/MTKSoC.txt")!.Text);

        PatchPackage(Package, "MTKSoC.txt", "a\r\nb\rc\n");
        Start(options => options.PackagedFolder = PackagedContent.Folder);
        Assert.Equal(["a", "b\rc", ""], PubABManager.LoadTxtAllLines(Package, "MTKSoC"));
    }

    [Fact]
    public void Missing_asset_is_looked_for_among_the_built_in_ones()
    {
        Assert.True(PubABManager.Load<TextAsset>(Package, "Font/OFL.txt") != null);
        Assert.Contains("Error: 资源加载不到：Font/OFL.txt", Logged);

        Assert.True(PubABManager.Load<TextAsset>("com.vantor.none", "Font/OFL.txt") != null);
        Assert.Empty(PubABManager.LoadTxtAllLines(Package, "none.txt"));
        Assert.Contains("Error: load com.vantor.baselogic none.txt failed", Logged);
    }

    [Theory]
    [InlineData("长安3号", false, "changan3hao")]    // the usual one of several readings
    [InlineData("羽毛球 A", true, "ymq A")]
    public void Characters_are_spelt_out(string words, bool head, string spelt) => Assert.Equal(spelt, WordToPinYin.Instance.WordsToPinyin(words, head));
}
