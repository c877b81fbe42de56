/*
 * Reports players from the world chat and compares what reaches the complaint service. Say puts
 * lines into the chat on the server; the player then presses a line, opens the report, ticks
 * evidence, picks a reason and submits, and Complaints shows what was stored. Other tests hold
 * back or push the server's answer that opens the dialog, or give the evidence to the module
 * directly.
 */
using Peers;
using VTPublic.Report;

namespace GameTests;

public sealed class ComplaintTests : AccountTest
{
    /// <summary>
    /// In pushed packets the ids appear as 4d and 4e, which are 77 and 78.
    /// </summary>
    static readonly Role Zhang = new(77, "张三"), Li = new(78, "李四");

    ComplaintService.Complaint[] Complaints => Servers.Get<ComplaintService>().Complaints;

    void Say(Role who, string text) => Servers.Memory.Change(() => Servers.Get<ChatService>().Say(who, ChatService.Typed, text));

    [Fact]
    public void Ticked_line_and_reason_arrive_also_after_a_lost_line()
    {
        Player player = Start().EnterHall().Press("ChatBar");
        Say(Li, "hello");
        Say(Zhang, "<b>#002");
        Say(Zhang, "abc");
        // Typed markup must be shown as text in the dialog, not obeyed. Without a reason the
        // submit button only asks for one.
        player.Press("abc").Picture("chat-report").Press("BtnReport").WaitFor("世界[张三]<b><room=").Press("提交举报").WaitFor("请先选择举报原因");
        // Only lines of the reported player are offered as evidence.
        Assert.False(player.Sees("世界[张三]hello"));
        player.Press("辱骂他人").Press("提交举报").WaitFor("举报证据不能为空").Press("世界[张三]abc");

        player.Do(() =>
        {
            VTPublic.XQ.NetClientMgr.Instance.GetNetInstance()!.Disconnect();
            Eyes.Get<Button>("ButtonSubmit").Clicked.Raise();    // before the game has noticed, and covered the dialog
        });
        // The dialog outlives the lost line with its tick and reason, so a second press is enough.
        player.WaitFor("网络已断开").Press("提交举报").WaitUntilGone("PanelReport");

        Until(() => Complaints.Length > 0);
        Assert.Equal((77, 4, "ispublic=1", ""), (Complaints[0].About, Complaints[0].Reason, Complaints[0].Arguments, Complaints[0].Recording));
        // The hour runs from 01 to 12, so three in the afternoon is written as 03. The marks
        // around the line divide the parts of the content, and the part after it is empty.
        Assert.Matches(@"^#<\[\d{4}-\d\d-\d\d (0[1-9]|1[0-2]):\d\d:\d\d\]【世界】\[张三\]abc#<$", Complaints[0].Content);
    }

    [Fact]
    public void Answer_that_comes_when_the_chat_is_closed_opens_nothing()
    {
        Player player = Start().EnterHall();
        // Keeps back the answer that would open the dialog, so that two requests are still open
        // when the chat has been closed.
        Servers.Game.Withhold = (_, packet) => packet is [209, 64, 1, ..];
        foreach (string line in (string[])["abc", "def"])
        {
            player.Press("ChatBar");
            Say(Zhang, line);
            player.Press(line).Press("BtnReport").Press("GUI_Chat/Close").WaitUntilGone("GUI_Chat");
        }
        Servers.Game.Withhold = null;
        // One late answer for each request: 4d000000 is the id 77, and 03 616263 the name "abc"
        // with its length.
        for (int i = 0; i < 2; i++) Push("d1 40 01 4d000000 03 616263");
        Assert.False(player.Step(10).Sees("PanelReport"));
    }

    [Fact]
    public void Eleventh_tick_is_undone_and_another_player_begins_anew()
    {
        Player player = Start().EnterHall().Press("ChatBar");
        for (char letter = 'a'; letter <= 'k'; letter++) Say(Zhang, $"line{letter}");
        player.Press("linek").Press("BtnReport");
        // Ticks eleven lines, from a to k. The last is undone with a message, and ten go into the
        // complaint.
        for (char letter = 'a'; letter <= 'k'; letter++) player.Press($"世界[张三]line{letter}");
        player.WaitFor("最多选择10条举报原因").Press("广告骚扰").Type("ReportDesc/InputField", "一直刷屏").Press("提交举报");
        Until(() => Complaints.Length == 1);
        // Splitting at a word gives one piece more than the word occurs, hence the one taken off.
        Assert.Equal(10, Complaints[0].Content.Split("line").Length - 1);
        // The player's own description follows the lines, behind a mark of its own.
        Assert.EndsWith("#<#>一直刷屏", Complaints[0].Content);

        player.Press("linek").Press("BtnReport").Press("世界[张三]linek");
        // The id is there but the name is missing, so the client reports a failure instead of
        // changing to that player.
        Push("d1 40 01 4e000000");    // cut off
        player.WaitFor("获取角色数据失败");
        Line.Send(new PacketWriter(209, 64, 1).Integer(78, 4).LongText("名字很长的一个人", 1));
        // Of eight characters the first five are shown, followed by dots.
        player.Press("名字很长的...").WaitFor("TextReportName/ImageTips");
        Assert.False(player.Sees("]linek"));
        player.Press("其他违规").Press("提交举报");
        Until(() => Complaints.Length == 2);
        // The tick made for the first player must not reach this complaint, so its content holds
        // nothing but the dividing marks.
        Assert.Equal((78, 5, "ispublic=0", "#<#<"), (Complaints[1].About, Complaints[1].Reason, Complaints[1].Arguments, Complaints[1].Content));
    }

    [Fact]
    public void Voice_stands_behind_the_texts_and_old_messages_are_left_out()
    {
        Player player = Start().EnterHall().Do(() =>
        {
            int now = (int)Clock.Wall.GetUtcNow().ToUnixTimeSeconds();
            // The address of each recording contains its age in seconds, so v20 and v30 in the
            // result show which entry they came from.
            ReportModule.Evidence Said(int type, int age, string text) =>
                new() { iType = type, iTime = now - age, sChannelName = "世界", sText = text, sTransText = text, sVoiceUrl = $"v{age}", sVoiceLen = "4" };
            // The line from 1800 seconds ago and the one of type 4 must not appear in the
            // complaint.
            ReportModule.Instance.SetEvidence([Said(1, 1800, "太早了"), Said(2, 30, ""), Said(3, 20, "打成这样还好意思来"), Said(1, 10, "a&b#<c"), Said(4, 5, "别的")]);
            ReportModule.Instance.SetSelectReason("Insult");
            ReportModule.Instance.SetReportDlg(false);    // the library opens it by itself
            VTPublic.XQ.NetReport.NetReport.C2SApplyOpenReport(10086342, "扣杀大王");
        });
        player.WaitFor("PanelReport").Do(() => ReportModule.Instance.lReportEvidence.ForEach(entry => entry.FindBelow<Toggle>()!.On = true)).Picture("report").Press("提交举报").WaitFor("感谢您的反馈");
        Until(() => Complaints.Length == 1);
        // Times and names are cut out first, as the times change with each run. What is left shows
        // the order: the text, with the mark inside it kept, then the recordings from the newest
        // to the oldest. Recognised speech stands between voicetext marks, and the entry without
        // any has none.
        Assert.Equal("#<a&b#<c#<v20#voicetext打成这样还好意思来voicetext##<v30", System.Text.RegularExpressions.Regex.Replace(Complaints[0].Content, @"\[[-: 0-9]+\]【世界】\[扣杀大王\]", ""));
    }
}
