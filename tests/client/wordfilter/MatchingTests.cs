/*
 * Checks the word filter: masking of chat lines, blocking of whole lines, the rules for names, and
 * the upkeep and storage of the word lists. Use fills a list of a given type, and NewChat or
 * NewNames then gives the checker that reads it. The filter has two modes, chosen by
 * Config.IsUseNewUpdate; Modes switches between them and drops the shared ShieldInfo, so lists
 * have to be filled again inside each round. The last test compares the index with a plain search
 * on random input.
 */
using EngineTests;
using VTPublic.WordsCheck;

namespace ClientTests;

public class MatchingTests : WithWordLists
{
    /// <summary>
    /// Width, case, traditional characters and spaces do not hide a word, but a soft hyphen does.
    /// Of ab and abcd the longer one wins where it fits. A # protects itself and up to two digits,
    /// so in #119 only the 9 is masked. 8964 is masked without being listed, yet a number inside a
    /// longer one, such as 89645, is left alone.
    /// </summary>
    [Theory]
    [InlineData("abc", "ABC def", "*** def")]
    [InlineData("abc", "Ａｂｃ", "***")]
    [InlineData("abc", "a b c", "* * *")]
    [InlineData("abc", "a\u00adbc", "a\u00adbc")]
    [InlineData("国王", "😀國王", "😀**")]
    [InlineData("ab abcd", "abcx abcd", "**cx ****")]
    [InlineData("12", "#12 12 #0", "#12 ** #0")]
    [InlineData("9 0", "#119 #200 #123", "#11* #20* #123")]
    [InlineData("abc", "#s('abc')abc", "#s('abc')***")]
    [InlineData("test", "看vantor.test/a test", "看vantor.test/a ****")]
    [InlineData("test", "vantor.test 呀", "vantor.**** 呀")]
    [InlineData("abc", "abc abc", "abc ***", "2,3|5,3|7")]
    [InlineData("aw", "a www", "a www", "2,4")]
    [InlineData("x", "8964,8 9 6 4", "****,* * * *")]
    [InlineData("x", "89645 a6 8964", "89645 a6 ****")]
    [InlineData("911", "19110 a911", "19110 a***")]
    public void Chat_is_masked_alike_in_both_modes(string entries, string text, string masked, string protect = "")
    {
        foreach (bool mode in Modes())
        {
            Use(ShieldType.PUBLIC, entries.Split(' '));
            // The mode is part of the comparison so that a failure tells which one it was.
            Assert.Equal((mode, masked), (mode, NewChat().ShieldWord(text, protect)));
        }
    }

    /// <summary>
    /// Select is lazy: the instance is dropped and the mode set just before each round of a
    /// foreach. Turning the sequence into a list first would run all rounds in the last mode.
    /// </summary>
    static IEnumerable<bool> Modes() => new[] { false, true }.Select(mode =>
    {
        ShieldInfo.DestroyInstance();
        return Config.IsUseNewUpdate = mode;
    });

    /// <summary>
    /// ab has to stand alone: neither abc, cab nor a spaced "a b" counts. In 中abc it is masked all
    /// the same, though c follows.
    /// </summary>
    [Theory]
    [InlineData("hello ab", "hello **")]
    [InlineData("ab---ab,abc a b cab", "**---**,abc a b cab")]
    [InlineData("中abc", "中**c")]
    public void Only_whole_words_count_if_the_game_says_so(string text, string masked)
    {
        Config.IsWordCheck = true;
        Use(ShieldType.PUBLIC, ["ab", "-x"]);
        Assert.Equal(masked, NewChat().ShieldWord(text, ""));
    }

    /// <summary>
    /// The parts must come in order, and everything from the first to the last is masked. At level
    /// 3 three characters may stand between two parts, but not four. In the row with 甲乙天地乙人丙 the
    /// first 乙 has 天地乙人, four characters, before 丙. Different parts may share a letter, as ab and
    /// bc do in abc, but one 哈 cannot serve as both. An empty part in the middle is passed over.
    /// </summary>
    [Theory]
    [InlineData("中&国,2", "中abc国", "*****")]
    [InlineData("中&国,2", "中一国", "***")]
    [InlineData("中&国,2", "中天国", null)]
    [InlineData("中&国,3", "x中天地人国y", "x*****y")]
    [InlineData("中&国,3", "中天地人和国", null)]
    [InlineData("中&国,4", "中天地人和天地国", "********")]
    [InlineData("中&国,5", "中天地人和天地人和国", "**********")]
    [InlineData("中&国,5", "国中", null)]
    [InlineData("中&国,1", "中国中a国", "**中a国")]
    [InlineData("ab&bc,2", "abc", "***")]
    [InlineData("哈&哈,2", "哈", null)]
    [InlineData("甲&乙&丙,3", "甲乙天地乙人丙", null)]      // the first 乙 is taken, and never given back
    [InlineData("甲&&丙,2", "甲丙", "**")]
    public void Level_says_how_far_apart_the_parts_may_stand(string entry, string text, string? masked)
    {
        Config.IsUseNewUpdate = true;
        // The same entry goes into all three lists because lines, whole sentences and names are
        // checked against different ones.
        foreach (ShieldType list in new[] { ShieldType.PUBLIC, ShieldType.SENTENCE, ShieldType.NAME }) Use(list, [entry]);
        Assert.Equal(masked ?? text, NewChat().ShieldWord(text, ""));
        Assert.Equal(masked != null, NewChat().IsSentenceShield(text, false, ""));
        Assert.Equal(masked ?? text, NewNames().ShieldName(text));
        Assert.Equal(masked == null, NewNames().IsNameValid(text));
    }

    /// <summary>
    /// The dot and the bracket stand for themselves, so xAy-z is no match. The stretch ends at the
    /// first z, which leaves the last "-z" visible. An entry whose second part is empty matches
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("x.y&z", "x.y-z-z", "*****-z")]
    [InlineData("x.y&z", "xAy-z", null)]
    [InlineData("a(&b", "a(cb", "****")]
    [InlineData("a&", "ab", null)]
    public void Old_combinations_are_no_patterns(string entry, string name, string? masked)
    {
        Use(ShieldType.NAME, [entry]);
        Assert.Equal(masked ?? name, NewNames().ShieldName(name));
        Assert.Equal(masked != null, NewNames().IsHaveShieldName(name));
    }

    /// <summary>
    /// Six digits block a line, and written forms such as 壹, ② and 三 count as digits. Five letters
    /// between two digits are bridged, six are not: that leaves only the five digits 23456. Digits
    /// behind a # do not count.
    /// </summary>
    [Theory]
    [InlineData("1 2 3 4 5 6", true)]
    [InlineData("壹aaaaa②三456", true)]
    [InlineData("1aaaaaa23456", false)]
    [InlineData("#1#2#3#4#5#6", false)]
    public void Long_numbers_block_a_line_in_groups_only(string text, bool blocked)
    {
        Assert.Equal(blocked, NewChat().IsSentenceShield(text, true, ""));
        // The same lines pass when the second argument is false.
        Assert.False(NewChat().IsSentenceShield(text, false, ""));
    }

    [Fact]
    public void White_file_excuses_only_what_lies_inside_its_entries_and_only_in_its_own_checker()
    {
        // Byte order mark, empty line and mixed line ends are there on purpose; none of them may
        // spoil an entry.
        PatchPackage("com.vantor.shield", "white.txt", "\ufeff大米饭\r\n\r\n中国人\n小米");
        Start(options => options.PackagedFolder = PackagedContent.Folder);
        foreach (bool leveled in Modes())
        {
            Use(ShieldType.PUBLIC, ["大米", "小米", "中&国,3"]);
            Use(ShieldType.SENTENCE, ["大米"]);
            ChatCheck mild = NewChat("white.txt"), strict = NewChat();
            Assert.False(mild.IsShieldEx("吃大米饭和小米", false, ""));
            Assert.True(strict.IsSentenceShield("吃大米饭", false, ""));
            // The first 大米 lies inside 大米饭 and is excused, the second stands free and still blocks
            // the line.
            Assert.True(mild.IsSentenceShield("大米饭大米", false, ""));
            Assert.Equal("大米饭**", mild.ShieldWord("大米饭大米", ""));
            // The entry with a level, 中&国,3, is checked in the new mode only.
            if (!leveled) continue;

            Assert.Equal("我是中国人。***", mild.ShieldWord("我是中国人。中天国", ""));
            Assert.Equal("我是**人", strict.ShieldWord("我是中国人", ""));
        }
    }

    /// <summary>
    /// Length is judged first, then the need for a letter or Chinese character: 1234 is long enough
    /// but has neither. Full-width letters count once each, so seven pass. A forbidden word is
    /// found behind look-alike characters, a letter in between or combining marks. Such marks are
    /// allowed after か, は or あ, but not after 管, 客 or the already voiced が.
    /// </summary>
    [Theory]
    [InlineData("张三", NAME_ERROR.NONE)]
    [InlineData("ＡＢＣＤＥＦＧ", NAME_ERROR.NONE)]
    [InlineData("ab89641", NAME_ERROR.NONE)]
    [InlineData("张", NAME_ERROR.LENGTH_INVALID)]
    [InlineData("abcdefgh", NAME_ERROR.LENGTH_INVALID)]
    [InlineData("1234", NAME_ERROR.NEED_EN_OR_CN_CODE)]
    [InlineData("小管理員", NAME_ERROR.HANVE_INVLALID_CODE)]
    [InlineData("小管\uf9e4员", NAME_ERROR.HANVE_INVLALID_CODE)]    // looks like 理
    [InlineData("管\u3099理员", NAME_ERROR.HANVE_INVLALID_CODE)]    // so does the whole name
    [InlineData("客\u309a服", NAME_ERROR.HANVE_INVLALID_CODE)]
    [InlineData("山が\u3099", NAME_ERROR.HANVE_INVLALID_CODE)]
    [InlineData("山か\u3099は\u309aあ\u3099", NAME_ERROR.NONE)]
    [InlineData("官a方", NAME_ERROR.HANVE_INVLALID_CODE)]
    [InlineData("qq12345", NAME_ERROR.HANVE_INVLALID_CODE)]
    [InlineData("abc8964", NAME_ERROR.HANVE_INVLALID_CODE)]
    [InlineData("张 三", NAME_ERROR.HANVE_INVLALID_CODE)]
    [InlineData("※张三", NAME_ERROR.HANVE_INVLALID_CODE)]
    public void Name_breaks_the_first_rule_that_it_breaks(string name, NAME_ERROR error) =>
        Assert.All(Modes(), _ => Assert.Equal(error, NewNames().NormaNameCheck(name, false)));

    [Fact]
    public void Index_keeps_its_order_through_the_servers_changes()
    {
        var index = new DictStringList();
        index.InitOldList(["ab,5", "abc", "a", "abd", "ab"]);
        index.AddShildWord(CUpdateTool.BuildDict(["abcd"]));
        index.DelShildWord(["abd", "zz"]);
        // The initial list is sorted with longer words first, and "ab,5" and "ab" leave a single
        // ab. A word added later goes to the end, and deleting the unknown zz does nothing.
        Assert.Equal(["abc", "ab", "a", "abcd"], index.GetStringList('a'));

        index.InitNewList(["xy,2", "x&y,2", "&y,2", "xy,4"], Config.WORDDATA);
        index.NewAddShildWord(CUpdateTool.NewBuildDict(new() { ["3"] = ["xyz"] }, false), Config.WORDDATA);
        index.NewDelShildWord(new() { ["9"] = ["xy"] }, false);
        // Here the added xyz comes before the shorter xy, unlike in the old list, and of the two
        // xy entries the one with level 4 is left.
        Assert.Equal([("xyz", 3), ("xy", 4)], index.GetCShieldLevelsWd('x')!.Select(entry => (entry.strShield, entry.iLevel)));
        Assert.Single(index.GetCShieldLevelsSc('x')!);
        // "&y" has no first part, so it is kept as a plain word under & and not as a combination.
        Assert.Single(index.GetCShieldLevelsWd('&')!);
    }

    [Fact]
    public void Characters_are_converted_one_by_one()
    {
        Assert.Equal("abc1国说万与台布系汲後Ä\u3000 ", WordsConvert.ShieldConvet("ＡｂＣ１國說萬與臺佈係伋後Ä\u3000\uff00"));
        Assert.Equal("萬與國臺后", WordsConvert.ToTraditionalChinese("万与国台后"));
        Assert.Equal("ａ\u3000ｂ", WordsConvert.ToSBC("a b"));
        Assert.Equal("a b", WordsConvert.ToDBC("ａ\u3000ｂ"));
        Assert.Equal("3209", WordsConvert.ConvrtNum("③贰零玖"));
    }

    [Fact]
    public void Packaged_entries_are_in_their_normal_form_or_they_would_never_match()
    {
        foreach (bool _ in Modes())
            foreach (bool overseas in new[] { false, true })
            {
                Q7B3.Q7B3PubInterface.Instance.Register();
                Q7B3.Q7B3PubInterface.Instance.IsOverseasFunc = () => overseas;
                // Emptied after the region is set, so that the lists read next belong to that
                // region.
                ShieldInfo.Instance.ClearAllWordsList();
                Assert.Equal(overseas, ShieldInfo.Instance.PublicShield.StringList.Exists(entry => entry.StartsWith("白目", StringComparison.Ordinal)));
                // Entries are compared with converted text; one that changes under the conversion
                // could never be found.
                Assert.All(ShieldInfo.Instance.AllWordsList.SelectMany(list => list.StringList), entry => Assert.Equal(WordsConvert.ShieldConvet(entry), entry));
                Assert.Equal(overseas ? "pub_tw" : "pub_cn", CUpdateTool.GetPbzVersionToPost().Keys.Last());
                // Building both checkers brings out any complaint about the entries, which the log
                // is searched for at the end.
                NewChat();
                NewNames();
            }
        Assert.DoesNotContain(Logged, line => line.StartsWith("Error", StringComparison.Ordinal) || line.Contains("left out"));
    }

    [Fact]
    public void Cache_has_the_form_that_installed_games_have_written()
    {
        const string Document = """{"pub_cn":{"12":{"word":{"add":["abc"],"del":[]}}}}""";
        Config.IsUseNewUpdate = true;
        CSaveShieldTmpDataMgr.SaveServerPbzFile(Document, "pub_cn", 12);
        // Compared byte for byte, byte order mark included, because files that are already on
        // players' devices must remain readable.
        Assert.Equal("\ufeff54542e79e2de96708f7ca60f668a817aa82d6d9873b4419a4b1b4f951dd0282a4a70a185fd6e25bb3e08b756c4a8a96272af27e2810b6e35"u8.ToArray(),
            File.ReadAllBytes(Path.Combine(Persistent, "pbz/pub_cn_12.txt")));
        Assert.Contains("bd9fa427f8436061b160ed6ca805bf7c", File.ReadAllText(Path.Combine(Persistent, "ini/pbz.ini")));
        Assert.Equal(Document, CSaveShieldTmpDataMgr.GetLocalPbzFileContent("pub_cn_12.txt"));

        // Version 12 without 8 to 11 is of no use
        CUpdateTool.SetLocalPbzVersion("pub_cn", 12);
        CUpdateTool.DelUselessPbzFile();
        // The versions from 8 to 11 are missing, so the count falls back to 7 and the stored file
        // is removed together with its folder.
        Assert.Equal(7, CUpdateTool.GetMaxVersion("pub_cn"));
        Assert.False(Directory.Exists(Path.Combine(Persistent, "pbz")));
    }

    [Fact]
    public void Random_lists_and_texts_never_throw_and_the_index_misses_nothing()
    {
        // Separators, brackets, half a surrogate pair and the empty string are among the pieces,
        // to produce broken entries as well as good ones.
        string[] pieces = ["a", "b", "ab", "中", "国", "一", " ", "&", "&", ",", ",3", ".", "*", "(", "\\", "#", "1", "8964", "#s('", "')", "😀", "\ud83d", "\n", "vantor.test", ""];
        // The fixed seed makes a failing round repeatable.
        var random = new Random(7);
        string Text(int most) => string.Concat(random.GetItems(pieces, random.Next(most + 1)));
        List<string> Entries() => [.. Enumerable.Range(0, 12).Select(_ => Text(4))];

        foreach (bool leveled in Modes())
        {
            ChatCheck chat = NewChat();
            NameCheck names = NewNames();
            for (int round = 0; round < 150; round++)
            {
                Config.IsWordCheck = round % 2 == 0;
                List<string> entries = leveled ? Entries().ConvertAll(entry => $"{entry},{random.Next(7)}") : Entries(), white = Entries();
                foreach (ShieldType list in new[] { ShieldType.PUBLIC, ShieldType.SENTENCE, ShieldType.NAME }) Use(list, entries);
                chat.AddToDict(ShieldType.PUBLIC, Entries());
                chat.DelToDict(ShieldType.SENTENCE, Entries());
                // The second key ends in x and is therefore no valid level.
                chat.NewAddToDict(ShieldType.PUBLIC, new() { ["3"] = Entries(), [Text(1) + "x"] = Entries() });
                chat.NewDelToDict(ShieldType.PUBLIC, new() { ["3"] = Entries() });
                // Works on a copy, since the entries are needed unchanged for the comparison
                // below.
                CheckComon.RemoveFromList([.. entries], white);

                for (int i = 0; i < 40; i++)
                {
                    string text = Text(14);
                    foreach (string masked in new[] { chat.ShieldWord(text, $"{random.Next(30)},{random.Next(30)}"), names.ShieldName(text) })
                        Assert.True(masked.Length == text.Length && masked.Zip(text).All(pair => pair.First == '*' || pair.First == pair.Second), text);
                    chat.IsSentenceShield(text, true, "3,900");
                    CheckComon.IsContainListValue(text, entries, white, true);
                    // The new mode is measured against HoldsAny, the old one against a search
                    // through the plain list. HoldsAny reads the field after the first comma as
                    // the level, so "ab,,3" has an empty level and counts as no entry.
                    Assert.Equal(leveled ? HoldsAny(text, entries) : CheckComon.IsContainListValue(text, entries, null, true), names.IsHaveShieldName(text));
                }
            }
        }
        // The text is longer than 65,535 characters, the most that 16 bits can count, and must
        // keep its full length.
        Assert.Equal(70_003, NewChat().ShieldWord(new string('a', 70_000) + "#12", "").Length);
    }

    /// <summary>Tries each entry at each place.</summary>
    static bool HoldsAny(string text, List<string> entries) => entries.Select(entry => entry.Split(',')).Any(fields =>
        fields[0] != "" && int.TryParse(fields[1], out int level) && (text.Contains(fields[0], StringComparison.Ordinal) || (fields[0].Contains('&')
            && Enumerable.Range(0, text.Length).Any(place => text[place] == fields[0][0] && CheckComon.DoJumpFindWd(place, text, [new(fields[0], level)], null) != ""))));
}
