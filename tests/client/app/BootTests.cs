/*
 * Plays the start of the game from the Boot scene through the update check to the login screen,
 * against a local server and a phone whose network state the test sets. Each test prepares the
 * server and the folders first, then Boot starts the client again in the same folders. From there
 * it steps frames until the dialog shows the expected text, clicks a button and steps on.
 * GUI_Login in the scene marks the end of the way, and the content of the patched file shows that
 * the patch has really been stored.
 */
using Engine;
using EngineTests;
using Q7B3.UI;
using VTPublic;

namespace ClientTests;

/// <summary>The way from the first scene into the game, as a player sees it.</summary>
public sealed class BootTests : UpdateTest
{
    const string Bundle = "AssetBundles/new";

    readonly Phone _phone = new();

    void Boot(string? packaged = null)
    {
        // The phone must be in place before Start so that the client meets it from its first
        // frame. RunningClient.Dispose puts the earlier facts back.
        Device.Facts = _phone;
        // The persistent folder outlives the restart in the next line, so the new client finds the
        // local server's address there.
        Write(Persistent, "update.ini", $"[Setting]\nUpdateInfoUrl={Server.Address}/update.txt\n");
        Start(options => (options.PackagedFolder, options.FirstScene, options.Platform) = (packaged ?? PackagedContent.Folder, "Boot", PlatformKind.Windows));
        Preferences.Set("PrivacyAgreed", 1);    // the prompt would start a browser
    }

    /// <summary>The same with patch 7 on the server.</summary>
    void Boot(Reachability network, string package, string more = "", string? packaged = null)
    {
        // Everything is on offer before the client starts. The package argument is a client
        // version: with 1.0.0 the patch is loaded, with 1.1.0 the player is offered a new client
        // instead.
        _phone.Network = network;
        Offer(Entry(Bundle, "hello"), (Bundle, "hello"));
        Offer(package, 7, more);
        Boot(packaged);
    }

    /// <summary>What the dialog says, empty without one.</summary>
    static string Dialog
    {
        get
        {
            // A closed dialog stays in the scene with a scale of zero, so finding its text does
            // not yet mean that the player sees it.
            SceneObject? text = Scene.Find("DialogContentText");
            return text != null && Scene.Find("Dialog")!.Transform.LocalScale != Vector3.zero ? text.GetComponent<B3Text>()!.Text : "";
        }
    }

    [Fact]
    public void Without_network_and_server_the_player_is_asked_and_then_gets_the_patch()
    {
        // The server refuses just the update list, so once the network is back the start fails at
        // a later point and with another message.
        Server.Spoil = path => path == "/update.txt" ? "status503" : null;
        Boot(Reachability.None, "1.0.0");

        StepUntil(() => Dialog == "网络未连接，请检查网络设置");
        Click("BtnSubmit");
        Assert.Equal("", Dialog);
        StepUntil(() => Dialog == "网络未连接，请检查网络设置");     // it comes back each second

        _phone.Network = Reachability.Local;
        StepUntil(() => Dialog.Contains("1002"));
        // One message with 1002 stands for four requests: the client repeats a refused request by
        // itself before it asks the player.
        Assert.Equal(4, Asked.Count(path => path == "update.txt"));

        // The server has to answer again before the click, or the retry would run into the same
        // refusal.
        Server.Spoil = null;
        Click("BtnRetry");
        StepUntil(() => Scene.Find("GUI_Login") != null);
        Assert.Equal("hello", Patched(Bundle));
    }

    const string NoRoom = "存储空间不足，请清理后重试";

    [Fact]
    public void A_full_disk_is_told_to_the_player()
    {
        Directory.CreateDirectory(Path.Combine(Persistent, "update.ini.new"));      // so that nothing can be stored
        Boot(Reachability.Local, "1.0.0");
        StepUntil(() => Dialog == NoRoom);
    }

    [Fact]
    public void State_that_another_program_holds_is_read_again()
    {
        Boot(Reachability.Local, "1.0.0");
        // FileShare.None keeps the client from opening its own state file. The using covers this
        // one statement, so the file is free again before the retry is clicked.
        using (new FileStream(Path.Combine(Persistent, "update.ini"), FileMode.Open, FileAccess.Read, FileShare.None)) StepUntil(() => Dialog == NoRoom);
        Click("BtnRetry");
        StepUntil(() => Scene.Find("GUI_Login") != null);
        Assert.Equal("hello", Patched(Bundle));
    }

    [Fact]
    public void A_new_client_package_is_offered_in_the_browser()
    {
        string opened = "";
        Boot(Reachability.Local, "1.1.0", "BundleUrl=http://game.test/new\n");
        // Takes the place of the browser and keeps the address, set before the first frame is
        // stepped.
        Device.OpenAddress = address => opened = address;
        StepUntil(() => Dialog == "发现新的客户端版本，请下载安装");
        Click("BtnSubmit");
        Assert.Equal("http://game.test/new", opened);
        // The dialog stays open after the click, so the player cannot go on with the outdated
        // client.
        Assert.NotEqual("", Dialog);
    }

    [Fact]
    public void A_patch_for_later_lets_the_player_only_leave()
    {
        Boot(Reachability.Local, "1.0.0", "PreDownload=true\n");
        StepUntil(() => Dialog.StartsWith("新版本的内容已提前下载", StringComparison.Ordinal));
        // The patch is already stored when the dialog appears; the button then ends the client
        // instead of leading to the login.
        Assert.Equal("hello", Patched(Bundle));
        Click("BtnSubmit");
        Assert.False(App.Running);
    }

    [Fact]
    public void On_mobile_data_the_player_decides()
    {
        Boot(Reachability.Carrier, "1.0.0");
        StepUntil(() => Dialog.StartsWith("当前正在使用移动网络", StringComparison.Ordinal));
        Click("BtnCancel");
        Assert.StartsWith("正在等待 Wi-Fi", Dialog);
        // Cancelling means waiting, not giving up. The hundred frames give a transfer that began
        // wrongly the time to show up among the server's requests.
        Step(100);
        Assert.DoesNotContain(Asked, path => path.Contains(Bundle));

        // The change of network is enough to go on; no further click is needed.
        _phone.Network = Reachability.Local;
        StepUntil(() => Scene.Find("GUI_Login") != null);
        Assert.Equal("hello", Patched(Bundle));
    }

    [Fact]
    public void A_client_package_is_loaded_checked_and_offered()
    {
        const string Package = "q7b3.apk";
        Write(Patches, Package, "the package");
        Write(Patches, Package + ".md5", "wrong");
        Boot(Reachability.Local, "1.1.0");
        // The wait brings the boot scene as far as its offer, after which the helper can be found
        // and its download called directly.
        StepUntil(() => Dialog != "");
        Scene.FindComponent<UpdaterHelper>()!.DownloadAndInstallNewApk($"{Server.Address}/{Package}");

        // The package arrives whole, but "wrong" does not match its MD5 sum. After the retry the
        // sum comes from the file itself and the same bytes are accepted.
        StepUntil(() => Dialog == "安装包已损坏，请重新下载");
        File.Delete(Path.Combine(Patches, Package + ".md5"));     // the server then makes it itself
        Click("BtnRetry");
        StepUntil(() => Dialog == "安装包已下载，是否现在安装？");
        Assert.Equal("the package", Patched(Package));
        Click("BtnSubmit");
        Assert.Equal("", Dialog);
    }

    [Fact]
    public void The_notice_for_the_players_age_opens_and_closes()
    {
        Boot();
        // Nothing was offered on the server, so a dialog comes up first and is dismissed before
        // the age button is clicked.
        StepUntil(() => Dialog != "");
        Click("BtnSubmit");
        Click("BtnAge");
        Assert.NotNull(Scene.Find("PanelAgeNotice"));
        Click("PanelAgeNotice/Close");
        Assert.Null(Scene.Find("PanelAgeNotice"));
    }

    [Fact]
    public void A_damaged_module_leaves_the_launch_screen_open()
    {
        // The packaged content is shared by other tests, so the damage is done to a copy in this
        // test's own folder.
        foreach (string file in Directory.GetFiles(PackagedContent.Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(Packaged, Path.GetRelativePath(PackagedContent.Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
        Write(Packaged, "HotFixModules/Game/Game_dll.bytes", "damaged");
        Boot(Reachability.Local, "1.0.0", packaged: Packaged);
        StepUntil(() => Logged.Any(line => line.StartsWith("Exception: BadImageFormatException", StringComparison.Ordinal)));
        App.SetPause(true);
        // A pause and 400 more frames give follow-up errors the time to appear. The launch text
        // must stay, and the failed load must remain the single exception in the log.
        Step(400);
        Assert.Equal("正在进入游戏", Scene.Find("InfoText")!.GetComponent<B3Text>()!.Text);
        Assert.Single(Logged, line => line.StartsWith("Exception", StringComparison.Ordinal));
    }
}
