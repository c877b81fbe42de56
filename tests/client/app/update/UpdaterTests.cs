/*
 * Runs the updater against a patch server and compares its events, its requests and the files it
 * leaves. A check reads update.txt, compares versions, reads the patch list, loads what differs
 * and then asks for both texts again to confirm. The tests spoil single answers through
 * Server.Spoil, or prepare the package and data folders beforehand, to see which step gives way
 * and whether old files stay whole. The last test leaves the updater's check aside and tries the
 * replacement of a dead host.
 */
using System.Reflection;
using Engine;
using Q7B3;
using Utility;
using VTPublic;

namespace ClientTests;

public sealed class UpdaterTests : UpdateTest
{
    const string Bundle = "AssetBundles/x.assetbundle";

    [Fact]
    public void A_patch_is_loaded_recorded_and_confirmed()
    {
        Write(Persistent, "update.ini", "[Setting]\nPatchVersion=6\n");
        Write(Persistent, Bundle, "old");
        Write(Persistent, "AssetBundles/same", "same");
        Offer(Entry(Bundle, "hello") + Entry("AssetBundles/same", "same"), (Bundle, "hello"));
        List<(ulong, ulong, int, int)> progress = [];
        Updater.OnChange += (_, e) => progress.Add((((UpdaterOnChange)e).curResSize, ((UpdaterOnChange)e).totalResSize, ((UpdaterOnChange)e).totalCount, ((UpdaterOnChange)e).finishedCount));

        Assert.Equal("OnNewPatch 6-7, OnComplete", Update());
        // Only the bundle is loaded, since AssetBundles/same has the right content already. The
        // two texts come again at the end because a loaded patch is confirmed by another check.
        Assert.Equal(["update.txt", "7/patch.txt", $"7/{Bundle}?f=game", "update.txt", "7/patch.txt"], Asked);
        Assert.Equal("hello", Patched(Bundle));
        var stored = VTUpdateIni.LocalUpdateIni();
        Assert.Equal((7, "5D41402ABC4B2A76B9719D911017C592|5"), (stored.GetResVersion(), stored["MD5|Size"][Bundle].Value));
        // The first report knows the number of files but no size yet, and the last has 5 of 5
        // bytes and 1 of 1 files.
        Assert.Equal(((0ul, 0ul, 1, 0), (5ul, 5ul, 1, 1)), (progress[0], progress[^1]));

        Asked.Clear();
        Assert.Equal("OnComplete", Update());
        Assert.Equal(["update.txt", "7/patch.txt", "update.txt", "7/patch.txt"], Asked);
    }

    /// <summary>
    /// The packaged version is 1.5.3. A higher first or second number asks for a new package, while
    /// 1.5.9 differs in the third alone and still lets the patch in. An older version offers
    /// nothing, and neither does a patch number that is not above the stored 6.
    /// </summary>
    [Theory]
    [InlineData("1.6.0", 7, "OnNewBundle 1.6.0")]
    [InlineData("2.0", 7, "OnNewBundle 2.0")]
    [InlineData("1.5.2", 7, "OnComplete")]
    [InlineData("0.9.9", 7, "OnComplete")]        // a higher second number alone is no newer package
    [InlineData("1.5.9", 7, "OnNewPatch 6-7, OnComplete")]
    [InlineData("1.5.3", 5, "OnComplete")]
    [InlineData("1.5.3", 6, "OnComplete")]
    [InlineData("", 7, "OnError 1006 RemoteBundleVersion is Empty")]
    [InlineData("1.5.x", 7, "OnError 1006 The versions 1.5.3 and 1.5.x can't be compared")]
    public void Versions_decide(string package, int patch, string outcome)
    {
        Write(Persistent, "update.ini", "[Setting]\nPatchVersion=6\n");
        Offer(package, patch);
        foreach (int version in (int[])[6, 7]) Write(Patches, $"{version}/patch.txt", "[MD5|Size]\n");
        Assert.Equal(outcome, Update());
    }

    [Fact]
    public void A_patch_for_later_keeps_the_game_closed()
    {
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        // This overwrites update.txt but leaves the files of the patch. The added line changes the
        // ending to OnPreDownload, and its spaces and capital letter do not matter.
        Offer("1.5.3", 7, "PreDownload= True \n");
        Assert.Equal("OnNewPatch 0-7, OnPreDownload", Update());
        Assert.Equal("hello", Patched(Bundle));
    }

    /// <summary>
    /// An error of 0 stands for a check that succeeds in the end, and times is the least number of
    /// requests for the path. A lasting failure is asked for four times, once and three times
    /// again, while a slow answer or a moved file needs no second try.
    /// </summary>
    [Theory]
    [InlineData("/update.txt", "status404", 1002, 4)]
    [InlineData("/7/patch.txt", "status404", 1003, 4)]
    [InlineData("/7/patch.txt", "wrong", 1005, 4)]        // without a list
    [InlineData("/7/patch.txt", "slow", 0, 1)]
    [InlineData("/7/" + Bundle, "cut", 1009, 4)]
    [InlineData("/7/" + Bundle, "endless", 1009, 4)]
    [InlineData("/7/" + Bundle, "wrong", 1011, 4)]
    [InlineData("/7/" + Bundle, "moved", 0, 1)]
    [InlineData("/7/" + Bundle, "wrong once", 0, 2)]
    public void Failures_are_tried_again_and_leave_the_old_file(string path, string bad, int error, int times)
    {
        Write(Persistent, Bundle, "old");
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        int asked = 0;
        Server.Spoil = now =>
        {
            // The count rises only for the path in question. Where success is expected, the first
            // answer alone is spoiled.
            if (now != path || (++asked > 1 && (error == 0))) return null;

            // The old file must still be in place while the new one is being asked for.
            Assert.Equal("old", Patched(Bundle));
            return bad.Split(' ')[0];
        };
        double start = Clock.Time;
        string outcome = Update();

        Assert.Contains(error == 0 ? "OnComplete" : $"OnError {error} ", outcome);
        Assert.Equal(error == 0 ? "hello" : "old", Patched(Bundle));
        // A range, because the confirming check asks for the patch list once more even if nothing
        // failed.
        Assert.InRange(asked, times, 4);
        Assert.Equal(times > 1, Logged.Any(line => line.Contains("trytimes: 1")));
        Assert.True(Clock.Time - start >= times - 1);    // a second apart
        Assert.False(File.Exists(Path.Combine(Persistent, "patch.part")));
    }

    [Fact]
    public void A_file_that_has_no_place_is_a_write_error()
    {
        // A folder of this name takes the place of the file that downloads are written to, so it
        // cannot be opened.
        Directory.CreateDirectory(Path.Combine(Persistent, "patch.part"));
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        Assert.Contains("OnError 1010 ", Update());
    }

    [Fact]
    public void A_complete_game_needs_no_room()
    {
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        Assert.EndsWith("OnComplete", Update());
        Directory.CreateDirectory(Path.Combine(Persistent, "update.ini.new"));      // so that nothing can be stored
        Assert.Equal("OnComplete", Update());
    }

    /// <summary>
    /// The first case has a file where the patch needs a folder, the second a folder where it needs
    /// the file.
    /// </summary>
    [Theory]
    [InlineData("AssetBundles")]
    [InlineData(Bundle + "/evil")]
    public void What_an_earlier_patch_left_in_the_way_is_cleared(string left)
    {
        Write(Persistent, left, "in the way");
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        Assert.EndsWith("OnComplete", Update());
        Assert.Equal("hello", Patched(Bundle));
    }

    [Fact]
    public void A_stored_address_that_leads_nowhere_gives_way_to_the_packaged_one()
    {
        Write(Persistent, "update.ini", "[Setting]\nUpdateInfoUrl=nonsense\n");
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        Assert.EndsWith("OnComplete", Update());
        Assert.Equal($"{Server.Address}/update.txt", VTUpdateIni.LocalUpdateIni().GetRemoteIniUrl());
    }

    [Fact]
    public void The_channel_of_the_package_goes_with_each_file()
    {
        Write(Packaged, "channel.txt", "store7\n");
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        Update();
        Assert.Contains($"7/{Bundle}?f=game&tgid=store7", Asked);
    }

    /// <summary>
    /// The cases lead out of the data folder, by dots, a root, a drive or backslashes, name the
    /// client's own files, also disguised by capitals, a space or a dot at the end, or clash with a
    /// folder or file of the package or of the same list. One such entry is enough to keep even the
    /// good file from being loaded. The list is read four times before the updater gives up.
    /// </summary>
    [Theory]
    [InlineData("../../x")]
    [InlineData("AssetBundles/../../x")]
    [InlineData("/tmp/patched-x")]
    [InlineData("C:/x")]
    [InlineData(@"AssetBundles\..\..\x")]
    [InlineData("update.ini")]
    [InlineData("Update.ini ")]
    [InlineData("AssetBundles/../update.ini")]
    [InlineData("update.ini.")]
    [InlineData("DevelopmentTest.ini")]
    [InlineData("preferences.json")]
    [InlineData("logfile/x")]
    [InlineData("user/common/x")]
    [InlineData("PubData/ini/pub.ini")]
    [InlineData("PubData/ini")]
    [InlineData("AssetBundles")]
    [InlineData("HotFixModules/Game")]               // a folder of the package
    [InlineData("AssetBundles/AssetBundles/evil")]    // below one of its files
    [InlineData("AssetBundles/good/evil")]
    public void A_list_with_a_foreign_place_is_refused_as_a_whole(string path)
    {
        Write(Packaged, "HotFixModules/Game/Game_dll.bytes", "module");
        Write(Packaged, "AssetBundles/AssetBundles", "manifest");
        string[] before = Files();
        Offer(Entry("AssetBundles/good", "good") + Entry(path, "bad"), ("AssetBundles/good", "good"));
        Server.Spoil = now => now.EndsWith(".txt", StringComparison.Ordinal) ? null : "whole";

        Assert.Equal($"OnNewPatch 0-7, OnNewPatch 0-7, OnNewPatch 0-7, OnNewPatch 0-7, OnError 1005 The patch list names \"{path.Trim()}\", which no patch may write", Update());
        Assert.Equal(before, Files());
        Assert.DoesNotContain(Asked, asked => !asked.EndsWith(".txt", StringComparison.Ordinal));

        // Looks from the parent of the data folder, so that a file written one level too high
        // shows as well. The server's own folder is left out because Offer fills it after the
        // first look.
        string[] Files() => [.. Directory.GetFiles(Path.GetDirectoryName(Persistent)!, "*", SearchOption.AllDirectories).Where(file => !file.StartsWith(Patches, StringComparison.Ordinal))];
    }

    [Fact]
    public void The_players_own_settings_are_skipped_in_a_list()
    {
        Write(Persistent, "setting.ini", "his");
        // The server has neither of the two settings files, so asking for them would fail. Unlike
        // a foreign place, they do not make the list invalid.
        Offer(Entry("setting.ini", "new") + Entry("redpointsave.ini", "new") + Entry(Bundle, "hello"), (Bundle, "hello"));
        Assert.Equal("OnNewPatch 0-7, OnComplete", Update());
        Assert.Equal(("hello", "his"), (Patched(Bundle), Patched("setting.ini")));
    }

    [Fact]
    public void Sizes_that_lie_do_not_fill_the_disk()
    {
        Offer($"{Bundle}=5D41402ABC4B2A76B9719D911017C592|{long.MaxValue}\n");
        Server.Spoil = path => path.EndsWith("bundle", StringComparison.Ordinal) ? "endless" : null;
        Assert.Contains($"OnError 1010 There is no room for {Bundle}", Update());
    }

    [Fact]
    public void The_offer_can_move_but_a_page_in_its_place_is_not_remembered()
    {
        Offer("");
        Write(Persistent, "update.ini", $"[Setting]\nUpdateInfoUrl={Server.Address}/old.txt\n");
        Write(Packaged, "update.ini", $"[Setting]\nAppVersion=1.5.3\nUpdateInfoUrl={Server.Address}/oldest.txt\n");
        foreach (string page in (string[])["old.txt", "oldest.txt"]) Write(Patches, page, "<html>Log in first</html>");
        // Neither the stored nor the packaged address leads to a proper offer now. The space after
        // the 1 keeps this error apart from 1001 and the others.
        Assert.Contains("OnError 1 ", Update());
        Assert.Equal($"{Server.Address}/old.txt", VTUpdateIni.LocalUpdateIni().GetRemoteIniUrl());

        Write(Patches, "old.txt", $"[Setting]\nUpdateInfoUrl={Server.Address}/update.txt\n");
        Assert.Equal("OnNewPatch 0-7, OnComplete", Update());
        Assert.Equal($"{Server.Address}/update.txt", VTUpdateIni.LocalUpdateIni().GetRemoteIniUrl());
    }

    /// <summary>Older packages and patches have left records of files that are gone or others now.</summary>
    [Fact]
    public void Only_what_is_not_right_already_is_loaded()
    {
        // Ini/a is right in the package though its record is old, and AssetBundles/c is right in
        // the data folder though its record is old. Ini/b is recorded as new, but the only copy is
        // the old packaged one. So b alone is loaded, and afterwards the records must agree with
        // the content.
        Write(Packaged, "patch.txt", "[MD5|Size]\n" + Entry("Ini/a", "new") + Entry("Ini/b", "old"));
        Write(Packaged, "Ini/a", "new");
        Write(Persistent, "AssetBundles/c", "new");
        Write(Persistent, "update.ini", "[MD5|Size]\n" + Entry("Ini/a", "old") + Entry("Ini/b", "new") + Entry("AssetBundles/c", "old"));
        Offer(Entry("Ini/a", "new") + Entry("Ini/b", "new") + Entry("AssetBundles/c", "new"), ("Ini/b", "new"));

        Assert.Equal("OnNewPatch 0-7, OnComplete", Update());
        Assert.Equal(["7/Ini/b?f=game"], Asked.Where(path => !path.EndsWith(".txt", StringComparison.Ordinal)));
        var stored = VTUpdateIni.LocalUpdateIni();
        Assert.All(stored.GetFiles(), path => Assert.Equal(FileMD5.GetFileMD5("new"u8.ToArray()), stored.GetFileMD5(path)));
    }

    [Theory]
    [InlineData(DownloadNetworkAllowType.BothAllow, "OnMobileDownloadEnsure, OnComplete")]
    [InlineData(DownloadNetworkAllowType.WifiOnly, "OnMobileDownloadEnsure, OnCloseTipsDialog, OnComplete")]
    [InlineData(DownloadNetworkAllowType.None, "OnMobileDownloadEnsure, OnCloseTipsDialog, OnComplete")]
    public void Mobile_data_needs_leave_or_Wi_Fi_has_to_come(DownloadNetworkAllowType answer, string events)
    {
        var phone = new Phone { Network = Reachability.Carrier };
        Device.Facts = phone;
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        Updater.StartUpdater();
        StepUntil(() => Events.Contains("OnMobileDownloadEnsure"));
        // A hundred steps without an answer must not load the bundle. BothAllow then lets it go on
        // over mobile data, while the other answers wait until the network is Local, which also
        // closes the question.
        Step(100);
        Assert.DoesNotContain(Asked, path => path.Contains(Bundle));

        Updater.networkAllowType = answer;
        Step(100);
        if (answer != DownloadNetworkAllowType.BothAllow) phone.Network = Reachability.Local;
        StepUntil(() => Events.Contains("OnComplete"));
        Assert.Equal("OnNewPatch 0-7, " + events, string.Join(", ", Events));
    }

    [Fact]
    public void Without_an_address_or_a_known_network_nothing_is_asked()
    {
        Write(Packaged, "update.ini", "[Setting]\nAppVersion=1.5.3\n");
        Assert.Equal("OnError 1001 LoadRemoteIniUrl failed", Update());

        // The address is still missing, so OnComplete instead of error 1001 shows that an unknown
        // zone ends the check before the address matters. The same holds for the switch in
        // DevelopmentTest.ini below.
        NetZoneUtility.Instance.curNetZone = NetZone.Unknown;
        Assert.Equal("OnComplete", Update());

        NetZoneUtility.Instance.curNetZone = NetZone.Public;
        Write(Persistent, "DevelopmentTest.ini", "[DisableUpdate]\nAndroid= TRUE \n");
        DevelopmentSetting.Reload();
        Assert.Equal("OnComplete", Update());
        Assert.DoesNotContain(Asked, path => path != "zone");
    }

    /// <summary>Shuffles nothing.</summary>
    sealed class InOrder : Random
    {
        public override int Next(int minValue, int maxValue) => minValue;
    }

    [Fact]
    public void A_dead_host_is_replaced_by_the_addresses_known_for_it()
    {
        string alive = new Uri(Server.Address).Authority;
        var known = (Dictionary<string, string[]>)typeof(B3ConfigIpAddress).GetField("m_IpMapper", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)!;
        // The host's name cannot be resolved, and the first address known for it has no server.
        // With InOrder the addresses are tried as listed, which makes three starts: the name, the
        // dead address and the living one.
        known["dead.invalid"] = ["127.0.0.1:1", alive];
        App.Random = new InOrder();
        Server.Spoil = _ => "whole";
        int starts = 0;
        bool finished = false;
        Updater.StartTask(UrlRequestTools.DownloadFileRequest("https://dead.invalid/b3/https/x", null, () => starts++, _ => finished = true, null, "/update2/b3/"));
        StepUntil(() => finished);
        Assert.Equal(3, starts);
        // Only the last try reaches this server. The given prefix is put before the path of the
        // old address, and as one ends and the other begins with a slash, there are two.
        Assert.Equal(["update2/b3//b3/https/x"], Asked);
    }
}
