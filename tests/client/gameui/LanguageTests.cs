using Engine;
using Q7B3;
using Q7B3.Res;
using Q7B3.UI;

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
        Assert.All(Names, name => Assert.True(view.Get<Component>(name) != null, name));
        B3Button[] buttons = [.. new[] { "BtnSubmit", "BtnCancel", "BtnRetry" }.Select(name => view.Get<B3Button>(name)!)];
        Assert.Equal(["确定", "取消", "重试"], buttons.Select(Shown));

        int told = 0;
        LanguageManager.Instance.languageUpdateEvent = () => told++;
        LanguageManager.Instance.SetGameAllLanguage("TraditionalChinese");
        Assert.Equal(["確定", "取消", "重試"], buttons.Select(Shown));
        Assert.Equal(1, told);

        GameSettingIni.ForceInit();
        LanguageManager.Instance.ReloadCache();
        Assert.Equal("TraditionalChinese", LanguageManager.Instance.GetLanguage());
    }

    [Fact]
    public void First_text_of_a_key_counts()
    {
        Dictionary<string, string> texts = new() { ["C_Tip_2000622"] = "earlier" };
        LanguageManager.Instance.InitMultiLanguage(texts, "JsonData/FormExport/languagetext", "SimplifiedChinese");
        Assert.Equal("earlier", texts["C_Tip_2000622"]);
        Assert.Single(Logged, line => line.Contains("key 重复") && line.Contains("C_Tip_2000622"));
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
        text.UpdateByKey();
        Assert.Equal("按 A 键扣杀", text.Text);
    }
}
