/*
 * Follows a language change through the launch view, the stored setting, the text tables and the
 * text components. Most tests set a language or key and read the text that results, with Logged
 * showing what was reported on the way. The last ones look at text itself: tutorial hints that
 * depend on the gamepad, pictures among characters, and registration for language updates.
 */
using Engine;
using Q7B3;
using Q7B3.Res;
using Q7B3.UI;
using VTPublic.XQ.International;

namespace ClientTests;

public sealed class LanguageTests : GamepadTest
{
    static readonly string[] Names =
    [
        "VideoImage", "InfoText", "ProgressBar", "Dialog", "DialogContentText", "BtnSubmit", "BtnCancel",
        "BtnRetry", "BtnAge", "BtnClose", "BGMaskImage", "PanelAgeNotice", "AgeTips", "Text_healthText",
    ];

    static string Shown(B3Button button) => button.Transform.Child<B3Text>("Text").Text;

    [Fact]
    public void Launch_view_follows_the_language()
    {
        GameSettingIni.ForceInit();
        LanguageManager.Instance.SetGameAllLanguage("SimplifiedChinese");
        UILink view = EngineObject.Copy(ResManager.Instance.Load<SceneObject>("UI/Prefabs/GameStart/GUI_GameStart")!, Canvas.Transform).GetComponent<UILink>()!;
        Step();
        // The name is passed as the message, so a failure tells which control the view lacks.
        Assert.All(Names, name => Assert.True(view.Get<Component>(name) != null, name));
        B3Button[] buttons = [.. new[] { "BtnSubmit", "BtnCancel", "BtnRetry" }.Select(name => view.Get<B3Button>(name)!)];
        Assert.Equal(["确定", "取消", "重试"], buttons.Select(Shown));

        int told = 0;
        LanguageManager.Instance.languageUpdateEvent = () => told++;
        LanguageManager.Instance.SetGameAllLanguage("TraditionalChinese");
        // The buttons change without a frame in between, and the update event is raised once for
        // the whole switch.
        Assert.Equal(["確定", "取消", "重試"], buttons.Select(Shown));
        Assert.Equal(1, told);

        // Reading the settings and the cache again shows that the choice was stored and not just
        // held in memory.
        GameSettingIni.ForceInit();
        LanguageManager.Instance.ReloadCache();
        Assert.Equal("TraditionalChinese", LanguageManager.Instance.GetLanguage());
    }

    [Fact]
    public void Language_that_cannot_be_stored_is_shown()
    {
        // A directory with this name makes it impossible to create the file, so storing fails
        // while the new language must still take effect.
        Directory.CreateDirectory(Path.Combine(Persistent, "setting.ini.new"));     // in the way of the file
        LanguageManager.Instance.SetGameAllLanguage("TraditionalChinese");
        Assert.Equal("TraditionalChinese", LanguageManager.Instance.GetLanguage());
    }

    [Fact]
    public void First_text_of_a_key_counts()
    {
        Dictionary<string, string> texts = new() { ["C_Tip_2000622"] = "earlier" };
        LanguageManager.Instance.InitMultiLanguage(texts, "JsonData/FormExport/languagetext", "SimplifiedChinese");
        // A key that is already in the dictionary keeps its text. The table's version is dropped
        // and the repeat is logged.
        Assert.Equal("earlier", texts["C_Tip_2000622"]);
        Assert.Single(Logged, line => line.Contains("key 重复") && line.Contains("C_Tip_2000622"));
        // The text has to contain a real line break, not the two characters of an escape.
        Assert.Contains('\n', texts["C_Gamesatrt_20268"]);

        int known = texts.Count;
        LanguageManager.Instance.InitMultiLanguage(texts, "JsonData/FormExport/languagetext", "Klingon");
        Assert.Equal(known, texts.Count);    // a missing table is no end
    }

    [Fact]
    public void Tutorial_speaks_of_the_controls_at_hand()
    {
        var text = Make<B3Text>("Hint");
        text.Owner.Active = true;
        text.SetKey("Guide_Smash", B3TEXT_TYPE.GUIDE);
        Assert.Equal("点击右下角的按钮扣杀", text.Text);
        PlugIn();
        // Plugging in a gamepad is not relied on to change the text; the key is looked up again
        // here, and then the wording for the pad is chosen.
        text.UpdateByKey();
        Assert.Equal("按 A 键扣杀", text.Text);
    }

    [Fact]
    public void Emote_stands_among_the_characters_and_moves()
    {
        var text = Make<B3MeshText>("Chat");
        var pictures = text.Owner.AddComponent<TextPictures>();
        pictures.Sprites = [.. Enumerable.Range(0, 3).Select(i => new Sprite(new Picture(8, 8), new Rect(0, 0, 8, 8), Vector2.zero, 100, default) { Name = $"{i}" })];
        var emote = text.Owner.AddComponent<B3Emote>();
        emote.b3MeshText = text;
        text.Owner.Active = true;

        // There are sprites 0 to 2, so the first tag has a picture and the second, 9, has none.
        text.Text = "好<sprite=1>!<sprite=9>";
        Step(2);
        Image picture = text.Transform.Child<Image>("Picture");
        Assert.Equal(("1", 26f, 26f), (picture.Sprite!.Name, picture.Transform.Rect.width, picture.Transform.Rect.height));
        Assert.Equal(26, picture.Transform.AnchoredPosition.x - text.Transform.Rect.x, 1f);

        emote.SetEmote(true, 0, 2);
        List<string> shown = [];
        for (int i = 0; i < 35; i++)
        {
            Step();
            // Notes a sprite only when it differs from the last one, so 35 frames shrink to the
            // order of the pictures.
            if (shown.LastOrDefault() != picture.Sprite!.Name) shown.Add(picture.Sprite.Name);
        }
        // The animation runs through 0, 1 and 2 and then starts over.
        Assert.Equal(["0", "1", "2", "0"], shown);

        // The range ends before it begins. The emote then stays on its first picture, and the text
        // is still the tag for 2 after 35 frames.
        emote.SetEmote(true, 2, 1);
        Step(35);
        Assert.Equal("<sprite=2>", text.Text);
    }

    [Fact]
    public void Text_with_pictures_that_was_shown_often_is_registered_once()
    {
        var text = Make<CountingText>("Chat");
        // A tuple assignment works from left to right, so each round switches the text off and
        // then on again.
        for (int i = 0; i < 5; i++) (text.Owner.Active, text.Owner.Active) = (false, true);
        // Activation may have updated the text already, so the count starts again before the
        // language update. Five registrations would then give 5 and not 1.
        text.Updates = 0;
        TranslatorManager.Instance.UpdateLanguage();
        Assert.Equal(1, text.Updates);
    }

    sealed class CountingText : B3MeshText
    {
        internal int Updates;

        /// <summary>
        /// Counts the call in place of the lookup, so the test needs no key.
        /// </summary>
        public override void UpdateByKey() => Updates++;
    }
}
