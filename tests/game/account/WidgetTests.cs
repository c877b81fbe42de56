/*
 * Tries the controls that the account dialogs share, partly in their own dialogs and partly as
 * pieces added to a running scene. Do builds or wires something inside the client, the player then
 * uses it by tap, key or gamepad, and Ask reads the state back. Callbacks report words to a Heard
 * listener, which Hears compares afterwards.
 */
using Peers;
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
        // Taps the place of the button instead of pressing it, since it can't be pressed yet. The
        // tap must do nothing: after four of the five seconds the question is still open and shows
        // 1.
        player.WaitFor("确 定(5)").Picture("account-question").Tap(player.PlaceOf("ButtonConfirm"));
        Pass(4);
        Assert.Contains("确 定(1)", player.Texts);
        player.Press("确 定").Hears("yes").WaitUntilGone("DialogRemindConfirm");
    }

    [Fact]
    public void Send_button_counts_on_behind_a_closed_dialog_and_only_after_a_success()
    {
        // Looks among inactive objects too, so the ticker can be found whether or not the dialog
        // is shown.
        static float Left() => YHUIManager.GetDialog<DialogLogin>().Owner.FindBelow<ButtonSend>(inactive: true)!.GetTicker();

        Player player = AtLogin().Do(() =>
        {
            int presses = 0;
            // The first press reports no success and must leave the ticker at 0; from the second
            // on success is reported, which starts the minute.
            Scene.Find("ButtonLogin")!.AddComponent<ButtonSend>().Reg(succeeded => { if (++presses > 1) succeeded(); });
        });
        Assert.Equal(0, player.Press("ButtonLogin").Ask(Left));
        player.Press("ButtonLogin").Press("PanelLogin/ButtonClose");
        Pass(30);
        // Thirty seconds have passed behind the closed dialog, so at most thirty are left. The
        // extra press would report success as well, so a value near sixty would mean that it had
        // restarted the count.
        Assert.InRange(player.Press("帐号登录").Press("ButtonLogin").Ask(Left), 25, 30);
    }

    [Fact]
    public void Typed_area_code_comes_with_a_number()
    {
        // The account is stored under 0, area code and number, so the last login succeeds only if
        // the typed 886 is put before 912345678 in that form.
        Accounts.Add("0886912345678", Password);
        Player player = StartIn("Taiwan").Do(() => YHAccountSystem.EnableAreaCodeDropdown(false)).Press("帐号登录").LogIn("912345678", "wrong-one").WaitFor("帐号或密码错误");
        player.Type("InputFieldAreaCode", "").Press("ButtonLogin").WaitFor("请输入国际区号");
        player.Type("InputFieldAreaCode", "886").LogIn("912345678", Password).WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Field_may_bring_a_button_that_empties_it()
    {
        Player player = AtLogin().Do(() =>
        {
            var field = new SceneObject("Note", Scene.Find("PanelLogin")!.Transform).AddComponent<InputFieldWithEmptyButton>();
            field.Owner.AddComponent<Image>();
            var cross = new SceneObject("Cross", field.Transform);
            cross.Transform.AnchoredPosition = new Vector2(120, 0);
            cross.AddComponent<Image>();
            cross.AddComponent<Button>();
            // Ties the button to the field, and so comes after both exist. From then on the cross
            // shows only while there is text, which is why it can't be seen at first and goes away
            // when pressed.
            field.Construct(cross.AddComponent<ButtonEmptyInput>());
        });
        Assert.False(player.Sees("Cross"));
        player.Press("Note").Type("晨风").Press("Cross").WaitUntilGone("Cross");
        Assert.Equal("", player.Ask(() => Scene.FindComponent<InputFieldWithEmptyButton>()!.Text));
    }

    [Fact]
    public void Code_buttons_take_the_controls_of_a_page_in_every_form()
    {
        // Wires the page's own controls anew in one of three forms: the phone alone, with the area
        // list, or with a typed area code. The send button has no typed form here and takes the
        // list instead.
        static void Register(string form)
        {
            Transform page = Scene.Find("PanelPhoneRegister")!.Transform;
            var (send, call) = (page.Child<ButtonRequestSMSCode>("ButtonGetVerificationCode"), page.Child<ButtonNoGetSMS>("ButtonNoGetSMS"));
            var (phone, list, typed) = (page.Child<InputField>("InputFieldPhoneNumberTw"), page.Child<Dropdown>("DropdownAreaCodeTw"), page.Child<InputField>("InputFieldAreaCode"));
            typed.Text = "852";
            if (form == "plain") send.Reg(phone, null, null, null, null);
            else send.Reg(list, phone, null, null, null, null);

            if (form == "plain") call.Reg(phone, null, null, null, send);
            else if (form == "list") call.Reg(list, phone, null, null, null, send);
            else call.Reg(typed, phone, null, null, null, send);
            // The call button is otherwise offered only after a wait, so it is switched on by
            // hand.
            call.Owner.Active = true;
        }

        Player player = StartIn("Taiwan").Press("帐号登录").Press("注册新帐号");
        // Presses the buttons, waits until the carrier has one more message or call, and returns
        // the phone of the latest request. The 61 seconds at the end run out the shared wait;
        // without them the next use would find the button counting.
        string PhoneAfter(params string[] presses)
        {
            CarrierService carrier = Servers.Get<CarrierService>();
            int sent = carrier.Sent.Length;
            foreach (string button in presses) player.Press(button);
            Until(() => carrier.Sent.Length > sent);
            player.WaitFor("秒后重试");
            Pass(61);
            return Asked("/common/send_smscode")[^1]["phone"];
        }

        player.Type("InputFieldPhoneNumberTw", Phone).Do(() => Register("plain"));
        // The pair is evaluated from left to right, so the message is sent before the call. The
        // plain form passes the number on as typed, without an area code.
        Assert.Equal((Phone, Phone), (PhoneAfter("获取验证码"), PhoneAfter("ButtonNoGetSMS", "确 定")));
        player.Type("InputFieldPhoneNumberTw", "912345678").Do(() => Register("list"));
        Assert.Equal(("0886912345678", "0886912345678"), (PhoneAfter("获取验证码"), PhoneAfter("ButtonNoGetSMS", "确 定")));
        player.Do(() => Register("typed"));
        // Only the call is tried, being the one wired to the typed code: 0, 852 and the number
        // give 0852912345678.
        Assert.Equal("0852912345678", PhoneAfter("ButtonNoGetSMS", "确 定"));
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
        // The tap in the middle falls on the words between the links and must report nothing. The
        // second target contains an equals sign of its own and has to arrive whole.
        player.Tap(middle - new Vector2(140, 0)).Tap(middle).Tap(middle + new Vector2(140, 0)).Hears("first", "url:x?y=1");
    }

    [Fact]
    public void Gamepad_begins_at_the_first_field_of_a_form()
    {
        // The selection is read after ten more steps, so that the opened form has had time to set
        // it.
        Player player = Start().PadPress("同意").PadPress("帐号登录").PadPress("注册新帐号").WaitFor("手机注册").Step(10).Picture("register-gamepad");
        Assert.EndsWith("/InputFieldPhoneNumber", player.Selected, StringComparison.Ordinal);
        player.Pad(PadButton.East).WaitUntilGone("手机注册").PadPress("忘记密码").WaitFor("重置密码").Step(10);
        Assert.EndsWith("/InputFieldAccount", player.Selected, StringComparison.Ordinal);
    }

    /// <summary>
    /// Uses the gamepad alone, and takes a detour: East must close the login form and leave the pad
    /// able to reach the guest button behind it.
    /// </summary>
    [Fact]
    public void Gamepad_leads_from_the_terms_to_the_role() =>
        Start().WaitFor("同意").PadPress("同意").PadPress("帐号登录").WaitFor("DialogLogin").Pad(PadButton.East).WaitUntilGone("DialogLogin").PadPress("游客登录").WaitFor("GUI_NewRole");
}
