/*
 * Plays the chat dialog from both ends: what a player types, picks or swipes, and what a reader
 * sees of lines from others or from the server. The static helpers look into the scene of the
 * running game, so they are evaluated inside a player's Ask, Do or Until, which also decides whose
 * dialog is meant. Lines arrive some frames after they were sent, so the tests wait for a row or
 * its emotes before they measure. Lines that no player could type are put in through ChatService
 * or written straight to the session as a packet.
 */
using Peers;
using Q7B3.UI;
using VTPublic.Emote;
using VTPublic.YhSdk;

namespace GameTests;

public sealed class ChatTests : GameTest
{
    static SceneObject Dialog => Eyes.Find("GUI_Chat")[0].Owner;

    /// <summary>
    /// The newest line is the last text in the dialog. With no line yet this throws, which is why
    /// several waits first check that there is a RichText at all.
    /// </summary>
    static RichText LastLine => Dialog.FindAllBelow<RichText>()[^1];

    /// <summary>
    /// Searches the buttons of all pages, so for an emote on another page the place lies outside
    /// the visible grid until that page is turned to.
    /// </summary>
    static Vector2 PlaceOf(Player player, int emote) =>
        player.Ask(() => Eyes.MiddleOf(Dialog.FindBelow<EmoteNormalManager>()!.GetEmoteGridItems().SelectMany(page => page.GetEmoteItems()).First(button => button.EmoteID == emote).Transform));

    static string Typed(Player player) => player.Ask(() => Dialog.FindBelow<InputField>()!.Text);

    static Player OpenChat(Player player)
    {
        player.Press("ChatBar").Reach("GUI_Chat/Send");
        return player;
    }

    [Fact]
    public void Picked_emote_moves_at_its_place_in_the_chat_of_another()
    {
        Player ann = OpenChat(Start().EnterHall("晨风")), bob = Start(PlatformKind.Android).EnterHall("晚霞");
        // The pick must land between the two typed parts and leave the keys with the field, so
        // that typing can simply go on.
        ann.Type("GUI_Chat/Field", "早上好，来一局吗").Tap(PlaceOf(ann, 5)).Type("等你").Press("发送").Type("我在三号场地");
        Assert.Equal("我在三号场地", Typed(ann));       // the field still has the keys
        bob.WaitFor("早上好，来一局吗").Picture("chat-bar");

        OpenChat(bob).Step(2);
        // Eight characters of 24 units stand before the emote, so its left edge must be at 192.
        Assert.Equal((5, 8 * 24f), bob.Ask(() => (LastLine.Owner.FindBelow<EmoteImage>()!.EmoteID, MathF.Round(LastLine.Transform[0].AnchoredPosition.x))));
        // Five looks, 0.22 seconds apart, must show four different sprites, which proves that the
        // emote moves.
        string[] frames = [.. Enumerable.Range(0, 5).Select(_ => bob.Step(2, 0.11f).Ask(() => LastLine.Owner.FindBelow<EmoteImage>()!.ComImage!.Sprite!.Name))];
        Assert.Equal(4, frames.Distinct().Count());

        bob.Type("GUI_Chat/Field", "好，马上就来#27#28").Hit(Key.Return).Until(() => LastLine.Transform.Count == 2);
        ann.Type("GUI_Chat/Field", "我在三号场地等你们热身，带上球拍和水，别忘了叫上小羽#024还有林间").Press("发送");
        bob.WaitFor("还有林间").Picture("chat").Press("GUI_Chat/Emotes").Picture("chat-wide");
        Assert.Equal("好", Typed(bob.Type("好")));

        ann.Command("$ban word 國王").Command("$say 都来了吗").CloseConsole().WaitFor("都来了吗");
        // The new list reaches the client at no fixed time, so the line is sent again until its
        // word is masked. The word was banned in traditional characters and is typed in simplified
        // ones, so both forms must count as the same.
        Until(() => ann.Type("GUI_Chat/Field", "国王 def#012").Press("发送").Step(5).Sees("**"));      // once the new list is there
        bob.WaitFor("**\u00A0def<room");
    }

    [Fact]
    public void Line_sent_while_the_connection_comes_back_is_kept()
    {
        Player ann = OpenChat(Start().EnterHall()).Type("都来了吗");     // the field has the keys
        // While the session is kept out, Return must neither send the line nor empty the field.
        Session lost = KeepOut();
        Assert.Equal("都来了吗", Typed(ann.Hit(Key.Return).Step(5)));

        LetBackIn(lost);
        ann.Press("发送").WaitFor("ChatRowOwn/都来了吗").Hit(Key.Escape).WaitUntilGone("GUI_Chat");
    }

    [Fact]
    public void Gamepad_picks_emotes_and_turns_whole_pages()
    {
        Player player = OpenChat(Start().EnterHall());
        Vector2 first = PlaceOf(player, 1);

        // A page has three rows of five. Five steps to the right from any column of the first page
        // leave it, and the whole next page must come into view.
        player.PadPress("EmoteGrid/EmoteItem").Pad([.. Enumerable.Repeat(PadButton.DPadRight, 5)]).Step(20, 0.1f).Picture("chat-gamepad");
        Assert.Equal(1, player.Ask(() => Dialog.FindBelow<EmoteNormalManager>()!.CurPage));
        // Emote 16 is the first of the second page, so after the turn it must stand where emote 1
        // stood.
        Assert.Equal(first.x, PlaceOf(player, 16).x, 0.5f);
        // 16, 21 and 26 are the first column of the second page; which one is chosen depends on
        // the row where the pad began. The code before it comes from the first press.
        Assert.Matches("^#0..#0(16|21|26)$", Typed(player.Pad(PadButton.South)));
        player.PadPress("发送").Until(() => Dialog.FindBelow<RichText>() != null && LastLine.Transform.Count == 2);
    }

    [Fact]
    public void Games_of_chance_end_on_a_result_as_large_as_any_emote()
    {
        Player player = OpenChat(Start().EnterHall("晨风")), other = OpenChat(Start().EnterHall("晚霞"));
        // Emote 8 is in the middle of the first page and 23 in the middle of the second, so both
        // swipes begin on a visible button.
        for (int page = 0; page < 2; page++) player.Drag(PlaceOf(player, 8 + 15 * page), Vector2.left * 100, frames: 2).Step(20, 0.1f);
        player.Tap(PlaceOf(player, 180)).Step(4, 0.1f).Tap(PlaceOf(player, 190)).Press("发送").Until(() => Dialog.FindBelow<RichText>() != null).Step(20, 0.1f).Picture("chat-chance");

        string results = Results(player);
        // Emote 180 must end on one of 181 to 186 and 190 on one of 191 to 193. The size is width
        // times scale, so a picture of any resolution must come out at 48 units.
        Assert.Matches("^18[1-6]:48 19[1-3]:48$", results);

        // They are the same for all, and stay
        Assert.Equal(results, Results(other.Step(30, 0.1f)));
        OpenChat(player.Press("GUI_Chat/Close").WaitUntilGone("GUI_Chat")).Picture("chat-chance-again");
        // The reopened dialog must show the same results at once, without playing the games again.
        // Sizes aren't compared here, so they are taken out of the text.
        Assert.Equal(results.Replace(":48", ""), player.Ask(() => string.Join(' ', LastLine.Owner.FindAllBelow<EmoteResultImage>().Select(game => game.ResultEmoteID))));

        static string Results(Player player) => player.Ask(() => string.Join(' ', LastLine.Owner.FindAllBelow<EmoteImage>()
            .Select(emote => $"{emote.EmoteID}:{emote.Transform.Rect.width * emote.Transform.LocalScale.x}")));
    }

    [Fact]
    public void Hostile_lines_break_nothing_for_the_reader()
    {
        Player reader = OpenChat(Start().EnterHall());
        // Between them these lines hold mark-up, full-width digits, unknown emote numbers, a tag
        // with a number too large for an integer, excessive length and line breaks.
        string[] lines = ["<color=red><size=200><b>大", "<b><i></b></i><room=9999><sprite=0>", "#１２ #999 #181", "#s(12345678901234567890, x)>", new('长', 10_000), "a\n\n\n\nb"];
        foreach (string line in lines) Servers.Memory.Change(() => Servers.Get<ChatService>().Say(new(9, "<b>小羽"), ChatService.Typed, line));
        reader.Until(() => Dialog.FindAllBelow<RichText>().Count == 6).Picture("chat-hostile");

        // Each character takes its room, so none has become mark-up or an emote
        Assert.All(reader.Ask(() => Dialog.FindAllBelow<RichText>().Select(text => (text.Transform.Count, text.PreferredWidth, text.Transform.Rect.height)).ToArray()).Zip(lines), seen =>
        {
            // An emote would be a child of the text, so 0 children means that the codes stayed
            // plain characters.
            Assert.Equal(0, seen.First.Count);
            // At least 6 units for each character shows that none was swallowed as mark-up. The
            // upper bound is 120 characters of 24 units, so the line of 10,000 must have been cut.
            Assert.InRange(seen.First.PreferredWidth, Math.Min(seen.Second.Length, 120) * 6, 120 * 24 + 1);
            Assert.InRange(seen.First.height, 48, 260);
        });
        // Goes past the cutting of lines and hands the parser the bad tag, and then 9,999
        // characters of tags that are never closed.
        reader.Do(() => LastLine.ParseTag("#s(12345678901234567890, x)>", RichTextTagType.Link)).Do(() => LastLine.Text = string.Concat(Enumerable.Repeat("<b>#s(1, ", 1111)));
        reader.Type("GUI_Chat/Field", "加我13812345678").Press("发送").WaitFor("有敏感词汇，请修改后再提交");
        reader.Type("GUI_Chat/Field", "没事").Press("发送").Until(() => LastLine.Text == "没事");
    }

    [Fact]
    public void Reader_gets_as_much_of_a_line_as_can_be_typed_whatever_the_server_lets_through()
    {
        // A line ends at 120 characters. 117 letters and "#12" make exactly 120 and keep the
        // emote; with "#012" they make 121, and the code goes as a whole instead of leaving a
        // piece. An emoji counts as one character although it takes two UTF-16 units, so 117 + 2 +
        // 1 keeps the first and drops the second.
        string a = new('a', 117), emotes = new('*', 30);
        (string Sent, string Read)[] lines =
        [
            (string.Concat(Enumerable.Repeat("#1", 30)), emotes),       // fills the field
            (string.Concat(Enumerable.Repeat("#1", 32_000)), emotes),
            (a + "#12", a + "*"), (a + "#012", a), (a + "aa😀😀", a + "aa😀"),
            ("a\n\r\tb\0", "a\u00A0\u00A0\u00A0b"),
        ];
        Player reader = OpenChat(Start().EnterHall());
        Servers.Memory.Change(() =>
        {
            Send(1, new string('#', 60_000));       // a spoken one, which holds up no other
            foreach ((string sent, _) in lines) Send(ChatService.Typed, sent);
        });
        reader.Until(() => Eyes.Find("VoiceBubble").Count == 1).Step(50);
        // The placeholder of an emote is turned into a star, which keeps the expected texts short.
        Assert.Equal(lines.Select(line => line.Read), reader.Ask(() => Dialog.FindAllBelow<RichText>().Select(text => text.Text.Replace("<room=50>", "*")).ToArray()));

        // However many come at once, no frame makes more than a few rows of emotes
        for (int i = 0; i < 60; i++) Servers.Memory.Change(() => Servers.Get<ChatService>().Say(new(9, "小羽"), ChatService.Typed, lines[0].Sent));
        int[] images = reader.Ask(() => Enumerable.Range(0, 100).Select(_ =>
        {
            GameProcess.Step();
            return Dialog.FindAllBelow<EmoteImage>().Count;
        }).ToArray());
        // All 60 lines at once would be 1,800 emotes in one frame. The largest growth between two
        // frames may be 120, which is four lines of 30. The lower bound makes sure that rows did
        // arrive while the frames were counted.
        Assert.InRange(images.Zip(images.Skip(1), (before, now) => now - before).Max(), 30, 120);

        // Another account takes over before all of them have rows
        Servers.Memory.Change(() =>
        {
            for (int i = 0; i < 50; i++) Servers.Get<ChatService>().Say(new(9, "小羽"), ChatService.Typed, lines[0].Sent);
        });
        reader.Step(2).Do(() => YHDelegate.SwitchMobileAccountHandler!("a", "b")).Step(3);

        // Writes the packet to the player's session itself, so that nothing in ChatService can
        // shorten or refuse the text.
        void Send(int kind, string text) =>
            Servers.Game.Players.Single().Send(new PacketWriter(ChatService.Command).Integer(9, 4).LongText("小羽", 1).Integer(kind, 1).LongText(text, 2));
    }

    [Fact]
    public void Who_has_scrolled_back_stays_with_his_line_when_the_oldest_go()
    {
        Player reader = OpenChat(Start().EnterHall());
        for (int i = 0; i < 50; i++) Say(i);
        // A position of 0.5 is the middle of the list and 0 its end, so the reader is now away
        // from the newest line.
        reader.WaitFor("line\u00A049").Do(() => Eyes.Get<ScrollRect>("GUI_Chat/List").NormalizedPosition = new Vector2(0, 0.5f)).Step(3);
        float before = PlaceOfLine();
        for (int i = 50; i < 54; i++) Say(i);
        reader.Until(() => LastLine.Text.EndsWith("53", StringComparison.Ordinal)).Step(3);
        Assert.Equal(before, PlaceOfLine(), 0.5f);

        // Who holds it by its end has not left that
        Vector2 list = reader.Do(() => Eyes.Get<ScrollRect>("GUI_Chat/List").NormalizedPosition = Vector2.zero).PlaceOf("GUI_Chat/List");
        // The finger moves the list a little and is still down when the next line comes. After the
        // release the list must settle at its end again.
        reader.Point(Phase.Began, list).Point(Phase.Moved, list + Vector2.up * 15).Point(Phase.Moved, list + Vector2.up * 20);
        Say(54);
        reader.Until(() => LastLine.Text.EndsWith("54", StringComparison.Ordinal)).Point(Phase.Ended, list + Vector2.up * 20).Step(30);
        Assert.InRange(reader.Ask(() => Eyes.Get<ScrollRect>("GUI_Chat/List").NormalizedPosition.y), 0, 0.001f);

        void Say(int number) => Servers.Memory.Change(() => Servers.Get<ChatService>().Say(new(9, "小羽"), ChatService.Typed, $"line {number}"));
        float PlaceOfLine() => reader.Ask(() => Dialog.FindAllBelow<RichText>().Single(text => text.Text.EndsWith("25", StringComparison.Ordinal)).Transform.Position.y);
    }

    [Fact]
    public void Tag_becomes_a_placeholder_with_the_item_of_the_logic()
    {
        Player player = OpenChat(Start().EnterHall()).Type("GUI_Chat/Field", "a #12 b").Press("发送").Until(() => Dialog.FindBelow<RichText>() != null).Step(2);
        // The key 2 is the place of the tag in the text, behind the "a" and the blank.
        Assert.Equal(("a\u00A0<room=50>\u00A0b", 2, 48f), player.Ask(() => (LastLine.Text, LastLine.m_RichTextItems.Keys[0], LastLine.Transform[0].Rect.width)));

        // The colour begins with "#12" too but stands inside a tag, so only the code at the end
        // may become an item.
        Assert.Equal(1, player.Do(() => LastLine.Text = "<color=#12ff00>系统</color>#12").Ask(() => LastLine.m_RichTextItems.Count));

        // An emote is twice as wide as the letters are high: 48 at size 24 and 60 at size 30. The
        // old one must be replaced, not joined by a second.
        player.Do(() => LastLine.Size = 30).Step(3);
        Assert.Equal((1, 60f), player.Ask(() => (LastLine.Transform.Count, LastLine.Transform[0].Rect.width)));
    }

    [Theory]
    [InlineData(PlatformKind.Windows, 1)]
    [InlineData(PlatformKind.Android, 1.5f)]
    public void Picker_previews_turns_pages_and_remembers(PlatformKind platform, float scale)
    {
        Player player = OpenChat(Start(platform).Resize((int)(1334 * scale), (int)(750 * scale)).EnterHall());
        player.Do(() => App.Push(RawInput.Finger(5, Phase.Began, new Vector2(5, 5))));      // rests there all the time
        Vector2 seventh = PlaceOf(player, 7), eighth = PlaceOf(player, 8);
        // After 0.2 seconds of holding there must be no preview yet, after 0.3 there must be one.
        // It then follows the finger to the neighbour, and letting go picks that one.
        player.Point(Phase.Began, seventh).Step(2, 0.1f);
        Assert.False(player.Sees("EmoteTip"));
        player.Step(1, 0.1f).Point(Phase.Moved, eighth).Step().PictureNow("chat-preview");
        Assert.Equal(eighth.x, player.PlaceOf("EmoteTip").x, 0.5f);
        player.Point(Phase.Ended, eighth);
        Assert.Equal("#008", Typed(player));

        // The limit lies between 70 and 71 units. The shorter swipe has to come first, because it
        // leaves the picker on the page where both begin.
        Assert.Equal((0, 1), (PageAfterSwipe(70), PageAfterSwipe(71)));
        Assert.Equal("#008#007", Typed(player));       // the short one was a tap on the neighbour
        player.Step(20, 0.1f).Tap(PlaceOf(player, 16));
        // With 8, 7 and 16 already in the field, these six would make nine emotes. The ninth is
        // refused with the message, and eight are sent.
        for (int i = 0; i < 6; i++) player.Step(4, 0.1f).Tap(PlaceOf(player, 17 + i % 3));
        player.WaitFor("这一句放不下更多表情了").Press("发送").Until(() => Dialog.FindBelow<RichText>() != null && LastLine.Transform.Count == 8).Quit();

        OpenChat(player.Start().ReturnToHall());
        // The latest pick comes first and none is listed twice: 18 and 17 moved up with their
        // second pick, while 19 stays behind them because its second pick was refused.
        Assert.Equal([18, 17, 19, 16, 7], player.Ask(() => Dialog.FindBelow<EmoteHistoryManager>()!.Owner.FindAllBelow<EmoteButton>().Select(button => button.EmoteID).ToArray()));

        // The distance is given in units of the layout and multiplied by the scale, so the limit
        // must be the same on a screen of higher resolution.
        int PageAfterSwipe(float units) => player.Drag(eighth, Vector2.left * units * scale, frames: 2).Step(2).Ask(() => Dialog.FindBelow<EmoteNormalManager>()!.CurPage);
    }

    [Fact]
    public void Fifty_moving_emotes_build_no_text_and_allocate_nothing()
    {
        Player player = OpenChat(Start().EnterHall());
        for (int i = 0; i < 5; i++) Servers.Memory.Change(() => Servers.Get<ChatService>().Say(new(9, "小羽"), ChatService.Typed, string.Concat(Enumerable.Repeat("#5", 10))));
        // Three seconds of game time let the rows and pictures settle, so that work done only once
        // isn't measured.
        player.Until(() => Dialog.FindAllBelow<RichText>().Count == 5).Step(60, 0.05f);

        Assert.Equal((0, 0L), player.Ask(() =>
        {
            int marked = 0;
            // From here on, any text that marks itself as changed is counted; moving emotes must
            // not cause that.
            foreach (RichText text in Dialog.FindAllBelow<RichText>()) text.Dirty += () => marked++;

            // The connection's pings allocate, so the quietest stretch counts; each holds a step of all emotes
            long least = Enumerable.Range(0, 10).Min(_ => GameProcess.BytesOfFrames(5, 0.05f));
            return (marked, least);
        }));
    }
}
