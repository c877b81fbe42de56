/*
 * Checks what the packer writes, leaves alone, deletes and refuses. Content() has one source of
 * each sort: an atlas, a package, a plain file and the match logic beside the content folder. Pack
 * returns the faults and hands out the list of files it wrote, so a test can tell a rewritten file
 * from one that was merely still there.
 */
using Engine;
using Packer;

namespace EngineTests;

public sealed class PackingTests
{
    static ContentFolder Content() => new ContentFolder()
        .With("bundles/packABConfig.json", """[{ "dirName": "UI", "packingType": 1 }]""")
        .With("bundles/UI/Atlas/Common/atlas", "")
        .WithPicture("bundles/UI/Atlas/Common/Red.png", 8, 6, Color.red)
        .WithPicture("bundles/UI/Atlas/Common/Blue.png", 8, 6, Color.blue)
        .With("packages/com.vantor.baselogic/word2pinyin.json", "{}")
        .With("files/Ini/server.ini", "[A]")
        .With("../matchlogic/lib/main.py", "pass");

    [Fact]
    public void Only_what_changed_is_written()
    {
        using ContentFolder content = Content();
        Assert.Empty(content.Pack(out IReadOnlyList<string> written));
        // The first pack writes everything, in ordinal order, capitals before small letters. The
        // two hashed names are the bundles of the atlas and of the package.
        Assert.Equal(
        [
            "AssetBundles/4fa5c5b673ccec1eff05afe480629ffa.assetbundle", "AssetBundles/68b00dc8e821494acf7160fb8ebd68a9.assetbundle",
            "AssetBundles/AssetBundles", "Ini/server.ini", "PythonRes/logic.fls", "packABConfig.json", "patch.txt",
        ], written);

        Assert.Empty(content.Pack(out written));
        Assert.Empty(written);

        content.With("files/Ini/server.ini", "[B]").Pack(out written);
        // patch.txt changes along with any listed file, because it holds a hash and a length for
        // each.
        Assert.Equal(["Ini/server.ini", "patch.txt"], written);

        // A file whose source is gone must leave the output as well, or it would linger in the
        // game.
        File.Delete(Path.Combine(content.Source, "files/Ini/server.ini"));
        content.Pack(out _);
        Assert.False(File.Exists(Path.Combine(content.Packaged, "Ini/server.ini")));
    }

    [Fact]
    public void Same_content_gives_the_same_bytes()
    {
        using ContentFolder one = Content(), other = Content();
        one.Pack(out IReadOnlyList<string> written);
        other.Pack(out _);
        // The output was empty before, so "written" names all files. The two folders have
        // different paths and were packed at different moments, neither of which may get into the
        // bytes.
        foreach (string file in written) Assert.Equal(File.ReadAllBytes(Path.Combine(one.Packaged, file)), File.ReadAllBytes(Path.Combine(other.Packaged, file)));
    }

    [Fact]
    public void Patch_holds_what_differs()
    {
        using ContentFolder old = Content(), now = Content().With("files/Ini/server.ini", "[B]");
        old.Pack(out _);
        now.Pack(out _);
        string patch = Path.Combine(now.Packaged, "7");
        // The patch counts one differing file, server.ini; the patch.txt that goes with it isn't
        // counted.
        Assert.Equal(1, PatchList.WritePatch(old.Packaged, now.Packaged, patch));
        Assert.Equal("[B]", File.ReadAllText(Path.Combine(patch, "Ini/server.ini")));
        // The 3 after the bar is the length of "[B]" in bytes.
        Assert.Contains("Ini/server.ini=FDB46324C3ACF38DA329AC6F682FE121|3", File.ReadAllText(Path.Combine(patch, "patch.txt")));
    }

    [Theory]
    [InlineData("bundles/Sound/a.txt", "", "bundles/Sound/a.txt(1): no rule in packABConfig.json says which bundle this belongs to")]
    [InlineData("packages/a/b.xyz", "", "packages/a/b.xyz(1): files ending in '.xyz' are no assets")]
    [InlineData("packages/a/b.png", "x", "packages/a/b.png(1): this is no picture")]
    [InlineData("packages/a/b.data", "Piece", "packages/a/b.data(1): there is no DataAsset Piece")]
    [InlineData("bundles/UI/Atlas/Common/atlas", "Rad  border=1,2,3,4", "bundles/UI/Atlas/Common/atlas(1): there is no picture Rad")]
    [InlineData("bundles/UI/Atlas/Common/atlas", "Red  bordr=1", "bundles/UI/Atlas/Common/atlas(1): AtlasSprite has no field bordr")]
    [InlineData("packages/a/b.ui", "A\n  + Piece  sprite=Red\n  + Piece  sprite=Blue", "packages/a/b.ui(2): Red may be c/a/Red or UI/Atlas/Common/Red")]
    public void Fault_in_content_is_told(string path, string text, string fault)
    {
        using ContentFolder content = Content().With(path, text);
        // A second Red.png makes the short name ambiguous, while Blue on the next line of the
        // template still has one match and gives no fault.
        if (text.Contains("sprite=Red", StringComparison.Ordinal)) content.WithPicture("packages/c/a/Red.png", 1, 1, Color.red);
        Assert.Equal([fault], content.Pack(out _));
        // A fault anywhere stops the packer before it creates its output folder.
        Assert.False(Directory.Exists(content.Packaged));
    }
}
