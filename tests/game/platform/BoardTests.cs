/*
 * Opens web pages over the game and checks what passes between them: typed text and posted
 * messages, button answers, pages that open further ones, refused addresses, alerts, crashes, and
 * browser processes that must end with the board or the game. A test registers its page with
 * Serve, opens it inside the player, often with Open, and then works on it by its visible texts.
 * Page messages reach the game through the listener handed over at opening, and Hears waits for
 * them. The process checks read the proc file system of Linux.
 */
using System.Diagnostics;
using Peers;

namespace GameTests;

public sealed class BoardTests : GameTest
{
    const string Address = "http://pages.badminton.test/page";

    void Serve(string body) => Servers.Web.On("/page", _ => Pages.Page("试验页", body));

    static void Open(string address) => AndroidGameboardLib.OpenVTGameBoard(address, "", "", "", "", false, Heard.Listener());

    [Fact]
    public void A_page_tells_the_game_what_was_typed()
    {
        // Half a character can't be read, and a second message has no listener.
        Serve("""
            <script>document.title = '服务\ud83d'</script><input name=f id=f>
            <button onclick="postToGame('\ud83d'); postToGame(f.value || 'null')">发送</button><button onclick="postToGame('second')">再发</button>
            """);
        Player ann = Start().Do(() => Open(Address));
        ann.PressOnPage("发送").Hears("").PressOnPage("再发").Until(() => JsData.Instance.HasJsReturn());

        ann.Do(() => AndroidGameboardLib.OpenCustomizeVTGameBoard(Address, 100, 50, 900, 400, Heard.Listener())).WaitFor("WebInset");
        ann.TypeOnPage("f", "你好x").Hit(Key.Backspace).PressOnPage("发送").Hears("你好").WaitForPage("试验页").Picture("board-inset");
    }

    [Fact]
    public void A_page_that_has_chosen_a_field_itself_gets_what_is_typed()
    {
        Serve("<input autofocus oninput=postToGame(value)>");
        Player ann = NewPlayer();
        ann.InWindow = true;
        ann.Start();
        foreach (string text in (string[])["a", "b"]) ann.Do(() => Open(Address)).Step(2).WaitForPage("试验页").Type(text).Hears(text);    // one takes the other's place
    }

    [Fact]
    public void The_privacy_page_covers_the_game_until_it_is_closed()
    {
        // Forty paragraphs make the page longer than its view, so that the drag below has
        // something to scroll.
        Serve(string.Concat(Enumerable.Repeat("<p>请仔细阅读以下条款。", 40)));
        Player ann = Start(PlatformKind.Android).EnterHall();
        foreach (string button in (string[])["不同意", "同意"])
        {
            ann.Do(() =>
            {
                Action<string> told = Heard.Listener();
                VTGameBoard.OpenPrivacyGameBoad(Address, false, "不同意", "同意", () => told("不同意"), () => told("同意"));
            });
            ann.WaitForPage("条款").Drag(new Vector2(600, 300), new Vector2(0, 200));
            Until(() => ann.PageScroll > 100);
            ann.Picture("board-privacy").Press(button).Hears(button + " (other thread)");
        }
        // The answer has been heard, yet the board still covers the hall; it goes only by
        // CloseGameboard and a step after it.
        Assert.False(ann.CanPress("BtnMatch"));
        Assert.True(ann.Do(() => VTGameBoard.CloseGameboard()).Step().CanPress("BtnMatch"));
    }

    [Fact]
    public void Only_web_addresses_are_shown()
    {
        string secret = Path.Combine(Folder, "secret.txt");
        File.WriteAllText(secret, "private");
        Servers.Web.On("/away", _ => WebAnswer.Redirect("file://" + secret));
        Serve($"<a href='file://{secret}'>文件</a> <a href='mailto:a@b.test'>邮件</a> <a href=/away>转向</a>");

        // The same file is tried as a direct address, as a link and as the target of a redirect,
        // and its text must not show.
        Player ann = Start().Do(() => Open("file://" + secret)).WaitFor("只能打开网页链接").Press("CloseBoard");
        ann.Do(() => Open(Address)).PressOnPage("文件").PressOnPage("邮件").WaitFor("只能打开网页链接").PressOnPage("转向").WaitFor("网页无法打开");
        Assert.DoesNotContain("private", ann.PageText, StringComparison.Ordinal);
        ann.Press("Web/Back").WaitForPage("转向").WaitUntilGone("网页无法打开");
        Assert.All(Requests, call => Assert.EndsWith(".test", call.Host, StringComparison.Ordinal));
    }

    [Fact]
    public void What_a_page_opens_as_a_new_one_lies_over_it_until_the_arrow_or_the_page_closes_it()
    {
        Servers.Web.On("/other", call => Pages.Page("别页", $"<p>第二页 {call.Method}<button onclick=window.close()>完成</button>"));
        Serve("""
            <iframe name=inner></iframe> <a href=/other target=inner>框内</a> <a href=/other target=help id=help>帮助</a> <form action=/other target=answer><button>提交</button></form>
            <form action=/other target=_blank method=post id=cashier></form> <a href=mailto:a@b.test target=_blank>邮件</a> <a href=/file target=_blank>下载</a>
            <button onclick="cashier.submit()">支付</button> <button onclick="help.cloneNode().click()">服务</button>
            <button onclick="const empty = window.open('about:blank'); setTimeout(() => empty.location = '/other', 300)">稍后</button>
            """);
        Servers.Web.On("/file", _ => new WebAnswer([1], "application/zip"));
        Player ann = Start().Do(() => Open(Address)).PressOnPage("框内");
        Until(() => Requests.Any(call => call.Path == "/other"));
        // Each way is used twice, since the new page is closed once by the arrow and once by
        // itself; only the payment form posts.
        foreach (string way in (string[])["帮助", "服务", "提交", "支付", "稍后"])
        {
            ann.PressOnPage(way).WaitForPage(way == "支付" ? "第二页 POST" : "第二页 GET").Press("Web/Back").WaitForPage("帮助");
            ann.PressOnPage(way).PressOnPage("完成").WaitForPage("帮助");
        }
        ann.PressOnPage("下载");
        Until(() => Requests.Any(call => call.Path == "/file"));    // refused
        ann.PressOnPage("邮件").WaitFor("只能打开网页链接").WaitForPage("帮助").Press("Web/Back").Press("Web/Back");
        Pass(1);
        Assert.False(ann.Sees("网页无法打开"));
        ann.PressOnPage("帮助").WaitForPage("第二页").Picture("board-second");
    }

    [Fact]
    public void A_long_alert_takes_a_few_lines_and_goes_with_its_page()
    {
        // The verbatim string leaves \n to the script, which makes 5000 lines of it.
        Serve(@"<script>alert('请\n'.repeat(5000) + '完')</script>");
        Player ann = Start().Do(() => Open(Address)).WaitFor("请 请").Step(2);
        Assert.InRange(ann.Ask(() => Scene.FindComponent<StandIns.Banner>()!.Transform.Find("Sheet")!.Rect.height), 100, 250);
        // Escape closes the page, and its alert has to go along.
        Assert.False(ann.Picture("board-alert").Hit(Key.Escape).Step(2).Sees("Banner"));
    }

    [Fact]
    public void A_page_whose_process_dies_can_be_loaded_again()
    {
        Serve("<p>充值中心");
        Player ann = Start().Do(() => Open(Address)).WaitForPage("充值中心");
        // Only the page processes are killed; the game must notice it and offer a reload.
        foreach (Process page in PagesOf(ann)) page.Kill();
        ann.WaitFor("网页已停止运行").Picture("board-crashed").Press("重新加载").WaitUntilGone("网页已停止运行").WaitForPage("充值中心");
    }

    [Fact]
    public void A_page_that_opens_others_without_end_keeps_few()
    {
        // Each page opens five more of the same address, so without a limit their number would
        // multiply by five at each step.
        Serve("<script>for (let i = 0; i < 5; i++) window.open(location, '_blank', 'noopener')</script>");
        Player ann = Start().Do(() => Open(Address));
        // Waits for more than sixty loads, so that the count below is taken after the growth had
        // its chance.
        Until(() => Requests.Count(call => call.Path == "/page") > 60);
        Assert.InRange(PagesOf(ann).Count, 1, 20);
    }

    [Fact]
    public void No_browser_outlives_the_board_or_a_killed_game()
    {
        Serve("");
        string mark = Guid.NewGuid().ToString("N");
        Player ann = NewPlayer();
        // Child processes inherit the environment, so the mark finds browsers even after the game
        // is dead, when their chain of parents no longer leads to it.
        ann.Environment["RUN_MARK"] = mark;
        int game = ann.Start().Ask(() => Environment.ProcessId);

        int Browsers() => Process.GetProcesses().Count(process => process.Id != game && TextOf(process.Id, "environ").Contains(mark, StringComparison.Ordinal));

        ann.Do(() => Open(Address)).WaitForPage("试验页");
        // Shows that the count can see a browser at all; otherwise the zeros below would prove
        // nothing.
        Assert.NotEqual(0, Browsers());
        ann.Hit(Key.Escape);
        Until(() => Browsers() == 0);
        ann.Do(() => Open(Address)).WaitForPage("试验页").Kill();
        Until(() => Browsers() == 0);
    }

    /// <summary>Each has a process of its own.</summary>
    static List<Process> PagesOf(Player player)
    {
        int game = player.Ask(() => Environment.ProcessId);
        return [.. Process.GetProcesses().Where(process => TextOf(process.Id, "cmdline").Contains("--type=renderer", StringComparison.Ordinal) && IsBelow(process.Id, game))];
    }

    /// <summary>
    /// Climbs from parent to parent. The name in stat stands in brackets and may hold spaces, so
    /// only the text after the last closing bracket is split: 812 (a b) S 700 gives S and 700. The
    /// climb ends with false where no stat can be read, since an empty text does not match the
    /// pattern.
    /// </summary>
    static bool IsBelow(int process, int above) => process == above || (TextOf(process, "stat").Split(") ")[^1].Split(' ') is [_, var parent, ..] && IsBelow(int.Parse(parent), above));

    static string TextOf(int process, string file)
    {
        // A process can end between listing and reading, and others may not be readable; the empty
        // text then matches nothing.
        try { return File.ReadAllText($"/proc/{process}/{file}"); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return ""; }
    }

    [Fact]
    public void Without_a_browser_the_board_says_what_is_missing_and_its_buttons_work()
    {
        Player ann = Start().Do(() =>
        {
            // Takes effect within the game's process only, where no browser can then be found.
            Environment.SetEnvironmentVariable("PATH", "");
            Action<string> told = Heard.Listener();
            // Replaced by the listener, so that the address is heard rather than opened.
            Device.OpenAddress = told;
            VTGameBoard.OpenPrivacyGameBoad(Address, true, "确定", "确定", null, () => told("确定"));
        });
        ann.WaitFor("chromium-headless-shell").WaitFor(Address).Picture("board-no-browser").Press("用系统浏览器打开").Press("确定").Hears(Address, "确定 (other thread)");
    }

    [Fact]
    public void A_list_to_choose_from_opens_inside_the_page()
    {
        Serve("<select name=kind onchange=postToGame(value)><option>帐号<option>充值</select>");
        Start().Do(() => Open(Address)).PressOnPage("kind").PressOnPage("充值").Hears("充值");
    }
}
