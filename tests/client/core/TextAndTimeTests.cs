using Engine;
using VTPublic;

namespace ClientTests.Core;

public class TextAndTimeTests
{
    // The game server computes the same answers.
    [Theory]
    [InlineData(12345, 792466844)]
    [InlineData(0, 211608142)]
    [InlineData(1, 1836102081)]
    [InlineData(-1, 1490069522)]
    [InlineData(2147483647, 2123895436)]
    [InlineData(12345 + (1L << 40), 792466844)]     // only the low 32 bits count
    public void Login_hello_is_answered_as_the_server_expects(long seed, int answer) =>
        Assert.Equal(answer, new PseudoRandom(seed).Randint(0, int.MaxValue));

    [Fact]
    public void Random_range_without_room_draws_nothing()
    {
        var random = new PseudoRandom(7);
        long[] before = [.. random.Buf];
        Assert.Equal(5, random.Randint(5, 5));
        Assert.Equal(int.MaxValue, random.Randint(6, 5));
        Assert.Equal(before, random.Buf);
        Assert.All(Enumerable.Range(0, 1000), _ => Assert.InRange(random.Randint(-3, 3), -3, 3));
    }

    sealed class Zone(string id) : TimeProvider
    {
        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.FindSystemTimeZoneById(id);
    }

    [Theory]
    [InlineData("Asia/Shanghai", 1700000000, "2023-11-15T06:13:20")]
    [InlineData("Europe/London", 1700000000, "2023-11-14T22:13:20")]
    [InlineData("Europe/London", 1690000000, "2023-07-22T05:26:40")]       // summer time
    public void Stamps_are_local_dates(string zone, long stamp, string date)
    {
        Clock.Wall = new Zone(zone);
        try
        {
            Assert.Equal(date, SyncTime.StampToDateTime(stamp).ToString("s"));
            Assert.Equal(stamp, SyncTime.DateTimeToStamp(SyncTime.StampToDateTime(stamp)));
        }
        finally
        {
            Clock.Wall = TimeProvider.System;
        }
    }

    [Theory]
    [InlineData("/path?x=1&y=2", "/path?x=1&y=2")]
    [InlineData("a b%中", "a%20b%25%E4%B8%AD")]
    [InlineData("\U0001F600", "%F0%9F%98%80")]
    public void Addresses_keep_their_form(string url, string encoded) => Assert.Equal(encoded, DealWithUrls.Instance.UrlEncode(url));

    [Theory]
    [InlineData("a%20b%2Fc", "a b/c")]
    [InlineData("100%", "100%")]
    [InlineData("%zz1", "%zz1")]
    [InlineData("%e4%b8%ad", "\u00E4\u00B8\u00AD")]     // a byte is a character here
    public void Quoted_texts_are_read_byte_by_byte(string quoted, string text) => Assert.Equal(text, DealWithUrls.Instance.UnQuote(quoted));

    [Fact]
    public void Json_texts_keep_their_order_and_refuse_a_second_value()
    {
        var texts = new DicJs();
        texts.Add("b", "球\"");
        texts.Add("a", null);
        texts.Update(new Dictionary<string, string?> { ["b"] = "球\"", ["c"] = "2" });
        Assert.Throws<ArgumentException>(() => texts.Update(new Dictionary<string, string?> { ["c"] = "3" }));
        Assert.Equal("""{"b":"球\"","a":null,"c":"2"}""", texts.GetJson());
    }

    [Fact]
    public void Texts_are_masked_escaped_and_widened()
    {
        PubCore core = PubCore.Instance;
        Assert.Equal("138****5678", core.AddMosaic('*', "13812345678", 3, 7));
        Assert.Equal("13812345678", core.AddMosaic('*', "13812345678", 3, 3));
        Assert.Equal("a\\\\b\\nc\\t", core.Process("a\\b\nc\t"));
        Assert.Equal("ａ\u3000ｂ", core.SB2DB("a b"));
        Assert.Equal("a b", core.DB2SB("ａ\u3000ｂ"));
        Assert.Equal("中文", core.Base64DecodeString("gb2312", core.Base64EncodeString("gb2312", "中文")));
        Assert.Equal("5d41402abc4b2a76b9719d911017c592", core.MD5("hello"));
    }

    [Serializable]
    class Player
    {
        public static int Count = 1;
        public string Name = "";
        public List<Player> Friends = [];
        public int[] Scores = [];
        public HashSet<string> Titles = [];
        int _secret = 1;

        public int Secret { get => _secret; set => _secret = value; }
    }

    [Fact]
    public void Deep_copies_share_nothing_and_bear_cycles()
    {
        var player = new Player { Name = "林", Scores = [21, 19], Titles = ["冠军"], Secret = 5 };
        player.Friends.Add(player);

        Player copy = PubCore.Instance.DeepCopy(player);
        Assert.NotSame(player, copy);
        Assert.Same(copy, Assert.Single(copy.Friends));
        Assert.Equal((1, "林", 21, true), (copy.Secret, copy.Name, copy.Scores[0], copy.Titles.Contains("冠军")));
        copy.Scores[0] = 0;
        Assert.Equal(21, player.Scores[0]);

        Player whole = PubCore.Instance.DeepCopy2(player);
        Assert.Equal(5, whole.Secret);
        Assert.Same(whole, Assert.Single(whole.Friends));
        Assert.Equal(DayOfWeek.Friday, PubCore.Instance.DeepCopy2(new Dictionary<string, DayOfWeek>(StringComparer.OrdinalIgnoreCase) { ["day"] = DayOfWeek.Friday })["DAY"]);
        Assert.True(PubCore.Instance.IsEmptyFile("missing.txt"));
    }
}
