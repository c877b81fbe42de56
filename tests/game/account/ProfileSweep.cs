/*
 * Opens the SDK's dialogs and pages in a running game, to find parts that templates lack and to
 * compare what the region profiles offer. The first test starts the game with a profile, opens
 * page after page through Offers, and joins the optional parts it sees into one line to compare.
 * OpenAndCloseAll then finds the dialog classes by reflection and tries their pages. The other
 * tests set up by hand what a host would open. Page opens a dialog and returns one of its panels,
 * which the caller still has to open.
 */
using VTPublic.YhSdk;
using VTPublic.YhSdk.UI;
using VTPublic.YhSdk.UI.Common;

namespace GameTests;

/// <summary>Opens and closes every dialog and page of the SDK in every profile. A part that a template lacks fails the run as an error line.</summary>
public sealed class ProfileSweep : AccountTest
{
    /// <summary>What only some profiles show.</summary>
    static readonly string[] Optional =
    [
        "ToggleService", "ButtonFacebookLogin", "ButtonRegister", "ButtonResetPassword", "ButtonBindPhone", "TermsOfServiceCN", "TermsOfServiceTW",
        "DropdownAreaCodeTw", "ButtonNoGetMail",
    ];

    /// <summary>
    /// The offered line has seven sections in the order of the Offers results below: welcome,
    /// login, bound account, two phone pages, two mail pages. Names within a section follow the
    /// order of Optional. An empty section keeps its bar, so MainlandReview starts with a bar
    /// because its welcome dialog offers none of these parts.
    /// </summary>
    [Theory]
    [InlineData("MainlandDefault", "ToggleService | ButtonRegister ButtonResetPassword | ButtonResetPassword ButtonBindPhone |  | TermsOfServiceCN | ButtonNoGetMail | ButtonRegister TermsOfServiceCN", "PanelPhoneRegister")]
    [InlineData("MainlandReview", " | ButtonRegister |  |  |  | ButtonNoGetMail | ButtonRegister", "PanelMailRegisterTW")]
    [InlineData("AppstoreReview", " |  | ButtonBindPhone |  |  | ButtonNoGetMail | ButtonRegister", "PanelPhoneRegister")]
    [InlineData("Taiwan", "ButtonFacebookLogin | ButtonRegister ButtonResetPassword | ButtonResetPassword ButtonBindPhone | DropdownAreaCodeTw | TermsOfServiceTW |  | ButtonRegister TermsOfServiceTW", "PanelPhoneRegister")]
    [InlineData("USA", "ButtonFacebookLogin | ButtonRegister ButtonResetPassword | ButtonResetPassword ButtonBindPhone |  |  |  | ButtonRegister TermsOfServiceTW", "PanelMailRegisterTW")]
    public void Profile_decides_what_each_page_offers(string profile, string offered, string firstPage)
    {
        Player player = Start(settings: $$"""{ "account": { "profile": "{{profile}}" } }""").WaitFor("PanelLoginChoice");
        // Closes everything first, or parts of the previous page would still be seen. ToArray
        // makes the search run inside the game; a lazy query would run only in Join, after Ask has
        // returned.
        string Offers(Action open) => string.Join(' ', player.Do(YHUIManager.CloseAll).Step().Do(open).Step(2).Ask(() => Optional.Where(Eyes.Sees).ToArray()));

        string login = Offers(() => YHUIManager.OpenDialog<DialogLogin>());
        // The switch dialog must offer exactly what the login offers, so the long comparison below
        // needs only one section for both.
        Assert.Equal(login, Offers(YHUIManager.OpenSwitchDialog));
        Assert.Equal(offered, string.Join(" | ",
            Offers(YHUIManager.OpenWelcomDialog),
            login,
            Offers(() => Page<DialogBind, BindPanelBound>().Open(Mail)),
            Offers(() => Page<DialogRegister, RegisterPanelPhoneRegister>().Open(Phone, false, true, true)),
            Offers(() => Page<DialogRegister, RegisterPanelPhoneRegister2>().Open(Phone, "", false, true, true)),
            Offers(() => Page<DialogRegister, RegisterPanelMailRegister>().Open(Mail, false, true, true)),
            Offers(() => Page<DialogRegister, RegisterPanelMailRegisterTW>().Open(Mail, false, true, true))));

        // The results of these four calls are dropped, because opening is the test: a missing part
        // ends in an error line.
        Offers(() => Page<DialogRegister, RegisterPanelMailRegister2>().Open("86", Mail, Password, false, true, true));
        Offers(() => Page<DialogResetPassword, ResetPasswordPhoneNumber>().Open(Phone, "86", Phone));
        Offers(() => YHAccountSystem.OpenBindPhoneDialog(Mail));
        Offers(() => YHUIManager.GetDialog<DialogLoginAndBind>().Open("886", "912345678"));
        // The number of dialog classes that the sweep finds. It has to be raised when a dialog is
        // added, which also proves that the search did not come back short.
        Assert.Equal(18, player.Do(YHUIManager.CloseAll).Step().Ask(OpenAndCloseAll));

        // Back from the first page leaves the registration; reviewers are never asked for their password again.
        player.Do(YHUIManager.CloseAll).Step().Do(YHUIManager.OpenManageDialog).Press("注册新帐号").WaitFor(firstPage).Press("PanelRegister/ButtonBack").WaitUntilGone("DialogRegister");
        // No handler may be set for the two profiles whose names end in Review, and the other
        // three must have one.
        Assert.Equal(profile.EndsWith("Review", StringComparison.Ordinal), player.Ask(() => YHDelegate.RecheckYunhePasswordHandler == null));
    }

    static TPage Page<TDialog, TPage>() where TDialog : DialogBase where TPage : PanelBase => YHUIManager.OpenDialog<TDialog>().GetPanel<TPage>();

    /// <summary>Tells how many dialogs there are.</summary>
    static int OpenAndCloseAll()
    {
        // Takes the concrete subclasses from the SDK's own assembly except DialogPopups, so a new
        // dialog joins the sweep without being listed.
        Type[] kinds = [.. typeof(DialogBase).Assembly.GetTypes().Where(kind => kind.IsSubclassOf(typeof(DialogBase)) && !kind.IsAbstract && kind != typeof(DialogPopups))];
        foreach (Type kind in kinds)
        {
            // The type is known only at run time, so the type argument is filled in by reflection.
            // GetMethod searches by name alone and would throw if OpenDialog got a public
            // overload.
            var dialog = (DialogBase)typeof(YHUIManager).GetMethod(nameof(YHUIManager.OpenDialog))!.MakeGenericMethod(kind).Invoke(null, null)!;
            // Inactive pages are included, or only those that a dialog shows on opening would be
            // tried.
            foreach (PanelBase page in dialog.Owner.FindAllBelow<PanelBase>(inactive: true))
            {
                page.Open();
                page.Close();
            }
            dialog.Close();
        }
        return kinds.Length;
    }

    [Fact]
    public void Pages_that_only_a_host_opens_work_too()
    {
        // Both handlers do nothing, as the callers only look at the question and close it. The
        // dialog is opened before the panel that is wanted in it.
        static void Ask<T>() where T : PanelBase => YHUIManager.GetDialog<DialogRemindConfirm>().Open(() => { }, () => { }, false, "确 定", "取 消").OpenPanel<T>();

        Player player = AtWelcome().Do(() =>
        {
            Action<string> hear = Heard.Listener();
            YHUIManager.GetDialog<DialogService>().Open(agreed => hear($"{agreed}"));
        });
        player.Picture("service").Press("同意").Hears("True").WaitUntilGone("DialogService");
        player.Do(() => Ask<RemindConfirmPanelChangeAccount2>()).Picture("question-switch2").Do(() => Ask<RemindConfirmPanelChangeAccount3>()).Picture("question-switch3");
        player.Do(() => Ask<RemindConfirmPanelBind>()).Picture("question-bind").Hit(Key.Escape).WaitUntilGone("DialogRemindConfirm");
        // No login page is known for this mail domain, so the button must answer with a message
        // instead of opening a page.
        player.Do(() => Page<DialogRemind, RemindPanelResendMail>().Open("ann@nowhere.test")).Picture("remind-resent").Press("查看邮件").WaitFor("未找到对应的邮箱登录地址");
        player.Press("PanelRemind/ButtonClose").Do(() =>
        {
            Action<string> hear = Heard.Listener();
            PanelSelected page = Page<DialogFindGuest, PanelSelected>();
            page.Open();
            page.Init("晨风", 1001, 12, () => hear("chosen"));
        });
        player.Picture("find-guest-selected").Press("晨风").Hears("chosen");
    }

    [Fact]
    public void Host_can_lead_a_mail_registration_itself()
    {
        Player player = GuestAtManagement().Press("注册新帐号").Do(() =>
        {
            SceneObject dialog = Scene.Find("DialogRegister")!;
            // The mail panel is looked for among inactive objects too, because the dialog comes up
            // with the phone panel.
            var logic = new RegisterCn(dialog.FindBelow<RegisterPanelPhoneRegister>()!, dialog.FindBelow<RegisterPanelMailRegister>(inactive: true)!,
                Eyes.Get<Button>("PanelRegister/ButtonBack"), Eyes.Get<Button>("PanelRegister/ButtonClose"))
            { regAccount = Mail, regPassword = Password };
            logic.Open(regAndBind: true, normalBack: true, isOpenedByDialogLogin: false);
            // The mail panel has to be open before the click, so that the click registers the mail
            // account set above and not a phone.
            logic.GetPanel<RegisterPanelMailRegister>().Open();
            logic.OnBtnRegistClick();
        });
        Assert.Equal("DialogBind DialogRemind", Dialogs(player.Press("确认正确").WaitFor("PanelRemind/" + Mail).WaitUntilGone("DialogRegister")));
    }

    [Fact]
    public void Phone_input_of_a_host_has_an_area_code_and_a_button_that_empties_it()
    {
        // Turns the account row of the login into a phone input. The field is renamed, a copied
        // button gets a size and the component that empties the field, and InputPhoneTW is added
        // last, when both are in place.
        Player player = StartIn("Taiwan").Press("帐号登录").Do(() =>
        {
            Transform row = Scene.Find("ImageInputBg")!.Transform;
            row.Find("InputFieldAccount")!.Owner.Name = "InputFieldPhoneNumber";
            SceneObject empty = EngineObject.Copy(Scene.Find("ButtonRegister")!, row);
            empty.Name = "ButtonEmpty";
            empty.AddComponent<LayoutElement>().Preferred = new Vector2(160, 72);
            empty.AddComponent<ButtonEmptyInput>();
            row.Owner.AddComponent<InputPhoneTW>();
        });
        static (string, string) Read() => Eyes.Get<InputPhoneTW>("ImageInputBg") is var input ? (input.GetAreaCode(), input.GetMobile()) : default;

        Assert.False(player.Sees("ButtonEmpty"));
        Assert.Equal(("852", "9123"), player.Type("InputFieldPhoneNumber", " 9123 ").Press("+886").Press("香港 +852").Ask(Read));
        // Emptying clears the number but keeps the chosen area code, and the button disappears
        // with the text.
        Assert.Equal(("852", ""), player.Press("ButtonEmpty").WaitUntilGone("ButtonEmpty").Ask(Read));

        // The same field, as the other inputs read it
        Assert.Equal(["9123", "886", " 9123 ", "886", "9123", "True False"], player.Type("InputFieldPhoneNumber", " 9123 ").Ask(() =>
        {
            SceneObject row = Scene.Find("ImageInputBg")!;
            InputPhoneCN mainland = row.AddComponent<InputPhoneCN>();
            InputField code = row.Transform.Find("InputFieldAreaCode")!.Owner.GetComponent<InputField>()!, number = mainland.GetInputMobile();
            // This input returns the number as typed, with its spaces, while the mainland input
            // and the wrapper trim " 9123 " to "9123".
            var typed = new InputPhone_Inputfield(code, number);
            // Set after typed was built, which still returns 886, so the text is read when it is
            // asked for.
            code.Text = "886";
            // With an area code field the wrapper counts as overseas, with the number alone it
            // does not.
            InputMobileWrapper abroad = new(typed.AreaCodeComponet, number), atHome = new(number);
            return new[] { mainland.GetMobile(), typed.AreCode, typed.PhoneNumber, abroad.AreaCode, abroad.MobileNumber, $"{abroad.IsOverseaVersion} {atHome.IsOverseaVersion}" };
        }));
    }
}
