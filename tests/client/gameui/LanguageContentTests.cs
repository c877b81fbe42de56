/*
 * Packs a small content folder with a picture and a template for each of two languages, starts the
 * client on it and switches between them. The folder must be filled and packed before Start, which
 * is given the packed path. The tests then read back which text, picture and template is in use,
 * also for a language that has no content.
 */
using Engine;
using EngineTests;
using Q7B3.UI;
using VTPublic.XQ.International;

namespace ClientTests;

/// <summary>Texts, pictures and templates that a package has once for each language.</summary>
public sealed class LanguageContentTests : RunningClient
{
    readonly ContentFolder _content = new ContentFolder().With("bundles/packABConfig.json", """[{ "dirName": "UI/Atlas", "packingType": 1 }, { "dirName": "UI/Prefabs", "packingType": 0 }, { "dirName": "JsonData", "packingType": 0 }]""");

    public LanguageContentTests()
    {
        foreach (string language in new[] { "SimplifiedChinese", "TraditionalChinese" })
        {
            // The picture is as wide as the language name is long, 17 or 18, so its width tells
            // which file was loaded.
            _content.WithPicture($"bundles/UI/Atlas/{language}_Language/Word.png", language.Length, 2, Color.red);
            _content.With($"bundles/UI/Atlas/{language}_Language/atlas", "");
            _content.With($"bundles/UI/Prefabs/Word/{language}.ui", $"Of{language}\n");
        }
        _content.With("packages/com.vantor.xq.international/data/TraditionalChinese.json", """{ "取消": "", "确定": "確定" }""");
        Assert.Empty(_content.Pack(out _));
        Start(options => options.PackagedFolder = _content.Packaged);
        new SceneObject("Canvas").AddComponent<Canvas>();
    }

    public override void Dispose()
    {
        // The client ends first, as it runs on the folder that is deleted next.
        base.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void Text_that_the_library_leaves_empty_is_the_games()
    {
        TranslatorManager.Instance.ChangeLanguage("TraditionalChinese", new() { ["取消"] = "不要", ["确定"] = "好" });
        // An empty entry in the library's table gives way to the game's text, while a filled one
        // wins over it.
        Assert.Equal(("不要", "確定"), (Misc.GetPubLan("取消"), Misc.GetPubLan("确定")));
    }

    [Fact]
    public void Pictures_and_templates_change_with_it_and_stay_where_it_has_none()
    {
        LanguageManager.Instance.SetGameAllLanguage("SimplifiedChinese");
        var image = new SceneObject("Image", Scene.Find("Canvas")!.Transform).AddComponent<B3Image>();
        image.SetPath("Language/Word");
        var place = new SceneObject("Place", Scene.Find("Canvas")!.Transform) { Active = false }.AddComponent<B3LanguageReplace>();
        // The object is still inactive here, so the path is known by the time the component
        // starts.
        place.prefabsPath = "UI/Prefabs/Word/SimplifiedChinese";
        place.Owner.Active = true;
        Assert.Equal((17f, "OfSimplifiedChinese"), Shown());

        LanguageManager.Instance.SetGameAllLanguage("TraditionalChinese");
        Step();
        Assert.Equal((18f, "OfTraditionalChinese"), Shown());

        LanguageManager.Instance.SetGameAllLanguage("Klingon");
        Step();
        // Shown expects a single child, so a replaced template has to be gone. For an unknown
        // language both the picture and the template stay as they were.
        Assert.Equal((18f, "OfTraditionalChinese"), Shown());

        (float, string) Shown() => (image.Sprite!.Rect.width, Assert.Single(Enumerable.Range(0, place.Transform.Count).Select(i => place.Transform[i].Name)));
    }
}
