/*
 * Checks emotes from the sprite sheet to the screen: cutting a turned and trimmed frame out of its
 * sheet, finding emote ids in chat text, playing an emote that ends on a random result, and laying
 * out the history and the paged picker. LoadEmotes fills the table in the shared ParseEmote
 * instance, and the text, chance and picker tests call it before they use an emote. The history is
 * kept in Preferences under "emotelist".
 */
using Engine;
using VTPublic.Emote;

namespace ClientTests;

public sealed class EmoteTests : GamepadTest
{
    const string List = """
        <?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist SYSTEM "http://nowhere.test/list.dtd">
        <plist><dict>
          <key>scale</key><real>1.5</real>
          <key>frames</key><dict><key>emote012_00</key><dict>
            <key>frame</key><string>{{3,5},{31,40}}</string>
            <key>offset</key><string>{2.5,-3.5}</string>
            <key>rotated</key><true/>
            <key>sourceSize</key><string>{64,64}</string>
          </dict></dict>
        </dict></plist>
        """;

    [Fact]
    public void Turned_and_trimmed_frame_gets_every_pixel_back()
    {
        var list = new PlistDictionary();
        list.LoadWithString(List);
        Assert.Null(list["scale"]);

        // A quarter turn clockwise brings the frame's lower left corner to the upper left
        var sheet = new Picture(50, 60);
        // The frame starts 5 below the top of a sheet 60 high, and y counts from the bottom, so
        // its top row is 60 - 1 - 5 = 54. Turned, it takes 40 columns and 31 rows.
        for (int x = 0; x < 31; x++)
            for (int y = 0; y < 40; y++) sheet.SetPixel(3 + y, 54 - x, Mark(x, y));

        FrameDataDict entry = SpriteFrameMgr.ParseFrames((PlistDictionary)list["frames"]!, 2).Single();
        Picture whole = SpriteFrame.Restore(entry, sheet), trimmed = SpriteFrame.JustSplit(entry, sheet);
        // The left margin is (64 - 31) / 2 + 2.5 = 19; the bottom one is (64 - 40) / 2 - 3.5 =
        // 8.5, which has to come out as 9.
        for (int x = 0; x < 64; x++)
            for (int y = 0; y < 64; y++) Assert.Equal(x is >= 19 and < 50 && y is >= 9 and < 49 ? Mark(x - 19, y - 9) : default, whole.GetPixel(x, y));
        Assert.Equal((31, 40, Mark(30, 1)), (trimmed.Width, trimmed.Height, trimmed.GetPixel(30, 1)));

        static Color Mark(int x, int y) => new(x / 255f, y / 255f, 0);
    }

    static Dictionary<int, FrameAnimation> LoadEmotes()
    {
        ParseEmote.Instance.InitRes();
        Dictionary<int, FrameAnimation> all = ParseEmote.Instance.DictRes;
        Assert.Equal([.. Enumerable.Range(1, 30), .. Enumerable.Range(180, 7), .. Enumerable.Range(190, 4)], all.Keys);
        return all;
    }

    /// <summary>
    /// The longest number that is an emote counts: 99 is none and gives 9, while 0125 gives 12 and
    /// leaves the 5. Endless digits must not overflow.
    /// </summary>
    [Theory]
    [InlineData("#12", "12")]
    [InlineData("#99#012#0125", "9 12 12")]
    [InlineData("#1830", "")]               // a result is found first, and ends the search
    [InlineData("# #a #１２", "")]
    [InlineData("#30000000000000000000", "30")]
    public void Text_names_emotes(string text, string ids)
    {
        LoadEmotes();
        Assert.Equal(ids, string.Join(' ', Emote.Instance.ParseEmoteByTxt(text)));
    }

    [Fact]
    public void Game_of_chance_plays_once_and_keeps_its_result()
    {
        LoadEmotes();
        Image image = Emote.Instance.GetChatBoxEmoteSprite(180, true).GetComponent<Image>()!;
        Pass(0.7f);
        Assert.StartsWith("emote180", image.Sprite!.Name);
        Pass(0.3f);
        Assert.Matches("emote18[1-6]", image.Sprite!.Name);
    }

    [Fact]
    public void History_keeps_the_latest_and_lays_out_those_that_exist()
    {
        // Holds three, the newest first, so the fourth drives out the 1. An emote used again moves
        // to the front and isn't listed twice.
        EmoteHistoryManager history = Emote.Instance.CreateEmoteHistoryPanel(500, 80, 3);
        foreach (int id in new[] { 1, 2, 3, 4 }) history.AddEmote(id);
        Assert.Equal("4,3,2,", Preferences.GetText("emotelist"));
        history.AddEmote(2);
        Assert.Equal("2,4,3,", Preferences.GetText("emotelist"));

        // x is no number and 500 no emote, so two buttons are left. Six places in 500 are 83.3
        // wide each, which puts the first centre at -250 + 41.7 = -208.3 and the next at -125.
        Preferences.Set("emotelist", "7,x,500,9,");
        List<EmoteButton> buttons = Emote.Instance.CreateEmoteHistoryPanel(500, 80, 6).Owner.FindAllBelow<EmoteButton>();
        Assert.Equal([(7, -208), (9, -125)], buttons.Select(button => (button.EmoteID, (int)button.Transform.LocalPosition.x)));
    }

    [Theory]
    [InlineData(0, "", 0)]
    [InlineData(3, "3", 0)]
    [InlineData(30, "24 6", 1)]
    [InlineData(41, "24 8", 1)]     // the games of chance, without their results
    public void Picker_of_eight_by_three_turns_only_to_pages_that_it_has(int emotes, string buttons, int turnedTo)
    {
        EmoteNormalManager picker = Emote.Instance.CreateEmotePanel(700, 200, "image/PagePoint", "image/PagePointOn", "image/Preview", 8, 3);
        // Eight by three makes 24 to a page. Of 41 emotes the 9 results (181 to 186, 191 to 193)
        // are left out, and the other 32 make 24 and 8.
        picker.Init(new(LoadEmotes().Take(emotes)), 700, 200, "image/PagePoint", "image/PagePointOn", "image/Preview", 8, 3);
        picker.Owner.GetComponent<ScrollRectController>()!.ChangePage(true);
        Pass(0.5f);
        List<EmoteNormalGridItem> pages = picker.GetEmoteGridItems();
        Assert.Equal((buttons, pages.Count, turnedTo), (string.Join(' ', pages.Select(page => page.GetEmoteItems().Count)), picker.Transform.Find("PageGrid")!.Count, picker.CurPage));
    }
}
