/*
 * Checks resource loading against bundles that are packed for the purpose. xUnit makes a new
 * instance for each test, so the constructor packs a small content folder, starts a client on the
 * result and takes its ResManager, and Dispose takes down the client before the folder. The
 * pictures differ in width, so that the width of a sprite tells which file it came from. The last
 * tests leave the bundles and check stored settings, patched packing rules and the package's
 * manifest.
 */
using Engine;
using EngineTests;
using Q7B3;
using Q7B3.Res;

namespace ClientTests;

public sealed class ResourceTests : RunningClient
{
    const string Rules = """
        [{ "dirName": "UI/Atlas", "packingType": 1 }, { "dirName": "UI/Prefabs", "packingType": 0 }, { "dirName": "UI", "packingType": 2 }]
        """;

    /// <summary>
    /// Top.ui lies in Prefabs and needs a sprite of Icons, while Small.ui lies in Icons and needs
    /// one of Prefabs, so the two bundles depend on each other. Mail/Open exists three times: 8
    /// wide in Texture, 10 in Textures and 6 in Atlas.
    /// </summary>
    readonly ContentFolder _content = new ContentFolder()
        .With("bundles/packABConfig.json", Rules)
        .With("bundles/UI/Prefabs/Main/Top.ui", "Top\n  + Image  sprite=Icons/Red")
        .WithPicture("bundles/UI/Prefabs/Blue.png", 4, 4, Color.blue)
        .WithPicture("bundles/UI/Icons/Red.png", 4, 4, Color.red)
        .With("bundles/UI/Icons/Small.ui", "Small\n  + Image  sprite=Prefabs/Blue")
        .WithPicture("bundles/UI/Texture/Mail/Open.png", 8, 4, Color.green)
        .WithPicture("bundles/UI/Textures/Mail/Open.png", 10, 4, Color.green)
        .WithPicture("bundles/UI/Textures/Mail/Sent.png", 12, 4, Color.green)
        .WithPicture("bundles/UI/Textures/Common/NoImage.png", 2, 4, Color.white)
        .With("bundles/UI/Atlas/Common/atlas", "")
        .WithPicture("bundles/UI/Atlas/Common/NoImage.png", 4, 4, Color.white)
        .With("bundles/UI/Atlas/Mail/atlas", "")
        .WithPicture("bundles/UI/Atlas/Mail/Open.png", 6, 4, Color.green);

    readonly ResManager _resources;

    public ResourceTests()
    {
        Assert.Empty(_content.Pack(out _));
        Start(options => options.PackagedFolder = _content.Packaged);
        _resources = ResManager.Instance;
    }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
    }

    static Sprite? Shown(SceneObject? template) => template!.GetComponent<Image>()!.Sprite;

    [Fact]
    public void Bundles_that_need_each_other_are_opened_once()
    {
        var top = _resources.Load<SceneObject>("UI/Prefabs/Main/Top.ui");
        Assert.True(Shown(top) != null);
        Assert.True(Shown(_resources.Load<SceneObject>("UI/Icons/Small.ui")) != null);
        Assert.Same(top, _resources.Load<SceneObject>("UI/Prefabs/Main/Top.ui"));

        var loader = (MobileResLoader)_resources.resLoader;
        ABNode prefabs = loader.GetABNode("27beb1ef02553a061388c74cb8544a5c", true)!;
        ABNode icons = loader.GetABNode(ResUtility.String2MD5("UI/Icons"), true)!;
        // Each node must list just the other one. Following dependencies without noting what is
        // being opened already would go round between these two without end.
        Assert.Equal([icons], prefabs.dependencies);
        Assert.Equal([prefabs], icons.dependencies);
    }

    [Fact]
    public void Clearing_spares_what_was_loaded_for_good()
    {
        var kept = _resources.Load<SceneObject>("UI/Prefabs/Main/Top.ui", isStatic: true);
        Sprite? open = _resources.atlasLoader.GetSprite("Mail/Open");

        // The atlas sprite goes with this clearing, but the prefab loaded as static stays until
        // ClearStaticCache. Asking for the sprite again loads it anew, 6 wide as in Atlas.
        _resources.UnloadUnusedAssets();
        Assert.True(Shown(kept) != null);
        Assert.True(open == null);
        Assert.Equal(6, _resources.atlasLoader.GetSprite("Mail/Open")!.Rect.width);

        ((MobileResLoader)_resources.resLoader).ClearStaticCache();
        // The variable still holds its reference, so this can be true only because engine objects
        // compare equal to null once they are destroyed. Assert.Null looks at the reference alone
        // and would fail here.
        Assert.True(kept == null);
    }

    [Fact]
    public void Kept_atlas_survives_clearing()
    {
        _resources.atlasLoader.GetSprite("Mail/Open");
        _resources.atlasLoader.KeepAtlas("Mail");
        Sprite? open = _resources.atlasLoader.GetSprite("Mail/Open");
        _resources.UnloadUnusedAssets();
        Assert.True(open != null);
    }

    [Theory]
    [InlineData("Mail/Closed")]
    [InlineData("None/Any")]
    public void Missing_sprite_shows_the_default_one(string path)
    {
        Sprite? sprite = _resources.atlasLoader.GetSprite(path);
        Assert.True(sprite != null);
        Assert.Same(_resources.atlasLoader.defaultSprite, sprite);
    }

    /// <summary>
    /// A path that names no sprite gives null, unlike a path to a missing sprite, which gives the
    /// default one.
    /// </summary>
    [Theory]
    [InlineData("Mail")]
    [InlineData("Mail/")]
    [InlineData(" ")]
    public void Path_without_a_sprite_gives_none(string path) => Assert.True(_resources.atlasLoader.GetSprite(path) == null);

    /// <summary>
    /// Open is 8 wide in Texture and 10 in Textures, so 8 proves the order. Sent is in Textures
    /// alone, and None is in neither, which leads to Textures/Common/NoImage with its width of 2.
    /// </summary>
    [Theory]
    [InlineData("Mail/Open", 8)]    // the newer folder first
    [InlineData("Mail/Sent", 12)]
    [InlineData("Mail/None", 2)]
    public void Development_setup_reads_sprites_from_their_folders(string path, float width) => Assert.Equal(width, new EditorAtlasLoader().GetSprite(path)!.Rect.width);

    [Fact]
    public void Loader_without_bundles_leaves_atlases_empty()
    {
        // The editor's loader has no bundle to give, so the answer is null and not a default
        // sprite. Logged is searched for the whole line, so the space at its end counts.
        var atlases = new MobileAtlasLoader();
        atlases.Init(new EditorResLoader());
        Assert.True(atlases.GetSprite("Mail/Open") == null);
        Assert.Contains("Error: 加载不到AB??? Path:UI/Atlas/Mail  AtlasName:Mail ", Logged);
    }

    /// <summary>
    /// Three misses end differently: without a bundle there is null and a log line, a bundle
    /// without the asset gives null, and a path outside the folders in Rules throws.
    /// </summary>
    [Fact]
    public void Missing_asset_is_told_with_its_path()
    {
        Assert.True(_resources.Load<SceneObject>("UI/Shop/None.ui") == null);
        Assert.Contains(Logged, line => line.StartsWith("Error: Not Find AssetBundle! Path:UI/Shop/None.ui", StringComparison.Ordinal));
        Assert.True(_resources.Load<SceneObject>("UI/Prefabs/None.ui") == null);
        Assert.Throws<ArgumentException>(() => _resources.Load<SceneObject>("Other/None.ui"));
    }

    [Fact]
    public void Caches_are_cleared_after_a_while_without_a_load()
    {
        var top = _resources.Load<SceneObject>("UI/Prefabs/Main/Top.ui");
        (_resources.autoClearCache, _resources.clearCacheInterval) = (true, 1);
        // Two steps of 0.4 make 0.8, short of the interval of 1, so the prefab must survive. The
        // loop below brings 1.2 and then 1.6 without another load.
        Step(2, 0.4f);
        _resources.Update();
        Assert.True(top != null);

        for (int i = 0; i < 2; i++)
        {
            Step(1, 0.4f);
            _resources.Update();
        }
        Assert.True(top == null);
    }

    [Fact]
    public void Settings_are_stored_with_each_change()
    {
        GameSettingIni.Instance.SetString("B3Language", "X");
        Assert.Equal("[OTHER_SETTING]\nB3Language=X\n\n", File.ReadAllText(Path.Combine(Persistent, "setting.ini")).ReplaceLineEndings("\n"));

        RedPointSave.playerID = "42";
        RedPointSave.Instance.SetInt("Mail", "7", 1);
        // Key 8 is held in memory only, as save is false: the file must lack it, yet it is the one
        // still counted after 7 is removed.
        RedPointSave.Instance.SetInt("Mail", "8", 1, save: false);
        GameSettingIni.ForceInit();
        Assert.Equal("X", GameSettingIni.Instance.GetString("B3Language"));
        Assert.Equal("", GameSettingIni.Instance.GetString("none"));
        Assert.Contains("[42Mail]", File.ReadAllText(Path.Combine(Persistent, "redpointsave.ini")));
        Assert.DoesNotContain("8=1", File.ReadAllText(Path.Combine(Persistent, "redpointsave.ini")));
        RedPointSave.Instance.RemoveKey("Mail", "7");
        Assert.Equal(1, RedPointSave.Instance.ReturnDicCount("Mail"));
    }

    [Fact]
    public void Patched_rules_hold_after_the_update_although_the_manager_was_used_during_it()
    {
        File.WriteAllText(Path.Combine(Persistent, ResDefine.filePath), """[{ "dirName": "Patched", "packingType": 0 }]""");
        // After ReInit the file in the data folder wins over the packaged one. Its single entry
        // replaces the three of Rules and is not added to them.
        _resources.ReInit();
        Assert.Equal("Patched", Assert.Single(ResDefine.GetPackABConfig()).dirName);
    }

    [Fact]
    public void Manifest_of_the_package_answers_its_values()
    {
        File.WriteAllText(Path.Combine(_content.Packaged, "metadata.json"), """{ "store": "seven" }""");
        Assert.Equal(("seven", null), (Utility.Android.AndroidMetaData.GetMetaData("store"), Utility.Android.AndroidMetaData.GetMetaData("other")));
    }
}
