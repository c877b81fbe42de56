/*
 * Brings up notices by console command, by pushed packet or by moving the server's clock, and
 * checks which of them the player may dismiss and what happens to the game beneath. A notice with
 * minutes left can be closed, while those for the end of play or the curfew leave only the way
 * out. Other tests cover input during a match, the gamepad, and games that show notices through
 * callbacks. The last test uses At and its inner Tells to see on which days the two account
 * warnings come back.
 */
using VTPublic.Cert.UI;
using VTPublic.Verification;

namespace GameTests;

/// <summary>The rules for minors, and the warnings that an account is being changed.</summary>
public sealed class NoticeTests : AccountTest
{
    [Fact]
    public void Minor_is_counted_down_and_kept_out_for_a_while()
    {
        Player player = Start().EnterHall().Command("$minor 1").CloseConsole().WaitFor("还剩1分钟").Picture("minor-minutes");
        // While minutes are left the notice can only be acknowledged. Once the time is up it is
        // the other way round.
        Assert.False(player.Sees("退出游戏"));
        player.Press("知道了");
        Pass(61);
        player.WaitFor("已达上限").Picture("minor-end");
        Assert.False(player.Sees("知道了"));

        // Coming back at once brings the same notice. Only after the 181 seconds that pass next
        // does the game let him in.
        player.Press("退出帐号").Press("BtnResume").WaitFor("已达上限").Press("退出帐号");
        Pass(181);
        player.Press("BtnResume").EnterRole();
    }

    [Fact]
    public void Curfew_takes_the_place_of_the_minutes_and_ends_the_game()
    {
        Player player = Start().EnterHall();
        // The last byte is the number of minutes left. With 00, as in the match test, the notice
        // says that the limit is reached.
        Push("d1 56 08 05");
        // Another dialog is opened before the curfew begins, and the curfew's notice has to come
        // up over it.
        player.WaitFor("还剩5分钟").Press("知道了").Do(() => CertUIManager.OpenDialog<PanelStart>()).Command("$curfew").CloseConsole().WaitFor("20时至21时").Press("退出游戏");
        Until(() => !player.IsRunning);

        player.Start().WaitFor("调休工作日除外").Reach("退出游戏");
    }

    /// <summary>Else his own player looks after himself, and never stays at the side.</summary>
    [Fact]
    public void Match_hears_neither_keys_nor_sticks_under_the_notice()
    {
        // Key, stick and the touch that follows are held down and not released again, so the way
        // back under the notice cannot come from letting go.
        Player player = Start().EnterHall().Press("BtnMatch").WaitFor("GUI_Match").Hold(Key.Left).Sticks(Vector2.left);
        Vector2 stick = player.PlaceOf("GUI_Match/Stick");
        player.Point(Phase.Began, stick).Point(Phase.Moved, stick + new Vector2(-90, 0)).Until(() => Scene.Find("Own")!.Transform.Position.x < -2.4f);

        Push("d1 56 08 00");
        // From beyond -2.4 the figure returns past -1.5 although the input still points left, so
        // the notice has cut that input off.
        player.WaitFor("已达上限").Until(() => Scene.Find("Own")!.Transform.Position.x > -1.5f);
    }

    [Fact]
    public void Gamepad_closes_the_notice_over_a_match()
    {
        Player player = Start().EnterHall().Press("BtnMatch").WaitFor("GUI_Match").Pad(PadButton.South);
        Push("d1 56 08 05");
        // Over a match South alone only brings a hint. The notice closes after the directional pad
        // has been used, so a press meant for the game does not dismiss it.
        player.WaitFor("还剩5分钟").Step(60).Pad(PadButton.South).WaitFor("请先按十字键").Pad(PadButton.DPadDown, PadButton.South).WaitUntilGone("还剩5分钟");

        // In the hall a press that was meant for something else does not
        player.Press("BtnBack").WaitFor("GUI_Hall").Step(10);
        Push("d1 56 08 05");
        // Five steps after the notice comes South is still ignored, and 40 steps later it closes
        // the notice.
        player.WaitFor("还剩5分钟").Pad(PadButton.South).Step(5);
        Assert.True(player.Sees("还剩5分钟"));
        player.Step(40).Pad(PadButton.South).WaitUntilGone("还剩5分钟");
    }

    [Fact]
    public void Game_with_dialogs_of_its_own_gets_the_notices()
    {
        Player player = Start().EnterHall().Do(() =>
        {
            Action<string> tell = Heard.Listener();
            // With the built-in dialogs off, each notice goes to the callback set below.
            AntiAddictionMgr.Instance.bIsUsingPubUI = false;
            VerificationInvoke.SetOnTimeLimite((minutes, _) => tell($"{minutes} left"));
            // Seven characters are just enough for the words expected below.
            VerificationInvoke.SetOnCurfewTime(text => tell(text[..7]));
            VerificationInvoke.SetOnShowGuidePanel(force => tell($"guide {force}"));
            VerificationInvoke.SetOnCloseGuidePanel(() => tell("close"));
        });
        foreach (string packet in (string[])["d1 56 08 05", "d1 56 09", "d1 56 07 01", "d1 56 03 01"]) Push(packet);
        // The settings button must be within reach, so no built-in dialog has opened beside the
        // callbacks.
        player.Hears("5 left", "根据防沉迷规则", "guide 1", "close").Reach("BtnSettings");
    }

    /// <summary>Sets the server's clock, as the game knows it.</summary>
    void At(int day, int hour) => Line.Send(new Peers.PacketWriter(209, 95, 1).Integer((int)new DateTimeOffset(new DateTime(2030, 3, day, hour, 30, 0, DateTimeKind.Local)).ToUnixTimeSeconds(), 4));

    [Fact]
    public void Changes_are_told_once_in_their_day()
    {
        Player player = Start().EnterHall();
        Await("d1 5f 02");
        Assert.False(player.Sees("换绑"));

        bool Tells(string what, string notice, string close)
        {
            // Counts the requests that carry the console command, so that Tells can wait until
            // this one has left before it pushes its marker.
            int Commands() => Packets.Count(packet => packet.Contains(Convert.ToHexStringLower("change"u8), StringComparison.Ordinal));
            int before = Commands();
            // The marker from the call before must be gone, or it would pass for the new one.
            player.WaitUntilGone("ok").Command("$change " + what).CloseConsole();
            Until(() => Commands() > before);
            Servers.Memory.Change(() => Push("d1 4b 04 0200 6f6b"));    // behind the command's answer: when this is there, so is the notice
            bool told = player.WaitFor("ok").Step(20).Sees(notice);    // it fades in
            if (told) player.Picture("change-" + what).Press(close);
            Pass(4);
            return told;
        }
        (bool, bool) Told() => (Tells("name", "已重新设置实名信息", "知道了"), Tells("phone", "正在申请换绑手机号到 139****9000", "Image/ButtonClose"));

        At(1, 4);
        // The clock stands at half past the given hour. The name warning comes again at 05:30 on
        // the same date but not at 04:30 on the next, so its day turns between those hours. The
        // phone warning does the opposite and follows the date.
        Assert.Equal((true, true), Told());
        At(1, 5);
        Assert.Equal((true, false), Told());
        At(2, 4);
        Assert.Equal((false, true), Told());

        // Both come at a later login, and the player's own data ends the first.
        player.Start().Do(() => Device.OpenAddress = Heard.Listener()).ReturnToHall().Press("如何取消换绑").Hears("http://id.vantor.test/h5/html/cancel-bind-document.html");
        // The phone notice is closed first, and the name notice then leads to the form. Once that
        // is confirmed, the warning must not be on the screen any more.
        player.Press("Image/ButtonClose").Press("重新填写实名信息").Type("InputFeildName", "张三").Type("InputFeildNumber", "11010519491231002X").Press("确 定").Press("确认提交");
        player.WaitUntilGone("changeverificationtips");
    }
}
