using System.Reflection;
using Engine;
using EngineTests;
using Peers;
using Q7B3.UI;
using ScriptHost;
using VTPublic;
using VTPublic.XQ;
using VTPublic.XQ.International;

namespace ClientTests;

/// <summary>The game's own module, as the client loads it.</summary>
public sealed class ModuleTests : RunningClient
{
    public ModuleTests() : base(options => options.PackagedFolder = PackagedContent.Folder) { }

    static T Part<T>(string screen, string name) where T : class => Scene.Find(screen)!.GetComponent<UILink>()!.Get<T>(name)!;

    static void Press(string screen, string button) => Part<B3Button>(screen, button).Clicked.Raise();

    static void WaitFor(string screen) => StepUntil(() => Scene.Find(screen) != null);

    static void LogIn(string account, string password = "123456")
    {
        Part<B3InputField>("GUI_Login", "Account").Text = account;
        Part<B3InputField>("GUI_Login", "Password").Text = password;
        Press("GUI_Login", "BtnLogin");
    }

    /// <summary>With an account that has no role yet.</summary>
    static void Enter(string account)
    {
        LogIn(account);
        WaitFor("GUI_NewRole");
        Part<B3InputField>("GUI_NewRole", "Name").Text = "晨风";
        Press("GUI_NewRole", "BtnMake");
        WaitFor("GUI_Role");
        Step(2);
        Press("GUI_Role", "BtnEnter");
        WaitFor("GUI_Hall");
    }

    [Fact]
    public void Player_logs_in_and_starts_a_match_from_the_hall()
    {
        using var server = new GameServer();
        GameModule.Open(server);
        Step();
        Part<B3InputField>("GUI_Login", "Account").Text = "wind";
        Press("GUI_Login", "BtnLogin");
        Assert.False(Part<Image>("GUI_Login", "AccountWrong").Owner.Active);
        Assert.True(Part<Image>("GUI_Login", "PasswordWrong").Owner.Active);

        Part<B3InputField>("GUI_Login", "Password").Text = "123456";
        Assert.False(Part<Image>("GUI_Login", "PasswordWrong").Owner.Active);
        Enter("wind");
        Assert.Equal("晨风", Part<Label>("GUI_Hall", "PlayerName").Text);

        Press("GUI_Hall", "BtnMatch");
        Step();
        Assert.Equal("晨风", Part<Label>("GUI_Match", "OwnName").Text);
        Assert.DoesNotContain(Logged, line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void Library_reaches_its_half_in_the_module()
    {
        ScriptHostManager.Init();
        SyncTimeInvoke.Sync(1_800_000_000);
        Assert.InRange(SyncTimeInvoke.GetServerTime(), 1_800_000_000, 1_800_000_005);
        DateTime day = SyncTimeInvoke.StampToDateTime(1_800_000_000);
        Assert.Equal(1_800_000_000, SyncTimeInvoke.DateTimeToStamp(day));

        NetInterface packet = DispatchProxy.Create<NetInterface, GreyScreenPacket>();
        int heard = 0;
        XQHFPublicProtocol.Instance.RegisterMsgHandler(XQPublicMsgType.GS2C_GREYSCREEN, _ => heard++);
        XQHFPublicProtocol.Instance.GS2CPublic(packet);
        XQHFPublicProtocol.Instance.UnRegisterMsgHandler(XQPublicMsgType.GS2C_GREYSCREEN);
        XQHFPublicProtocol.Instance.GS2CPublic(packet);
        Assert.Equal(1, heard);

        XQInternationalHFInvoke.ChangeLanguage("TraditionalChinese", new() { ["羽毛球"] = "羽球" });
        Dictionary<string, string> values = XQInternationalHFInvoke.GetNullDict();
        values["{0}"] = "羽毛球";
        Assert.Equal(("網路錯誤", "未知錯誤碼: 羽球", "TraditionalChinese"),
            (XQInternationalHFInvoke.GetPubLan("网络错误"), XQInternationalHFInvoke.GetTranslateTextByParam("未知错误码: {0}", values), XQInternationalHFInvoke.GetCurLan()));
        XQInternationalHFInvoke.RecycleDic(values);
        Assert.Empty(values);

        App.SetFocus(false);
        App.SetPause(true);
        Step(2);
        Assert.DoesNotContain(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal));
    }

    public class GreyScreenPacket : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? member, object?[]? args) => (int)XQPublicMsgType.GS2C_GREYSCREEN;
    }
}
