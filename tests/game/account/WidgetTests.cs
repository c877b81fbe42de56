using Engine;
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;
using VTPublic.YhSdk.UI.Common;

namespace GameTests;

/// <summary>The parts that the account dialogs share.</summary>
public sealed class WidgetTests : AccountTest
{
    [Fact]
    public void Question_can_be_confirmed_only_after_its_countdown()
    {
        Player player = AtWelcome().Do(() =>
        {
            Action<string> hear = Heard.Listener();
            YHUIManager.GetDialog<DialogRemindConfirm>().Open(() => hear("yes"), () => hear("no"), true, "确 定", "取 消").OpenPanel<RemindConfirmPanelVocieVerification>();
        });
        player.WaitFor("确 定(5)").Picture("account-question").Tap(player.PlaceOf("ButtonConfirm"));
        Pass(4);
        Assert.Contains("确 定(1)", player.Texts);
        player.Press("确 定").Hears("yes").WaitUntilGone("DialogRemindConfirm");
    }

    [Fact]
    public void Send_button_counts_on_behind_a_closed_dialog_and_only_after_a_success()
    {
        static float Left() => YHUIManager.GetDialog<DialogLogin>().Owner.FindBelow<ButtonSend>(inactive: true)!.GetTicker();

        Player player = AtLogin().Do(() =>
        {
            int presses = 0;
            Scene.Find("ButtonLogin")!.AddComponent<ButtonSend>().Reg(succeeded => { if (++presses > 1) succeeded(); });
        });
        Assert.Equal(0, player.Press("ButtonLogin").Ask(Left));
        player.Press("ButtonLogin").Press("PanelLogin/ButtonClose");
        Pass(30);
        Assert.InRange(player.Press("帐号登录").Press("ButtonLogin").Ask(Left), 25, 30);
    }

    [Fact]
    public void Typed_area_code_comes_with_a_number()
    {
        Accounts.Add("0886912345678", Password);
        Player player = StartIn("Taiwan").Do(() => YHAccountSystem.EnableAreaCodeDropdown(false)).Press("帐号登录").LogIn("912345678", "wrong-one").WaitFor("帐号或密码错误");
        player.Type("InputFieldAreaCode", "").Press("ButtonLogin").WaitFor("请输入国际区号");
        player.Type("InputFieldAreaCode", "886").LogIn("912345678", Password).WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Link_in_a_text_tells_where_it_leads()
    {
        Player player = AtLogin().Do(() =>
        {
            var text = new SceneObject("Links", Scene.Find("PanelLogin")!.Transform).AddComponent<VTPublic.UI.LinkText>();
            (text.Transform.SizeDelta, text.Size) = (new Vector2(360, 60), 40);
            text.SetKey("<a=first>条款</a>以及其他的<a=url:x?y=1>隐私</a>");
            text.Followed.Add(Heard.Listener());
        });
        Vector2 middle = player.PlaceOf("Links");
        player.Tap(middle - new Vector2(140, 0)).Tap(middle).Tap(middle + new Vector2(140, 0)).Hears("first", "url:x?y=1");
    }

    [Fact]
    public void Gamepad_leads_from_the_terms_to_the_role() =>
        Start().WaitFor("同意").PadPress("同意").PadPress("帐号登录").WaitFor("DialogLogin").Pad(PadButton.East).WaitUntilGone("DialogLogin").PadPress("游客登录").WaitFor("GUI_NewRole");
}
