/*
 * Takes one suggestion from the player's form to the server and its reply back to him. The test
 * acts as the player through Player and as the support desk through FeedbackService. Each step
 * builds on the one before: the reply needs the stored suggestion, and the red point goes out
 * after that reply has been opened.
 */
using Peers;

namespace GameTests;

public sealed class FeedbackTests : GameTest
{
    const string RedPoint = "ButtonReply/ImageRedPoint";

    [Fact]
    public void Suggestion_goes_out_whole_and_its_reply_is_read()
    {
        FeedbackService desk = Servers.Get<FeedbackService>();
        string text = string.Concat(Enumerable.Repeat("希望可以增加双打模式", 30));
        Player player = Start().EnterHall().Press("BtnSettings").Press("Help").Press("Feedback_Title").Press("提交").WaitFor("请输入您的建议");
        // Ten characters thirty times and one more make 301, so the field stops at 300/300 and the
        // server must get just the first 300.
        player.Type("PanelSuggestion/InputField", text + "多").WaitFor("300/300").Picture("feedback").Press("提交").WaitFor("感谢您的反馈").WaitUntilGone("AdviceUI");
        Assert.Equal(text, desk.Suggestions.Single().Text);
        player.Press("Feedback_Title").WaitFor("0/300").Type("再说一句").Press("提交").WaitFor("3分钟内最多提交一条建议");

        // The reply comes while he is away.
        player.Quit();
        desk.Answer(desk.Suggestions[0], "谢谢你的建议\r\n双打已经在计划中。", new DateTimeOffset(2024, 5, 1, 8, 30, 0, TimeSpan.Zero));
        player.Start().ReturnToHall().Press("BtnSettings").Press("Help").Press("Feedback_Title").WaitFor(RedPoint);

        // A list that never gets its third part shows nothing, and does not spoil the next.
        int parts = 0;
        // Parts 1 and 2 arrive and 3 is held back; from 4 on the comparison fails, so the second
        // request gets its whole list.
        Servers.Game.Withhold = (_, packet) => packet is [209, 91, 8, ..] && ++parts == 3;
        player.Press("ButtonReply");
        Until(() => parts == 3);
        Pass(1);
        Assert.False(player.Sees("PanelReply"));

        player.Press("ButtonReply").WaitFor("希望可以增加双打模式希望...").WaitFor("谢谢你的建议 双打已...").WaitFor("已回复").Picture("feedback-list");
        // Three parts for each of the two presses.
        Assert.Equal(6, parts);
        player.Press("SuggestionMessage/Button").WaitFor("客服回复   2024-05-01 08:30").Picture("feedback-detail");
        Until(() => desk.Suggestions[0].IsRead);
        player.Press("ButtonReturn").WaitFor("已回复").Press("ButtonReturn").WaitUntilGone("PanelReply");
        Assert.False(player.Sees(RedPoint));

        player.Command("$answer 下个月见").CloseConsole().WaitFor(RedPoint).Hit(Engine.Key.Escape).WaitUntilGone("AdviceUI");
        Assert.True(player.Sees("GUI_Settings"));
    }
}
