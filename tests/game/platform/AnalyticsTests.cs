/*
 * Checks that usage records and advertising reports reach their collecting services despite
 * missing consent, server errors, false sign-in pages, redirects, kills and damaged cache files.
 * Records that are not yet delivered wait in files of a cache folder, so many tests wait for
 * CacheIsEmpty and then compare what the collector holds. The tests change the answers through
 * Servers.Web.Spoil and Servers.Web.On, and move time on with Pass. Lists are sorted where the
 * order of arrival does not matter, and compared exactly so that a duplicate fails.
 */
using System.Text;
using Peers;
using Q7B3;
using StandIns;
using VTPublic;
using VTPublic.GamePlatform;

namespace GameTests;

public sealed class AnalyticsTests : GameTest
{
    CollectorService Collector => Servers.Get<CollectorService>();

    static bool IsUpload(WebCall call) => call.Host.StartsWith("collector", StringComparison.Ordinal);

    /// <summary>
    /// The name matches as a prefix because the field goes on after it, as in a_start_b3_5.2.
    /// </summary>
    string[][] Records(string name) => Array.FindAll(Collector.Records, fields => fields[2].StartsWith(name, StringComparison.Ordinal));

    /// <summary>
    /// Keeps the tests' own events apart from those the game records by itself: field 3 holds the
    /// type given in Send and field 9 the label.
    /// </summary>
    string[] Labels => [.. Records("c_event_").Where(fields => fields[3] == "test").Select(fields => fields[9])];

    static void Send(string label) => BigdataCommon.Instance.CustomizeLog("test", "id", label, "", "");

    static bool CacheIsEmpty()
    {
        // Writes may still be queued, so they are waited for first; a missing folder and an empty
        // one both count as empty.
        Disk.Wait();
        return FileSystemManager.Instance.GetFiles(BdCachingData.CACHING_PATH, ReadMode.OnlyPersistentDataPath) is null or [];
    }

    [Fact]
    public void Start_records_wait_for_consent_and_the_last_ten_arrive()
    {
        Player ann = Start(PlatformKind.Android).Do(() =>
        {
            Func<int>? time = Q7B3PubInterface.Instance.GetServerTimeFunc;
            // A fixed time makes the records comparable: 1700000000 seconds is 22:13:20 in UTC and
            // 06:13:20 eight hours ahead, as expected below.
            Q7B3PubInterface.Instance.GetServerTimeFunc = () => 1700000000;
            for (int i = 1; i <= 10; i++) BigdataCommon.Instance.StartGameLog("启动" + i, "tg001");
            Q7B3PubInterface.Instance.GetServerTimeFunc = time;
        });
        Pass(2);
        // Entering the hall comes later and brings the consent, so up to here nothing may be
        // uploaded.
        Assert.DoesNotContain(Requests, IsUpload);

        ann.EnterHall().Until(CacheIsEmpty);
        string mac = ann.Ask(() => Device.Facts.HardwareAddress);
        Assert.Equal(Enumerable.Range(1, 10).Select(i => "启动" + i).Order(), Records("a_start_").Select(fields => fields[3]).Order());
        string[] first = Records("a_start_")[0];
        Assert.Equal(("2023-11-15 06:13:20", "a_start_b3_5.2", "VT-P10", "tg001", $"mac:{mac},idfa:,imei:,app:"), (first[0], first[2], first[10], first[12], first[13]));
        Assert.Equal("${remoteIp}", first[9]);
        Assert.Single(Records("a_applist_"));
        Assert.Equal(["Android:10.0.0", "VT-P10", "", "", "1334*750", ""], Assert.Single(Collector.Devices).Value[1..]);
        Assert.Equal("""[{"headers":{ "_enc":1},"body":"dd0770d3fafaf3aa"}]""", ann.Ask(() => BigDataStatistics.Instance.BuildHttpInfo("a\tb")));

        ann.Start().ReturnToHall().Until(CacheIsEmpty);
        // The second start adds one record to the ten, but the list of apps is not sent again.
        Assert.Equal((11, 1), (Records("a_start_").Length, Records("a_applist_").Length));
    }

    [Fact]
    public void Start_records_outlive_a_kill_while_the_disk_is_behind()
    {
        Player ann = Start(PlatformKind.Android).EnterHall().Until(CacheIsEmpty).Do(() =>
        {
            Func<string>? account = Q7B3PubInterface.Instance.GetDeviceAccountFunc;
            Q7B3PubInterface.Instance.GetDeviceAccountFunc = () => "";
            for (int i = 1; i <= 3; i++) BigdataCommon.Instance.StartGameLog("启动" + i, "tg001");
            Q7B3PubInterface.Instance.GetDeviceAccountFunc = account;
        }).Step(3);
        // Failing uploads keep the records from being delivered before the kill, which would make
        // the test pass for nothing.
        Servers.Web.Spoil = call => IsUpload(call) ? "status503" : null;
        ann.Do(() =>
        {
            // This job never ends and blocks the disk work queued behind it, so the kill comes
            // while those writes are outstanding.
            Disk.Later(() => Thread.Sleep(Timeout.Infinite));
            BigdataCommon.Instance.UploadStartGameLogs();
            Preferences.Save();
        }).Step(3).Kill();

        Servers.Web.Spoil = null;
        ann.Start().ReturnToHall().Until(CacheIsEmpty);
        Assert.Equal(["启动1", "启动2", "启动3"], Records("a_start_").Select(fields => fields[3]).Where(title => title.StartsWith("启动", StringComparison.Ordinal)).Order());
    }

    [Fact]
    public void Tries_walk_through_the_addresses_then_wait_at_the_first()
    {
        Player ann = Start().EnterHall().Until(CacheIsEmpty);
        // With only the fifth address working, the record arrives after the four before it have
        // been tried.
        Servers.Web.Spoil = call => IsUpload(call) && call.Host != "collector4.vantor.test" ? "down" : null;
        Requests.Clear();
        ann.Do(() =>
        {
            PlatformUtil.BigdataSendInterval = 0;
            Send("fifth");
        });
        Until(() => Labels is ["fifth"]);
        Assert.Equal(["collector", "collector1", "collector2", "collector3", "collector4"], Requests.Where(IsUpload).Select(call => call.Host.Split('.')[0]).Distinct());

        Servers.Web.Spoil = call => IsUpload(call) ? "status500" : null;
        ann.Until(CacheIsEmpty);
        Requests.Clear();
        ann.Do(() =>
        {
            PlatformUtil.BigdataSendInterval = 60;
            BigDataStatistics.Instance.SetUseTestUrl(true);
            Send("never");
        });
        // With an interval of 60, the 55 seconds after a logged failure must bring no new try, and
        // 6 more make 61 and let the next one out.
        for (int tries = 1; tries <= 3; tries++)
        {
            int made = tries;
            // Split yields one part more than there are matches, so after the first failure the
            // length is 2, which exceeds 1.
            Until(() => ann.ReadLogs().Split("BdMsg responseCode=500").Length > made);
            Pass(55);
            Assert.Equal(tries, Requests.Count(IsUpload));
            Pass(6);
        }
        Assert.Equal(3, Requests.Count(call => call.Host == "collector-test.vantor.test"));
    }

    [Fact]
    public void What_was_cached_during_an_hour_without_the_collector_arrives_once()
    {
        Servers.Web.Spoil = call => IsUpload(call) ? "status503" : null;
        Player ann = Start().EnterHall().Do(() => Send("before"));
        Pass(1800);
        Servers.Web.On("wifi.test/signin", _ => WebAnswer.Html("Please sign in to use this network"));
        // The sign-in page answers successfully in the collector's place, and that must not be
        // taken for delivery, or the cached records would be lost.
        Servers.Web.Spoil = call => IsUpload(call) ? "signin" : null;
        ann.Kill().Start().ReturnToHall().Do(() => Send("after"));
        Pass(1800);
        Assert.Empty(Collector.Records);

        Servers.Web.Spoil = null;
        Until(() =>
        {
            Pass(60);
            return ann.Ask(CacheIsEmpty);
        });
        Assert.Equal(["after", "before"], Labels.Order());
        // Two starts make two start records; of the four events, two are those labelled above.
        Assert.Equal((2, 1, 4), (Records("a_start_").Length, Records("a_applist_").Length, Records("c_event_").Length));
    }

    [Fact]
    public void Collector_that_thanks_on_another_page_hears_each_record_once()
    {
        // The post is answered from another page of the same host, which has to count as received;
        // otherwise the same body would be posted again within the time passed below.
        Servers.Web.On("old.vantor.test/", _ => WebAnswer.Redirect("http://old.vantor.test/thanks"));
        Servers.Web.On("old.vantor.test/thanks", _ => WebAnswer.Html("Thank you"));
        Start(settings: """{ "addresses": { "collectors": { "public": ["http://old.vantor.test/"] } } }""").EnterHall().Until(CacheIsEmpty);
        Pass(300);
        string[] posts = [.. Requests.Where(call => call.Host == "old.vantor.test" && call.Method == "POST").Select(call => Encoding.UTF8.GetString(call.Body))];
        Assert.NotEmpty(posts);
        Assert.Distinct(posts);
    }

    [Fact]
    public void Flushes_send_nothing_twice_and_a_broken_cache_holds_nothing_up()
    {
        // Status 308 requires the same method and body at the new address, so the records still
        // arrive as posts.
        Servers.Web.On("old.vantor.test/", _ => WebAnswer.Empty(308) with { Location = "http://collector.vantor.test/" });    // it has moved
        Player ann = Start(settings: """{ "addresses": { "collectors": { "public": ["http://old.vantor.test/"] } } }""").EnterHall().Until(CacheIsEmpty);
        string cache = Path.Combine(ann.Data, BdCachingData.CACHING_PATH);
        File.WriteAllText(Path.Combine(cache, "BdData_1"), """[{"headers":{ "_enc":1},"bo""");
        File.WriteAllText(Path.Combine(cache, "BdData_2.new"), "[{");    // left by a kill
        ann.Do(() =>
        {
            // Written so that test is field 3 and kept is field 9, where Labels looks for them.
            BigDataStatistics.Instance.HandCachingBdDataToFile("\t\tc_event_\ttest\t\t\t\t\t\tkept");
            Send("under way");
            BdCachingData.Instance.SendCachingData();
            BdCachingData.Instance.SendCachingData();
        }).Until(CacheIsEmpty);

        // Deletes only an empty folder, so this step also fails if a broken file was left behind.
        Directory.Delete(cache);
        File.WriteAllText(cache, "in the folder's way");
        ann.Do(() => Send("without a file"));
        Until(() => Labels.Contains("without a file"));
        Assert.Equal(["kept", "under way", "without a file"], Labels.Order());
    }

    [Fact]
    public void Records_tell_of_a_converted_account_and_the_weekly_one_returns_on_the_sixth_day()
    {
        Player ann = Start().EnterHall().Do(() =>
        {
            foreach (var (key, value) in ((string, int)[])[("MULTI_RULE", 4), ("ACCOUNT_PLATFORM", 1), ("ACCOUNTID_KEY", 77)]) Preferences.Set("LAST_LOGIN_" + key, value);
            var dress = new DressBigDataBuilder();
            dress.SetDressTempKey(2);
            dress.AddDressPairData("id", "9");
            dress.AddSkillCastPairData(1, "casts", "3");
            BigdataInvoke.CustomizeLog("test", "id", "dress", "", dress.String());
        });
        Until(() => Labels is ["dress"]);
        Assert.Equal("if_convert:1,converted_uid:77,dress2_id:9,dress2_skill1_casts:3", Records("c_event_").Single(fields => fields[3] == "test")[15]);

        // Six days are 144 hours: 142 is too early, 4 more make 146 and the record is due, and
        // asking again right after gives false because the true answer began a new period.
        foreach (var (hours, due) in ((int, bool)[])[(142, false), (4, true), (0, false)])
        {
            Wall.Skipped += hours * 3600;
            Pass(1);
            Assert.Equal(due, ann.Ask(() => BigdataCommon.Instance.IsWeekFirst()));
        }
    }
}

public sealed class AttributionTests : GameTest
{
    CollectorService Collector => Servers.Get<CollectorService>();

    [Fact]
    public void A_report_is_signed_as_the_service_expects()
    {
        Collector.AttributionKey = "SECRET";
        // The route reads this variable at each call, so assigning it later changes where reports
        // are sent on; {0} takes the query.
        string place = "http://moved.vantor.test/callback/log?{0}";
        Servers.Web.On("ads.vantor.test/callback/log", call => WebAnswer.Redirect(string.Format(place, call.QueryText)));
        Servers.Web.On("wifi.test/signin", _ => WebAnswer.Html("Please sign in to use this network"));
        Player ann = Start(PlatformKind.Android, """
            { "device": { "model": "Demo Phone", "brand": "Demo", "uniqueId": "aid1", "hardwareAddress": "AABBCCDDEEFF", "reachability": "Local",
                          "system": "Android OS 10 / API-29 (QKQ1)" } }
            """).Do(() =>
        {
            PubCore.Instance.canGetPrivateInformation = true;
            PhoneState.Change(state => state.AdvertisingId = "");
            App.Options.Version = "1.2.3";
            (Q7B3PubInterface.Instance.GetAccountID, Q7B3PubInterface.Instance.GetRoleID) = (() => 42, () => 1001);
            AdvSendMng.Instance.StartUserLoginTimer("reg", "SECRET", "tg001");
        });
        Until(() => Collector.Reports.Length == 1);
        // Derived values show here: the model loses its space, and the build is taken from the
        // brackets of the system text.
        Assert.Equal("action=reg&gate=b3&number=42&userid=1001&os=DemoPhone&sysos=Android:10.0.0&version=1.2.3&platform=android&mac=AABBCCDDEEFF&udid=aid1"
            + "&channel=tg001&lang=simplifiedchinese&net=1&app_tracking_enabled=1&locale=zh_CN&build=Build/QKQ1&brand=Demo&signature=da9ed8b03899da49d4848f036b84cd6e",
            Collector.Reports[0]);

        // The first tries fail, and each next comes three minutes later.
        place = "http://wifi.test/signin";
        Servers.Web.Spoil = call => call.Path == "/callback/log" ? "status500" : null;
        ann.Do(() => AdvSendMng.Instance.AdvLog("reg", "SECRET", "a&b #1+渠道%", 0));
        Until(() => ann.ReadLogs().Contains("SendAdvRet responseCode=500", StringComparison.Ordinal));
        Servers.Web.Spoil = null;
        Pass(181);
        // This 200 comes from the sign-in page, so the report must be tried again despite it.
        Until(() => ann.ReadLogs().Contains("SendAdvRet responseCode=200", StringComparison.Ordinal));
        place = "http://moved.vantor.test/callback/log?{0}";
        Pass(400);
        Until(() => Collector.Reports.Length == 2);
        Assert.Equal("a&b #1+渠道%", Requests.Last(call => call.Path == "/callback/log")["channel"]);
        Assert.DoesNotContain("AABBCCDDEEFF", ann.ReadLogs(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_role_reports_its_first_minutes_once_across_sign_ins_and_starts()
    {
        string[] Steps() => [.. Requests.Where(call => call.Path == "/callback/log").Select(call => call["action"] + call["minutes"])];
        // Waits for enough reports and then compares all of them, so an extra or repeated one
        // fails too.
        void After(int seconds, params string[] steps)
        {
            Pass(seconds);
            Until(() => Collector.Reports.Length >= steps.Length);
            Assert.Equal(steps.Order(), Steps().Order());
        }

        Player ann = Start(PlatformKind.Android).EnterHall();
        After(50, "reg", "createchar");
        After(12, "reg", "createchar", "login1");

        ann.Press("BtnSettings").Press("帐号").Press("切换角色").EnterRole();
        After(110, "reg", "createchar", "login1");
        // The time adds up over both sign-ins: 62 and 110 make 172 seconds, short of three
        // minutes, and 12 more make 184.
        After(12, "reg", "createchar", "login1", "login3");

        ann.Start().ReturnToHall();
        // 184 and 110 make 294 seconds, still short of five minutes.
        After(110, "reg", "createchar", "login1", "login3");
        After(300, "reg", "createchar", "login1", "login3", "login5");
        Assert.Equal(ann.Ask(() => PhoneState.Current.AdvertisingId), Requests.Last(call => call.Path == "/callback/log")["gaadid"]);
    }
}
