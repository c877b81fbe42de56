/*
 * Checks how texts and pictures are translated, from the lookup of a key to what a component shows
 * after a change of language. ChangeLanguage takes a language name and optionally the game's own
 * dictionary, which is asked after the library's; SetDict supplies entries directly. Placeholders
 * in a text are filled from a dictionary whose key names also decide whether the value is
 * translated. Texts sent by a server go through InterfaceInternational, which unpacks them first.
 */
using System.Reflection;
using Engine;
using EngineTests;
using Q7B3.Res;
using VTPublic;
using VTPublic.UI;
using VTPublic.XQ.International;

namespace ClientTests;

public class TranslationTests() : RunningClient(options => options.PackagedFolder = PackagedContent.Folder)
{
    static TranslatorManager Translator => TranslatorManager.Instance;

    [Fact]
    public void Texts_on_the_screen_follow_the_language()
    {
        Translator.ChangeLanguage("SimplifiedChinese", null);
        var plain = new SceneObject("Plain").AddComponent<PubText>();
        var name = new SceneObject("Name").AddComponent<PubText>();
        var wait = new SceneObject("Wait").AddComponent<PubText>();
        var gone = new SceneObject("Gone").AddComponent<PubText>();
        // On a PubText this flag keeps the wording untranslated. On a PubImage, in the next test,
        // the same flag is what makes the picture follow the language.
        name.IsCancelTranslated = true;
        plain.SetKey("网络错误");
        name.SetKey("网络错误");
        wait.SetKey("操作过于频繁，请{0}秒后再试", new() { ["{0}"] = "2" });
        // A destroyed text must not disturb the change of language that follows.
        EngineObject.DestroyNow(gone.Owner);

        Translator.ChangeLanguage("TraditionalChinese", null);
        // The key is translated with its placeholder still in it, and the 2 is put in afterwards.
        Assert.Equal(("網路錯誤", "网络错误", "操作過於頻繁，請2秒後再試"), (plain.Text, name.Text, wait.Text));

        // An empty name is ignored and the current language stays.
        Translator.ChangeLanguage("", null);
        Assert.Equal("TraditionalChinese", Translator.GetCurLan());
    }

    [Fact]
    public void Picture_follows_the_language_if_it_is_told_to()
    {
        PubInterfaceMgr.Instance.SetPubInterface(DispatchProxy.Create<IPubInterface, GameWithSprites>());
        Translator.ChangeLanguage("SimplifiedChinese", null);
        PubImage plain = new SceneObject("Plain").AddComponent<PubImage>(), translated = new SceneObject("Translated").AddComponent<PubImage>();
        translated.IsCancelTranslated = true;
        plain.SetKey("Icon/Person");
        translated.SetKey("Icon/Person");
        Assert.Equal("Person", translated.Sprite!.Name);

        // The replacement path is written with a backslash and must still find the sprite.
        Translator.ChangeLanguage("TraditionalChinese", new() { ["Icon/Person"] = "Icon\\Shield" });
        Assert.Equal(("Person", "Shield"), (plain.Sprite!.Name, translated.Sprite.Name));
    }

    /// <summary>
    /// DispatchProxy.Create derives a type from this class, so it has to stay unsealed and keep a
    /// parameterless constructor. Only LoadSprite gives a real answer.
    /// </summary>
    public class GameWithSprites : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? member, object?[]? args) =>
            member!.Name == nameof(IPubInterface.LoadSprite) ? ResManager.Instance.atlasLoader.GetSprite((string)args![0]!) : null;
    }

    [Fact]
    public void Plain_text_comes_back_with_its_first_wording_in_the_languages_font()
    {
        Label label = new SceneObject("Plain").AddComponent<Label>();
        label.Text = "开始";
        label.Owner.AddComponent<EngineUITextTranslator>();
        (label.Text, label.Owner.Active) = ("继续", false);

        var language = new WithFont(Bundle.BuiltIn.Load<Font>("Font/Fallback")!);
        Localize.Init(language);
        label.Owner.Active = true;
        // Takes the shared language back before the assertion, so that a failure cannot leave it
        // set for other tests.
        Localize.Init(null);
        Assert.Equal(("开始", language.Font), (label.Text, label.Font));
    }

    sealed record WithFont(Font Font) : ILocalize
    {
        public Font GetFont() => Font;
    }

    [Fact]
    public void Library_text_wins_over_the_games()
    {
        Translator.ChangeLanguage("TraditionalChinese", new() { ["取消"] = "不要", ["羽毛球"] = "羽球", ["空"] = "" });
        // The library keeps 取消 in spite of the game's 不要, while 羽毛球 comes from the game's
        // dictionary.
        Assert.Equal(("取消", "羽球"), (Translator.GetTranslateText("取消"), Translator.GetTranslateText("羽毛球")));
        // An empty entry is returned as it is by GetTranslation, but GetTranslateText falls back
        // to the key.
        Assert.Equal(("", "空"), (Translator.GetTranslation("空", true), Translator.GetTranslateText("空")));
    }

    [Fact]
    public void Empty_library_text_lets_the_games_through()
    {
        PatchPackage("com.vantor.xq.international", "English.json", """{"取消":"","确定":"OK"}""");
        // The client is started after the patch so that it reads the changed package.
        Start(options => options.PackagedFolder = PackagedContent.Folder);
        Translator.ChangeLanguage("English", new() { ["取消"] = "Cancel", ["确定"] = "Fine" });
        Assert.Equal(("Cancel", "OK"), (Translator.GetTranslateText("取消"), Translator.GetTranslateText("确定")));
    }

    [Theory]
    [InlineData("两\n行", "一\\n二", "一\n二")]
    [InlineData("C:\\new", null, "C:\\new")]    // a missing key stays as it is
    public void Keys_and_texts_have_their_escapes(string key, string? text, string shown)
    {
        // The dictionary holds its keys with a line break written as backslash and n, while the
        // lookup is made with the real character. The text found is turned the other way.
        if (text != null) Translator.SetDict(new() { [key.Replace("\n", "\\n")] = text });
        Assert.Equal(shown, Misc.GetPubLan(key));
    }

    /// <summary>
    /// {0} and $who have their value translated, $$who takes it as it is, and a bare who is no
    /// placeholder at all. In the last row the value's own marks stay, since nothing is given for
    /// them.
    /// </summary>
    [Theory]
    [InlineData("{0}", "赢", "勝")]
    [InlineData("$who", "赢", "勝")]
    [InlineData("$$who", "赢", "赢")]
    [InlineData("who", "赢", "who")]
    [InlineData("{1}", "{0}和$$who", "{0}和$$who")]
    public void Placeholder_says_whether_its_value_is_translated(string name, string value, string shown)
    {
        Translator.SetDict(new() { ["赢"] = "勝" });
        Assert.Equal(shown, Translator.GetTranslateTextByParam(name, new() { [name] = value }));
    }

    [Fact]
    public void Value_may_bring_in_further_names()
    {
        Translator.SetDict(new() { ["奖品"] = "$$player的球拍" });
        // $$player is listed first but appears only once {0} has become the translated 奖品, so it
        // must be filled in after that.
        Assert.Equal("获得林的球拍", Translator.GetTranslateTextByParam("获得{0}", new() { ["$$player"] = "林", ["{0}"] = "奖品" }));
    }

    /// <summary>
    /// Packed text is an array of a template and its values; @@ marks a value as literal and is
    /// dropped. $10 must not be read as $1 followed by 0, and a date keeps its written form.
    /// Whatever does not have this shape is shown as sent.
    /// </summary>
    [Theory]
    [InlineData("""["获得$item",{"item":"@@Sword"}]""", "获得Sword")]
    [InlineData("""["$1,$10",{"1":"a","2":0,"3":0,"4":0,"5":0,"6":0,"7":0,"8":0,"9":0,"10":"2026-01-01T00:00:00"}]""", "a,2026-01-01T00:00:00")]
    [InlineData("@@林", "林")]
    [InlineData("你好", "你好")]
    [InlineData("", "")]
    [InlineData("[1]", "[1]")]
    [InlineData("[]", "[]")]
    [InlineData("""["a",{"b":[]}]""", """["a",{"b":[]}]""")]
    public void Server_text_may_be_packed(string sent, string shown) =>
        Assert.Equal(shown, InterfaceInternational.Unpack(sent).ToString());

    [Fact]
    public void Server_texts_are_looked_up_in_other_languages()
    {
        Dictionary<string, string> server = new() { ["赢"] = "勝" };
        InterfaceInternational.InitData(null, server, InterfaceInternational.LANGUAGE_TRAD);
        Assert.Equal("勝", InterfaceInternational.Unpack("赢").Pack());

        InterfaceInternational.InitData(null, server, InterfaceInternational.LANGUAGE_CH);
        // The dictionary is the same, but with LANGUAGE_CH the text stays as the server sent it.
        Assert.Equal("赢", InterfaceInternational.Unpack("赢").Pack());
    }
}
