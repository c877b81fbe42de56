/*
 * Sends calls, notices and permission questions to a player who is busy, and checks that strokes
 * meant for the game don't answer them while a deliberate press still does. Prompt and Call build
 * the server's messages; PlayOn supplies the careless input and then verifies that the question
 * still stands. The packets show which answer was given, if any.
 */
using Peers;
using VTPublic.Permission;

namespace GameTests;

/// <summary>What comes up by itself while somebody plays without looking.</summary>
public sealed class InterruptionTests : VoiceTest
{
    /// <summary>
    /// The 7 identifies the notice and returns in the answer as 07000000.
    /// </summary>
    static PacketWriter Prompt => new PacketWriter(209, 68, 1).Integer(7, 4).LongText("", 2).LongText("红队邀请你", 4)
        .Integer(2, 1).LongText("去", 2).LongText("不去", 2).Integer(0, 1).Integer(0, 4).Integer(0, 1).Integer(0, 1);

    /// <summary>
    /// Channel 99 is 63000000 on the wire, as in the refusal awaited below.
    /// </summary>
    static PacketWriter Call => new PacketWriter(209, 82, 2, 3).Integer(99, 4).LongText("晚霞", 1);

    [Theory]
    [InlineData(1334, 750)]
    [InlineData(1024, 768)]
    public void A_call_leaves_the_way_out_of_narrow_and_wide_dialogs_free(int width, int height)
    {
        Player ann = Start().Resize(width, height).EnterHall("晨风");
        Servers.Game.Players.Single().Send(Call);
        ann.WaitFor("晚霞邀请你语音通话").Press("ChatBar").Press("GUI_Chat/Close")
            .Press("BtnSettings").Press("帐号").Press("帐号管理").Press("DialogBind/ButtonClose").Press("GUI_Settings/Close").WaitUntilGone("GUI_Settings");
    }

    [Fact]
    public void A_minute_of_play_answers_no_call_no_notice_and_no_question_of_the_phone()
    {
        Player ann = Humming(AnnsTone, "晨风", PlatformKind.Android).Press("快速开始").WaitFor("GUI_Match");
        Pass(8);
        Session line = Servers.Game.Players.Single();

        // The court stays free for a call
        line.Send(Call);
        // Tapped the moment the call appears, which must not count as an answer.
        ann.WaitFor("晚霞邀请你语音通话").Tap(ann.PlaceOf("接听")).Step(5);     // it meant what was there before
        PlayOn(ann, "接听", tapped: "扣杀");
        Assert.True(ann.Picture("interruption-call").CanPress("Smash"));
        ann.Pad(PadButton.RightStick).WaitUntilGone("晚霞邀请你语音通话");
        Until(() => Packets.Contains("d1450303630000000a"));

        line.Send(Prompt);
        // Here the finger lands on the answer itself, again and again, and must still not choose
        // it.
        PlayOn(ann.WaitFor("红队邀请你"), "去", tapped: "去");
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("d138", StringComparison.Ordinal));
        ann.Picture("interruption-notice").Pad(PadButton.DPadDown, PadButton.South).WaitUntilGone("红队邀请你");
        Until(() => Packets.Contains("d138010700000001"));

        ann.Do(() => Permission.Instance.RequestPermission(PermissionType.Get<MicrophonePermission>(), _ => { }));
        PlayOn(ann.WaitFor("使用麦克风吗"), "允许", tapped: "允许");
        ann.Pad(PadButton.DPadDown, PadButton.South).WaitUntilGone("使用麦克风吗");
    }

    /// <summary>With the gamepad and a finger; then more slowly, with the gamepad alone.</summary>
    static void PlayOn(Player player, string answer, string tapped)
    {
        string[] before = player.Texts;
        Vector2 at = player.PlaceOf(tapped);
        // 75 quick strokes of 0.3 seconds and 15 slow ones of two seconds make 52.5 seconds. The
        // stick keeps its last direction until it is reset below.
        for (int stroke = 0; stroke < 75; stroke++) player.Sticks(stroke % 2 == 0 ? Vector2.left : Vector2.right).Hold(PadButton.South).Tap(at).Hold(PadButton.South, down: false).Step(3, 0.1f);
        for (int stroke = 0; stroke < 15; stroke++) player.Hold(PadButton.South).Hold(PadButton.South, down: false).Step(20, 0.1f);
        player.Sticks(Vector2.zero);
        Assert.True(player.Sees(answer), $"\"{answer}\" was pressed; before: {string.Join(" | ", before)}");
    }
}
