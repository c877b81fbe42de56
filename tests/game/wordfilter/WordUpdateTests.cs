/*
 * Checks how the game keeps its lists of forbidden words up to date with the server. The game
 * posts the versions it has, the server sends chunks of newer ones, and the game applies them and
 * caches one file per version. Most tests put versions on the server with Hold, bring a player to
 * rest with Settled, then send, damage or interrupt something and wait with Rests and Masks.
 * Packets records what the game sent, and Posts reads the version posts from it, so clearing
 * Packets also empties Posts. Code inside Ask, Do and a player's Until runs in the game.
 */
using System.Text;
using System.Text.RegularExpressions;
using Peers;
using VTHFPublic.WordsCheck;
using VTPublic.WordsCheck;
using NAME_ERROR = VTHFPublic.WordsCheck.NAME_ERROR;

namespace GameTests;

public sealed class WordUpdateTests : GameTest
{
    /// <summary>
    /// The versions that the game starts from. The first word published to pub_common therefore
    /// becomes 13, and the first to pub_cn 8.
    /// </summary>
    const string Common = "pub_common", Packaged = """{"pub_common":12,"pub_cn":7}""";

    WordService Words => Servers.Get<WordService>();

    Session Session => Servers.Game.Sessions[^1];

    /// <summary>
    /// Ten hex digits, five bytes, stand before the text: three bytes that mark the packet as a
    /// post and two for the length.
    /// </summary>
    string[] Posts => [.. Packets.Where(packet => packet.StartsWith("d16101", StringComparison.Ordinal)).Select(packet => Encoding.UTF8.GetString(Convert.FromHexString(packet[10..])))];

    /// <summary>Publishes the words "w13x", "w14x" and so on as these versions, and tells nobody.</summary>
    void Hold(int first, int last)
    {
        // The server numbers the versions itself, so first must be the next free one; the check
        // fails at once if a test has miscounted.
        for (int version = first; version <= last; version++) Assert.Equal(version, Words.Publish(Common, new("word", $"w{version}x"), push: false));
    }

    /// <summary>
    /// True only if every character is masked, so a text of several words proves them all at once.
    /// A false result may still mean that a part was masked.
    /// </summary>
    static bool Masks(string text) => ShieldInvoke.ShieldWord(text, "") == new string('*', text.Length);

    /// <summary>
    /// Both conditions are needed: a running task may still change the words, and an idle game may
    /// not have heard of the version yet.
    /// </summary>
    static bool Rests(int version, string type = Common) => !CSplitAddMgr.Instance.IsPbzTaskRun() && CUpdateTool.GetMaxVersion(type) == version;

    /// <summary>In the hall, with the posts of the login answered and forgotten.</summary>
    Player Settled(int version = 12)
    {
        Player player = Start().EnterHall().Until(() => Rests(version));
        // Both posts are awaited before the packets are cleared, since a late one would spoil the
        // tests that count posts afterwards.
        Until(() => Posts.Length == 2);
        Pass(1);
        Packets.Clear();
        return player;
    }

    /// <summary>
    /// Sorted, because the file system promises no order.
    /// </summary>
    static string[] Cache(Player player, string folder = "pbz") => [.. Directory.GetFiles(Path.Combine(player.Data, folder)).Select(file => Path.GetFileName(file)).Order()];

    /// <summary>
    /// Quits the game before reading its logs, so a test that goes on with this player has to start
    /// him again.
    /// </summary>
    static int Count(Player player, string line) => Regex.Count(player.Quit().ReadLogs(), line);

    /// <summary>A checker besides the game's, as the voice chat has.</summary>
    static ChatCheck _second = null!;

    /// <summary>
    /// The checker is kept in a static field, so that later questions to the game can reach it.
    /// </summary>
    static Player AddChecker(Player player) => player.Do(() => (_second = new ChatCheck()).InitChannel(false, "", ""));

    [Fact]
    public void Versions_are_posted_after_loading_and_every_five_minutes()
    {
        Start().SignIn("晨风").WaitFor("PanelCharacterNaming");
        Until(() => Posts.Length == 1);
        Assert.Contains("d16102", Packets);
        // The length is 1c00, low byte first: 0x1c = 28, the bytes of the packaged versions as
        // text.
        Assert.Contains("d161011c00" + Convert.ToHexStringLower(Encoding.UTF8.GetBytes(Packaged)), Packets);
        // 280 seconds fall short of the five minutes and 25 more pass them, so the second post
        // must come in between.
        Pass(280);
        Assert.Single(Posts);
        Pass(25);
        Until(() => Posts.Length == 2);
        Assert.Equal(Packaged, Posts[1]);
    }

    [Fact]
    public void Words_of_the_server_reach_every_checker_and_outlive_refresh_and_restart()
    {
        Player player = AddChecker(Settled());
        Hold(13, 14);
        // Version 14 arrives before 13, and only the second message is marked as the last. The
        // game has to put them in order itself, without asking again.
        Words.Send(Session, Common, [14], last: false);
        Words.Send(Session, Common, [13]);
        player.Until(() => Rests(14));
        // A name that merely contains a forbidden one is allowed.
        Assert.True(player.Ask(() => ShieldInvoke.IsNameValid("badminton") && !ShieldInvoke.IsNameValid("admin")));
        Assert.True(player.Ask(() => Masks("w13xW14X") && _second.ShieldWord("w13x w14x", "") == "**** ****"));
        Assert.Equal(["pub_common_13.txt", "pub_common_14.txt"], Cache(player));
        Assert.Matches("pub_common ?= ?14", File.ReadAllText(Path.Combine(player.Data, "ini/pbz.ini")));
        Assert.Empty(Posts);

        // A temporary word makes the lists be refreshed, which must not lose the words that came
        // from the server.
        player.Do(() => ShieldInfo.Instance.AddTmp(ShieldType.PUBLIC, "暂时,1"));
        Assert.True(player.Ask(() => Masks("暂时w13x") && _second.ShieldWord("暂时w14x", "") == "******"));

        // These two become versions 8 and 9 of pub_cn. The & joins parts that may stand apart, so
        // the name 裁大判 is refused below.
        Words.Publish("pub_cn", new("name", "裁&判", Level: 3));
        Words.Publish("pub_cn", new("blackchat", "快来看"));
        player.Until(() => Rests(9, "pub_cn")).Quit();
        // From here on the server ignores every packet, so after the restart the words can come
        // only from the cache.
        Servers.Game.Ignore = (_, _) => true;
        player.Start().Until(() => Masks("w13xw14x") && ShieldInvoke.NormaNameCheck("裁大判") == NAME_ERROR.HANVE_INVLALID_CODE && ShieldInvoke.IsSentenceShield("大家快来看", false, ""));
    }

    [Fact]
    public void Damaged_cache_is_fetched_again_and_each_word_is_there_once()
    {
        Hold(13, 24);
        Player player = Settled(24).Quit();
        string file = Path.Combine(player.Data, "pbz/pub_common_17.txt"), hex = File.ReadAllText(file);
        // Changes the first digit to one that is surely different, so that the checksum of this
        // file no longer fits.
        File.WriteAllText(file, (hex[0] == '0' ? '1' : '0') + hex[1..]);

        player.Start().SignIn("晨风").Until(() => Rests(24) && Masks("w13xw17xw24x"));
        // The game posts the packaged versions, not 16 or 24: one damaged file makes it ask for
        // all that follows version 12.
        Assert.Equal(Packaged, Posts.Distinct().Single());
        Assert.InRange(Posts.Length, 1, 2);     // the load may end before or after the login, which posts too
        Words.Publish(Common, new("word", "w13x", Removes: true));
        // One removal must be enough. A word that had been added twice, from the cache and from
        // the server, could outlast it.
        Assert.False(player.Until(() => Rests(25)).Ask(() => Masks("w13x")));
        Assert.Equal(1, Count(player, "字库md5检测异常"));
    }

    [Fact]
    public void Repeated_and_empty_answers_start_no_storm_and_chunks_in_mid_batch_are_not_lost()
    {
        Player player = Settled();
        Hold(13, 23);
        // Versions 13 to 22. Version 23 is held back and comes while these are being worked on.
        int[] batch = [.. Enumerable.Range(13, 10)];
        Words.Send(Session, Common, batch);
        player.Until(() => CSplitAddMgr.Instance.IsPbzTaskRun());
        Words.Send(Session, Common, [.. batch, 23]);
        player.Until(() => Rests(23) && Masks("w22xw23x"));

        // All of these are known by now, and the next message is empty. Neither may lead to a
        // post, nor keep the removal, version 24, from being applied.
        Words.Send(Session, Common, batch);
        Words.Send(Session, Common, []);
        Words.Publish(Common, new("word", "w13x", Removes: true));
        Assert.False(player.Until(() => Rests(24)).Ask(() => Masks("w13x")));
        Assert.Empty(Posts);
    }

    [Fact]
    public void Gap_is_asked_for_once_and_the_rest_waits_for_it()
    {
        Player player = Settled();
        Hold(13, 14);
        // 209 and 97 are d1 and 61 in hex, the start of a post. The server leaves the request
        // unanswered, so the gap stays open until the test fills it.
        Servers.Game.Ignore = (_, packet) => packet is [209, 97, ..];
        Words.Send(Session, Common, [14]);
        Until(() => Posts.Length == 1);
        // The same chunk again, while 13 is still missing, must not cause a second request.
        Words.Send(Session, Common, [14]);
        Pass(5);
        Assert.False(player.Ask(() => Masks("w14x")));

        Words.Send(Session, Common, [13]);
        player.Until(() => Rests(14) && Masks("w13xw14x"));
        // The one request still names version 12, since 14 could not be counted without 13.
        Assert.Equal([Packaged], Posts);
        Assert.Equal(1, Count(player, "有缺包, 重新获取"));
    }

    [Fact]
    public void Switch_of_the_mode_during_loading_keeps_checkers_and_caches_whole()
    {
        Hold(13, 32);
        Player player = AddChecker(Settled(32));
        Words.SetMode(WordService.OldMode);
        // The two phrases tell the modes apart: 笨蛋 is masked here in the old mode, while 打个假球 is
        // masked only in the new one.
        player.Until(() => !Config.IsUseNewUpdate && Rests(32) && Masks("笨蛋w32x") && !Masks("打个假球"));

        foreach (int mode in (int[])[WordService.NewMode, WordService.OldMode])
        {
            Words.SetMode(mode);
            // Waits just until the loading runs, so that the next switch falls into the middle of
            // it.
            player.Until(() => CSplitAddMgr.Instance.IsPbzTaskRun());
        }
        Packets.Clear();
        Words.SetMode(WordService.NewMode);
        player.Until(() => Config.IsUseNewUpdate && Rests(32) && Masks("打个假球w32x") && _second.ShieldWord("打个假球w13x", "") == "********");
        Until(() => Posts.Length == 1);
        // The post names version 32, so the cache was read whole and nothing has to be fetched
        // again.
        Assert.Contains(":32", Posts[0]);
        // Versions 13 to 32 make twenty files in the folder of each mode.
        Assert.Equal((20, 20), (Cache(player).Length, Cache(player, "oldpbz").Length));
    }

    [Fact]
    public void Bad_chunks_leave_no_file_and_do_not_stop_the_update()
    {
        Player player = Settled().Expect("AddServerPbzData", "CUpdateTmpPbzTask");
        Hold(13, 13);
        const string Content = """{"word":{"add":{"1":["bad"]},"del":null}}""";
        // In turn: a type that is a path, a version that is no number, empty text, a list, JSON
        // that breaks off, and a proper version with a number where the words belong. The spaces
        // between the last braces keep them from being read as the end of the inserted Content.
        foreach (string chunk in new[] { $$"""{"../../x":{"1":{{Content}} } }""", $$"""{"pub_cn":{"eight":{{Content}} } }""", "", "[1]", "{", """{"pub_common":{"13":{"word":{"add":7} } } }""" })
            WordService.SendText(Session, chunk);
        // This becomes version 14. The game must still get the real 13, whose bad chunk it has
        // just refused.
        Words.Publish(Common, new("word", "good"));
        player.Until(() => Rests(14) && Masks("good") && !Masks("bad"));
        Assert.Equal(["pub_common_13.txt", "pub_common_14.txt"], Cache(player));
        // Cache files are named by type and version, so the type "../../x" would have left a file
        // that starts with x_ somewhere above the cache.
        Assert.Empty(Directory.GetFiles(Folder, "x_*", SearchOption.AllDirectories));
    }

    [Fact]
    public void Words_stay_over_a_new_login_and_one_wrong_version_does_not_stop_the_update()
    {
        Hold(13, 42);
        Player player = Settled(42);
        Session old = Session;
        old.Cut();
        // Asked after every step, so that not even one frame during the new login goes without the
        // words.
        for (int i = 0; i < 300; i++) Assert.True(player.Step().Ask(() => Masks("w13xw42x")));
        Assert.NotSame(old, Session);

        // The largest int. Were it taken as the current version, 43 and all later ones would look
        // old and be passed over.
        WordService.SendText(Session, """{"pub_common":{"2147483647":{"word":{"add":{"1":["never"]},"del":null}}}}""");
        Pass(2);
        Words.Publish(Common, new("word", "w43x"));
        player.Until(() => Rests(43) && Masks("w13xw43x") && !Masks("never"));
    }

    [Fact]
    public void Login_right_after_the_start_does_not_hold_up_the_cache()
    {
        const string Loads = "执行加载本地屏蔽字库任务";
        // Two hundred versions make the loading long enough to be still running when the player is
        // back in the hall.
        Hold(13, 212);
        Player player = Settled(212);
        int loads = Count(player, Loads);
        player.Start().ReturnToHall();
        Assert.True(player.Ask(() => CSplitAddMgr.Instance.IsPbzTaskRun()));
        player.Until(() => Rests(212) && Masks("w13xw212x"));
        // The restart may load the cache only once, though the login comes in the middle of it.
        Assert.Equal(loads + 1, Count(player, Loads));
    }

    [Fact]
    public void Words_that_come_while_the_cache_is_read_are_applied_after_it()
    {
        Hold(13, 42);
        Player player = Settled(42);
        // Going to the old mode and back makes the game read its cache again, which gives a moment
        // to publish version 43 in the middle.
        Words.SetMode(WordService.OldMode);
        player.Until(() => !Config.IsUseNewUpdate && Rests(42));
        Words.SetMode(WordService.NewMode);
        player.Until(() => Config.IsUseNewUpdate && CSplitAddMgr.Instance.IsPbzTaskRun());
        Words.Publish(Common, new("word", "w43x"));
        player.Until(() => Rests(43) && Masks("w13xw42xw43x"));
    }

    [Fact]
    public void Words_are_applied_once_though_the_cache_cannot_be_written()
    {
        Player player = Settled().Expect("创建ini文件夹失败", "pbz.ini");
        Directory.Delete(Path.Combine(player.Data, "ini"), recursive: true);
        // A file with the name of the folder keeps the game from creating it, so the version
        // cannot be saved.
        File.WriteAllText(Path.Combine(player.Data, "ini"), "in the way");
        Words.Publish(Common, new("word", "w13x"));
        player.Until(() => Rests(13) && Masks("w13x"));
        // If the word had been applied again for want of a saved version, this single removal
        // might not clear it.
        Words.Publish(Common, new("word", "w13x", Removes: true));
        Assert.False(player.Until(() => Rests(14)).Ask(() => Masks("w13x")));
    }

    [Fact]
    public void Reviewers_get_lists_of_their_own()
    {
        Hold(13, 13);
        Player player = Settled(13);
        Session.Send(new PacketWriter(209, 95, 5).LongText("SHENHE", 1));
        Words.SetMode(WordService.NewMode);
        Until(() => Posts.Length == 1);
        Assert.Equal("""{"pub_shenhe":1}""", Posts[0]);
        // Version 13 and the usual 笨蛋 pass here, and only a word of the reviewers' own list is
        // masked.
        Assert.Equal("笨蛋w13x***", player.Ask(() => ShieldInvoke.ShieldWord("笨蛋w13x兑换码", "")));
        Assert.False(player.Ask(() => ShieldInvoke.IsSentenceShield("免费送钻石123456", true, "")));
    }
}
