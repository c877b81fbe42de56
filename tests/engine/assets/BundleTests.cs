/*
 * Checks how assets are found in a bundle, tied to assets of other bundles, reported when damaged
 * and released. Each test writes the files of Content() into a folder of its own, and
 * ContentFolder.Open packs them before it opens the bundle, so the packer and the loader are
 * tested together. The log, the atlas requests and the running engine are static, so a test that
 * touches them has to undo it before it ends.
 */
using System.Runtime.CompilerServices;
using Engine;

namespace EngineTests;

public sealed class BundleTests
{
    /// <summary>
    /// Under these rules the files below land in the bundles the tests open: UI/Atlas/Common,
    /// UI/Prefabs with its subfolders, and Scene/Login.
    /// </summary>
    const string Rules = """
        [{ "dirName": "UI/Atlas", "packingType": 1 }, { "dirName": "UI", "packingType": 2 }, { "dirName": "Scene", "packingType": 4 }]
        """;

    /// <summary>A template that shows a picture of an atlas, in bundles of their own.</summary>
    static ContentFolder Content() => new ContentFolder()
        .With("bundles/packABConfig.json", Rules)
        .With("bundles/UI/Atlas/Common/atlas", "pixelsPerUnit=200\nRed  border=1,2,3,4")
        .WithPicture("bundles/UI/Atlas/Common/Red.png", 8, 6, Color.red)
        .WithPicture("bundles/UI/Atlas/Common/Green.png", 300, 20, Color.green)
        .With("bundles/UI/Prefabs/Mail/Item.ui", "Item\n  + Piece  sprite=Common/Red")
        .With("bundles/UI/Prefabs/Item.txt", "text")
        .With("bundles/UI/Prefabs/Old/Mail/Item.ui", "Older")
        .With("bundles/Scene/Login.scene", "Camera\n  + Piece\nRoot\n  + Piece  other=Camera");

    [Fact]
    public void Asset_is_found_by_the_end_of_its_path_and_its_type()
    {
        using ContentFolder content = Content();
        Bundle bundle = content.Open("UI/Prefabs");

        // Case doesn't count, but the name has to begin at a folder boundary: "mail/item" finds
        // Mail/Item, while "il/Item" further down starts inside a folder name and finds nothing.
        var item = bundle.Load<SceneObject>("mail/item");
        Assert.Equal("Item", item!.Name);
        Assert.Same(item, bundle.Load<SceneObject>("Item"));
        Assert.Equal("Older", bundle.Load<SceneObject>("Old/Mail/Item")!.Name);
        // Item.txt and Mail/Item.ui both answer to "Item", so the requested type decides between
        // them, and a type that neither has gives null.
        Assert.Equal("text", bundle.Load<TextAsset>("Item")!.Text);
        Assert.True(bundle.Load<SceneObject>("il/Item") == null);
        Assert.True(bundle.Load<Picture>("Item") == null);
    }

    [Fact]
    public void Damaged_asset_is_missing_and_said_so_each_time()
    {
        using ContentFolder content = Content().With("bundles/UI/Prefabs/Odd.ttf", "junk");
        Bundle bundle = content.Open("UI/Prefabs");
        List<string> logged = [];
        void Note(string text, string stack, LogKind kind) => logged.Add(text);
        EngineLog.Received += Note;
        // The second load has to fail aloud like the first, so a failure may not be remembered
        // silently; hence the two messages counted below.
        Assert.True(bundle.Load<Font>("Odd") == null && bundle.Load<Font>("Odd") == null);
        EngineLog.Received -= Note;
        Assert.Equal(2, logged.Count(text => text.StartsWith("UI/Prefabs/Odd can't be read", StringComparison.Ordinal)));
    }

    [Fact]
    public void Template_shows_the_picture_of_another_bundle()
    {
        using ContentFolder content = Content();
        // The atlas is opened first, so the template finds its picture at once. The next test
        // leaves it closed.
        Bundle atlas = content.Open("UI/Atlas/Common");
        Sprite sprite = content.Open("UI/Prefabs").Load<SceneObject>("Mail/Item")!.GetComponent<Piece>()!.sprite!;

        Assert.Same(atlas.Load<SpriteAtlas>("Common")!.Get("Red"), sprite);
        // The size is that of the PNG, while the 200 and the border come from the text file
        // "atlas" beside it.
        Assert.Equal((8, 6, 200), (sprite.Rect.width, sprite.Rect.height, sprite.PixelsPerUnit));
        Assert.Equal(new Vector4(1, 2, 3, 4), sprite.Border);

        // Its edge goes on outwards, so that no neighbour shines through a smaller picture
        var page = (Picture)sprite.Texture;
        Assert.Equal(Color.red, page.GetPixel((int)sprite.Rect.x, (int)sprite.Rect.y));
        Assert.Equal(Color.red, page.GetPixel((int)sprite.Rect.x - 4, (int)sprite.Rect.y - 4));

        atlas.Unload(true);
        // The variable still holds its reference. The comparison is the engine's own and counts an
        // unloaded object as null, which a plain reference check would miss.
        Assert.True(sprite == null);
    }

    [Fact]
    public void Picture_of_a_closed_atlas_follows_when_the_atlas_is_there()
    {
        using ContentFolder content = Content();
        Action<SpriteAtlas>? answer = null;
        // With the atlas closed, loading the template raises Wanted with the atlas name and a
        // callback, which is kept here to be answered later.
        void Want(string name, Action<SpriteAtlas> give) => answer = name == "Common" ? give : null;
        SpriteAtlas.Wanted += Want;
        Sprite sprite = content.Open("UI/Prefabs").Load<SceneObject>("Mail/Item")!.GetComponent<Piece>()!.sprite!;
        SpriteAtlas.Wanted -= Want;
        Assert.Equal(1, sprite.Rect.width);

        // The callback fills in the sprite that the template already holds, so the same object now
        // has the width of Red.png.
        answer!(content.Open("UI/Atlas/Common").Load<SpriteAtlas>("Common")!);
        Assert.Equal(8, sprite.Rect.width);
    }

    [Fact]
    public void Manifest_names_the_bundles_to_open_before()
    {
        using ContentFolder content = Content();
        // Opened for the packing that comes with it, which writes the manifest read next.
        content.Open("UI/Prefabs");
        Bundle bundle = Bundle.Open(Path.Combine(content.Packaged, "AssetBundles/AssetBundles"))!;

        var manifest = bundle.Load<BundleManifest>("AssetBundleManifest")!;
        // Bundle files are named by the MD5 of the bundle's name. The first is the atlas, needed
        // by the second, UI/Prefabs, because Item.ui shows Common/Red.
        Assert.Equal(["4fa5c5b673ccec1eff05afe480629ffa.assetbundle"], manifest.DependenciesOf("27beb1ef02553a061388c74cb8544a5c.assetbundle"));
        Assert.Empty(manifest.DependenciesOf("4fa5c5b673ccec1eff05afe480629ffa.assetbundle"));
    }

    [Fact]
    public void Bundle_may_lie_anywhere_in_a_file()
    {
        using ContentFolder content = Content();
        // This packs the folder and closes the bundle again, so that the assets below come from
        // the copy.
        content.Open("UI/Prefabs").Unload(true);
        byte[] bundle = File.ReadAllBytes(Path.Combine(content.Packaged, "AssetBundles/27beb1ef02553a061388c74cb8544a5c.assetbundle"));
        string path = Path.Combine(content.Packaged, "package");
        File.WriteAllBytes(path, [.. new byte[1000], .. bundle, .. new byte[1000]]);

        // The offset must hit the first byte of the bundle: 1000 skips the padding, 999 is one
        // short and gives null, as does a file that doesn't exist.
        Assert.Equal("text", Bundle.Open(path, 1000)!.Load<TextAsset>("Item")!.Text);
        Assert.True(Bundle.Open(path, 999) == null);
        Assert.True(Bundle.Open(path + "s") == null);
    }

    [Fact]
    public void Scene_is_opened_from_its_bundle()
    {
        using ContentFolder content = Content();
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = content.Packaged });
        try
        {
            content.Open("Scene/Login");
            Scene.Load("Login");
            // The scene's objects are looked up after a step of the engine has followed the load.
            App.Step(0.1f);
            Assert.Same(Scene.Find("Camera"), Scene.Find("Root")!.GetComponent<Piece>()!.other!.Owner);
        }
        finally
        {
            App.Stop();
        }
    }

    [Fact]
    public void Unloading_spares_what_is_in_use()
    {
        using ContentFolder content = Content();
        Bundle bundle = content.Open("UI/Prefabs");
        SceneObject item = bundle.Load<SceneObject>("Mail/Item")!;
        // Just the Id is kept, so nothing refers to the text any more, whereas the item stays in a
        // local variable.
        int text = LoadText(bundle);

        Bundle.UnloadUnused();
        Assert.Same(item, bundle.Load<SceneObject>("Mail/Item"));
        // A new Id shows that the text was dropped and read again.
        Assert.NotEqual(text, LoadText(bundle));

        // With false the bundle closes but its loaded objects live on, unlike Unload(true) above.
        bundle.Unload(false);
        Assert.True(item != null);
    }

    // By itself, so that no local variable holds the text
    [MethodImpl(MethodImplOptions.NoInlining)]
    static int LoadText(Bundle bundle) => bundle.Load<TextAsset>("Item")!.Id;
}
