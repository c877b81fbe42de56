/*
 * Checks which announcements reach the board, how its pages turn and scroll, and when the client
 * asks the notice service again. The tests put items into the service before the game starts, open
 * the board as a player and count its pages. The second test then moves the wall clock on and
 * spoils the replies, so its later steps build on the page and request counts of the earlier ones.
 */
using Peers;
using VTHFPublic.Notice;
using VTPublic.Notice;

namespace GameTests;

public sealed class AnnouncementTests : GameTest
{
    /// <summary>
    /// Filled by the callbacks of Ask inside the game as "type succeeded count", and read back
    /// through player.Ask.
    /// </summary>
    static readonly List<string> _answers = [];

    int Asked => Requests.Count(call => call is { Host: NoticeService.Host, Path: "/list" });

    static void Ask(int type, bool force) => NoticeInvoke.GetNoticeInfo(type, "game", (succeeded, notices) => _answers.Add($"{type} {succeeded} {notices.Count}"), force);

    [Fact]
    public void Gamepad_turns_the_pages_and_scrolls_them()
    {
        Servers.Get<NoticeService>().Items.Insert(1, new NoticeService.Item("赛程", string.Concat(Enumerable.Range(1, 20).Select(i => $"第{i}场在{i}号球场进行，请提前半小时到场热身。\n"))));
        Player player = Start().EnterHall().PadPress("BtnNotices").WaitFor("晨练开放了").Pad(PadButton.RightShoulder);
        // Height of the scrolled text around the heading: 1 is the top, and it falls towards 0 as
        // the text moves on.
        float Seen() => player.Ask(() => Eyes.Find("赛程")[0].Owner.FindAbove<ScrollRect>()!.NormalizedPosition.y);

        player.Until(() => Scene.FindComponent<Q7B3.UI.B3ScrollViewPage>()!.currentPageIndex == 1).Step(30).Sticks(Vector2.zero, Vector2.down).Step(30).Sticks(Vector2.zero).Picture("notices-gamepad");
        Assert.InRange(Seen(), 0.1f, 0.9f);
        player.Hold(PadButton.DPadUp).Step(60).Hold(PadButton.DPadUp, down: false);
        Assert.Equal(1, Seen());
    }

    [Fact]
    public void Board_shows_what_is_meant_for_this_player_and_survives_an_error_page()
    {
        string heading = "夏季公开赛第二轮比赛时间与场地安排的重要通知", lines = string.Concat(Enumerable.Range(1, 20).Select(i => $"第{i}场在{i}号球场进行，请提前半小时到场热身。\n"));
        Servers.Get<NoticeService>().Items.Insert(1, new NoticeService.Item(heading, lines));
        // None of these may get a page: one lacks most fields, the others name a foreign platform,
        // server or type, have ended, or have no valid start. The board is therefore expected to
        // hold 4 pages.
        Servers.Get<NoticeService>().Items.AddRange([
            new { title = "坏的", platform = "all" },
            .. ((int[])[1, 4, 5]).Select(platform => new NoticeService.Item("别的平台", "", platform: platform)),
            new NoticeService.Item("别的服务器", "", serverIds: "12|x|-3|15"), new NoticeService.Item("已经结束", "", endDate: 5), new NoticeService.Item("没有时间", "", startDate: -1), new NoticeService.Item("别的类型", "", type: 7)]);
        Player player = Start(PlatformKind.Android).EnterHall().WaitFor("BtnNotices/RedDot").Press("BtnNotices").WaitFor("晨练开放了").WaitFor("Frame/Picture").Picture("notices");
        Assert.Equal(4, player.Ask(() => Scene.FindComponent<Q7B3.UI.B3ScrollViewPage>()!.pageItems.Count));
        player.Drag(new Vector2(900, 400), new Vector2(-400, 0)).Until(() => Scene.FindComponent<Q7B3.UI.B3ScrollViewPage>()!.currentPageIndex == 1);
        player.Step(30).Picture("notices-long").Drag(new Vector2(900, 300), new Vector2(0, 300)).Step(30).Picture("notices-long-end");
        // Parts that are no number or are negative are dropped, and the rest keep their order.
        Assert.Equal([12, 15], Notice.ParseHelper.ParseServerID("12|x|-3|15"));
        // The end time still counts as shown: with an end of 9, the entry is wanted at 9.
        Assert.True(player.Ask(() => NoticeInvoke.IsShowNotice(null, new() { ["platform"] = 2, ["startTime"] = 0L, ["endTime"] = 9L }, 9)));
        Assert.Equal(1, Asked);

        Servers.Web.Spoil = call => call.Host == NoticeService.Host ? "html" : null;
        // Moving the clock on by 600 makes an unforced question go out again. Both types share
        // that one request, so Asked rises from 1 to 2, and although it fails, the callbacks still
        // receive lists.
        player.Do(() => GameProcess.Wall.Skipped += 600).Do(() =>
        {
            Ask(Notice.TYPE_NORMAL, force: false);
            Ask(Notice.TYPE_ALL, force: false);
        }).Until(() => _answers.Count == 2);
        Assert.Equal(["0 False 10", "99 False 1"], player.Ask(() => _answers.ToArray()));
        Assert.Equal(2, Asked);

        Servers.Web.Spoil = _ => null;
        player.Hit(Key.Escape).WaitUntilGone("GUI_Notices").Command("$notice 新球场 明天开放").WaitFor("13 announcements").CloseConsole();
        player.Do(() => GameProcess.Wall.Skipped += 600).Press("BtnNotices").WaitFor("晨练开放了");
        // The 4 pages from before and the announcement just made by the console command.
        Assert.Equal(5, player.Ask(() => Scene.FindComponent<Q7B3.UI.B3ScrollViewPage>()!.pageItems.Count));
    }
}
