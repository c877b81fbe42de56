/*
 * Checks how a region profile changes the sign-in: the links and account forms that the login
 * takes, area codes, providers, guest login and the way the terms are shown. Most cases start the
 * game in a named profile and act on the screen. The last one instead sets the SDK up again in a
 * running game through the module's copy of its interface, with login handlers of the host.
 */
using Peers;
using VTPublic.YhSdk;
using VTPublic.YhSdk.Config;
using VTPublic.YhSdk.UI;
using Copy = VTHFPublic.YhSdk.YHAccountSystemInvoke;

namespace GameTests;

/// <summary>What the region profiles change.</summary>
public sealed class RegionTests : AccountTest
{
    /// <summary>
    /// The last argument is what must appear after a login with a phone number: the naming of a
    /// role where the profile takes phones, or else that profile's own complaint.
    /// </summary>
    [Theory]
    [InlineData("AppstoreReview", "请输入手机号/邮箱/云禾帐号", "", "GUI_NewRole")]
    [InlineData("MainlandReview", "请输入邮箱/云禾帐号", "ButtonRegister", "请输入邮箱形式的帐号")]
    [InlineData("USA", "请输入邮箱", "ButtonRegister ButtonResetPassword", "请输入正确的帐号")]
    public void Profile_decides_what_the_login_offers_and_takes(string profile, string placeholder, string links, string afterPhoneNumber)
    {
        // The account exists with this password, so a refusal comes from the profile's check of
        // the input and not from an unknown account.
        Accounts.Add(Phone, Password);
        Player player = StartIn(profile);
        Assert.False(player.Sees("ToggleService"));

        player.Press("帐号登录").Picture("account-login-" + profile);
        Assert.Contains(placeholder, player.Texts);
        Assert.Equal(links, string.Join(' ', ((string[])["ButtonRegister", "ButtonResetPassword"]).Where(player.Sees)));
        player.LogIn(Phone, Password).WaitFor(afterPhoneNumber);
    }

    [Fact]
    public void Number_abroad_goes_with_its_area_code()
    {
        Accounts.Add("085291234567", Password);
        // The area code is offered only once the input looks like a number, so it must be missing
        // after ann.
        Player player = StartIn("Taiwan").Picture("account-welcome-abroad").Press("帐号登录").Type("InputFieldAccount", "ann");
        Assert.False(player.Sees("DropdownAreaCode"));

        player.Type("InputFieldAccount", "91234567 ").Press("+886").Picture("account-area-codes").Press("中國大陸 +86");
        // The same digits fail under +86 and pass under +852, so the chosen code takes part in the
        // check. The space typed after the number does no harm.
        player.Type("InputFieldPassword", Password).Press("ButtonLogin").WaitFor("请输入正确的手机号");
        player.Press("+86").Press("香港 +852").Press("ButtonLogin").WaitFor("GUI_NewRole");

        Assert.Equal(("美國", "US", "852", "丹麦"), player.Ask(() => (new AreaCodeJsonLoader().Load().Last().Key, TaiwanAreaCodeFacade.GetCountryNameByAreaCode("0001"),
            new AreaCodeJsonLoader().Load()["香港"], CountryNameHelper.GetNameByCode("45"))));
    }

    [Theory]
    [InlineData("Facebook", "fb")]
    [InlineData("Google", "google")]
    public void Provider_signs_in_abroad(string button, string type)
    {
        Player player = StartIn("Taiwan").Press(button).WaitFor("GUI_NewRole");
        // Compares the whole list of keys, so a binding besides the chosen provider would fail as
        // well.
        Assert.Equal([type], player.Ask(() => YHAccountSystem.GetBindingData().Keys.ToArray()));
        player.MakeRole("晨风").EnterRole().Press("BtnSettings").Press("帐号").WaitFor(button + " ");
        player.Press("帐号管理").WaitFor($"你已通过 {button} 登录").Picture("manage-provider").Press("切换帐号").WaitFor("切换帐号会退出当前角色");
    }

    [Fact]
    public void Guest_abroad_can_not_bury_his_guest_under_a_new_one()
    {
        // Closing the naming page leaves a guest who has no role yet. The button must then be
        // gone, or a second guest could take his place.
        Player player = StartIn("Taiwan").Press("游客登录").Press("PanelCharacterNaming/ButtonClose").WaitFor("PanelLoginChoice");
        Assert.False(player.Sees("ButtonGuestLogin"));
    }

    [Fact]
    public void Reviewers_guest_needs_the_storage_of_a_phone() => StartIn("MainlandReview", PlatformKind.Android).Press("游客登录").WaitFor("打开存储权限");

    [Fact]
    public void Terms_abroad_are_a_page_or_else_the_games_own_text()
    {
        static void AskAgain()
        {
            Action<string> hear = Heard.Listener();
            YHUIManager.GetDialog<DialogProtocolPopupOversea>().Open(agreed => hear($"{agreed}"), isCheck: false);
        }

        Player player = StartIn("Taiwan", PlatformKind.Android).Do(() => YHConfig.EnableYHServicePermission = true).Do(YHAccountSystem.OpenWelcomDialog);
        player.WaitForPage("你的权利").WaitUntilGone("DialogProtocolPopupOversea").Picture("account-terms-page").Press("同意");
        player.Until(() => Eyes.Get<Toggle>("ToggleService").On).Do(AskAgain).WaitForPage("你的权利").WaitUntilGone("DialogProtocolPopupOversea").Press("拒绝").Hears("False");

        // The page goes with its dialog, without which its buttons would do nothing.
        player.Do(AskAgain).WaitForPage("你的权利").WaitUntilGone("DialogProtocolPopupOversea").Do(() => YHUIManager.CloseDialog<DialogProtocolPopupOversea>()).Reach("帐号登录");

        // With its pages answering 404, the dialog has to fall back on the text that the game
        // carries.
        Servers.Web.Spoil = call => call.Path.StartsWith("/html", StringComparison.Ordinal) ? "status404" : null;
        player.Do(AskAgain).WaitFor("二、遊戲規則").Picture("account-terms-text");
        // Height of each row minus the height its text needs. Zero means that the text is neither
        // cut off nor followed by a gap.
        float[] heights = player.Ask(() => Scene.Find("PubVerticalScrollView")!.FindAllBelow<Label>().Select(row => row.Transform.Rect.height - row.PreferredHeight).ToArray());
        // A run of @ parts two sections whatever its length, and the run at the end adds no empty
        // section.
        Assert.Equal(["A", "B"], DialogProtocolPopupOversea.SectionsOf("A@@@@@@B@@@"));
        // Needed because the check of all rows would pass on an empty list.
        Assert.NotEmpty(heights);
        Assert.All(heights, spare => Assert.Equal(0, spare));
        player.Press("同意").Hears("True").Press("游客登录").WaitFor("GUI_NewRole");
    }

    [Fact]
    public void Host_can_set_the_sdk_up_through_the_modules_copy()
    {
        Player player = AtWelcome().Do(() =>
        {
            Action<string> hear = Heard.Listener();
            Copy.CloseAllDialogs();
            // Takes the place of the game's own login and reports only the first character of the
            // account, which is what the press on Google is checked by.
            Copy.RegisterMobileLogin((account, _, _) => hear(account[..1]));
            // Answers at once with made-up data, so no provider page opens.
            Copy.RegisterGoogleLogin(answer => answer("""{"id":"7","token":"t"}"""));
            Copy.Init("b3", "", Copy.ProfileFlag.Taiwan, Copy.DomainFlag.Product_TW);
            Copy.SetLoginChoiceBtnGroupPos(0, 0);
            Copy.OpenWelcomeDialog();
        });
        // Shows that the position set above took effect, with a tolerance of 5.
        Assert.Equal(375, player.Reach("Google").y, 5f);
        player.Press("Google").Hears("u");

        // The profile overwrites what was switched before it.
        Assert.Equal((false, false), player.Ask(() =>
        {
            YHAccountSystem.EnableGuestLogin(true);
            // A host that wants the guest login under this profile has to switch it on after Init;
            // here the true set before it reads false.
            YHAccountSystem.Init("b3", null, (_, _) => { }, YHAccountSystem.MainlandDefault);
            return (YHConfig.EnableGuestLogin, Copy.IsBindingYunheAccount());
        }));
    }
}
