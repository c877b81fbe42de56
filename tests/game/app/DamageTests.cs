/*
 * Breaks what the game starts from, namely its data folder, its patches, its package, the network
 * or the disk, and checks that the player still reaches the hall or is told why he can't.
 * DamageEachFile fills a data folder by playing once, keeps a sound copy, and then starts the game
 * again for one damaged file after another; the two classes below it only supply the kind of
 * damage. The tests of BadPatchTests mostly alter a copy of the package and publish it as a patch,
 * give it to the player as his package, or both. Where the program's exit code and error output
 * matter, RunProgram starts it as a process of its own.
 */
using System.Diagnostics;
using System.Text;
using EngineTests;
using Peers;
using Q7B3.Res;

namespace GameTests;

/// <summary>Whatever lies in the data folder, the next start reaches the hall.</summary>
public abstract class DamagedFolderTest : GameTest
{
    /// <summary>
    /// Bundles are stored under a hash: the MD5 of the name gets the bundle suffix, and GetABPath
    /// makes the path from that.
    /// </summary>
    internal static string BundleOf(string name) => ResUtility.GetABPath(ResUtility.String2MD5(name) + ResDefine.abSuffix);

    /// <summary>What is needed before the updater runs, and the code that it is to bring.</summary>
    static IEnumerable<string> PatchedFiles(Player player) => player.Ask(() => ((string[])["UI/Prefabs/GameStart/GUI_GameStart", "JsonData/FormExport/languagetextsimplifiedchinese"])
            .Select(asset => ResUtility.AnalyzeLocalPath(asset, out string bundle, out _) ? bundle : "").ToArray())
        .Append("UI/Atlas/Common").Select(BundleOf)
        .Concat(["packABConfig.json", "AssetBundles/AssetBundles", "HotFixModules/Game/Game_dll.bytes", "PythonRes/logic.fls"]);

    /// <summary>
    /// Takes names relative to both folders and creates missing subfolders first, because File.Copy
    /// doesn't. Files of the same name are overwritten, while others in the target stay, so who
    /// needs an exact copy must empty the target before.
    /// </summary>
    internal static void CopyFiles(string from, string to, IEnumerable<string> files)
    {
        foreach (string file in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(to, file))!);
            File.Copy(Path.Combine(from, file), Path.Combine(to, file), overwrite: true);
        }
    }

    /// <summary>
    /// The paths are relative, so that one list serves for the source and the target of CopyFiles.
    /// It is an array, which later changes in the folder don't touch.
    /// </summary>
    internal static string[] FilesOf(string folder) => [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file))];

    /// <summary>
    /// The damage function gets the whole content of a file and returns what is written in its
    /// place. The files are damaged one at a time, so a failure can be put down to a single file.
    /// </summary>
    protected void DamageEachFile(PlatformKind platform, Func<byte[], byte[]> damage)
    {
        Player player = Start(platform).EnterHall();
        // The running game is asked for some of these names, so they must be collected before it
        // quits.
        string[] patched = [.. PatchedFiles(player)];
        player.Quit().Expect("");    // damage may be complained of in any words
        // Puts the packaged state of these files into the data folder, so that they are damaged
        // too and there are known bytes to compare with at the end.
        CopyFiles(PackagedContent.Folder, player.Data, patched);

        string sound = Path.Combine(Folder, "sound");
        string[] files = FilesOf(player.Data);
        CopyFiles(player.Data, sound, files);
        foreach (string file in files)
        {
            // A start may write other files as well, so the whole folder is put back, not just the
            // file damaged last.
            Directory.Delete(player.Data, recursive: true);
            CopyFiles(sound, player.Data, files);
            string path = Path.Combine(player.Data, file);
            File.WriteAllBytes(path, damage(File.ReadAllBytes(path)));

            // The exception is caught only to be reported with the name of the damaged file.
            Exception? failure = Record.Exception(() => player.Start().ReturnToHall().Quit());
            Assert.True(failure == null, $"{file}: {failure?.Message}");
            // The patched files must have their sound bytes again after one start. For the others
            // it is enough that the hall was reached, since the game may rightly have written
            // something else there.
            if (patched.Contains(file)) Assert.Equal(File.ReadAllBytes(Path.Combine(sound, file)), File.ReadAllBytes(path));
        }
    }
}

public sealed class CutFileTests : DamagedFolderTest
{
    /// <summary>
    /// The half is rounded down: 5 bytes leave 2, and a single byte leaves an empty file.
    /// </summary>
    [Fact]
    public void Each_file_may_be_cut_off() => DamageEachFile(PlatformKind.Windows, bytes => bytes[..(bytes.Length / 2)]);
}

public sealed class NoisyFileTests : DamagedFolderTest
{
    [Fact]
    public void Each_file_may_be_noise() => DamageEachFile(PlatformKind.Android, bytes =>
    {
        // At least 64 bytes, so that an empty or tiny file becomes noise as well. The fixed seed
        // gives the same noise in each run, which makes a failure repeatable.
        byte[] noise = new byte[Math.Max(64, bytes.Length)];
        new Random(1).NextBytes(noise);
        return noise;
    });
}

public sealed class BadPatchTests : GameTest
{
    /// <summary>
    /// The tests change what they publish, so they work on a copy in their own folder and leave the
    /// common package as it is.
    /// </summary>
    string CopyPackage()
    {
        string package = Path.Combine(Folder, "package");
        DamagedFolderTest.CopyFiles(PackagedContent.Folder, package, DamagedFolderTest.FilesOf(PackagedContent.Folder));
        return package;
    }

    void Publish(string package) => Patches.Publish(package, Servers.Get<PatchService>().Folder);

    [Theory]
    [InlineData(ResDefine.filePath, "[{", "{")]
    [InlineData(ResDefine.filePath, "[{", "[]")]    // can be read, but leads to nothing
    [InlineData("HotFixModules/Game/Game_dll.bytes", "RegistVTPackageResPathAC", "NowhereVTPackageResPathAC")]    // fails at its start
    public void Patch_that_does_not_work_gives_way_to_the_package_until_a_good_one_comes(string file, string old, string now)
    {
        string package = CopyPackage(), path = Path.Combine(package, file);
        byte[] bytes = File.ReadAllBytes(path);
        int place = bytes.AsSpan().IndexOf(Encoding.UTF8.GetBytes(old));
        // The file list is replaced as a whole by the new text, and the old one plays no part. In
        // the module the new bytes must take exactly the room of the old ones, or all that follows
        // would shift: "NowhereVTPackageResPathAC" has 25 bytes against 24 and so loses its last
        // letter.
        File.WriteAllBytes(path, file == ResDefine.filePath ? Encoding.UTF8.GetBytes(now) : [.. bytes[..place], .. Encoding.UTF8.GetBytes(now)[..old.Length], .. bytes[(place + old.Length)..]]);
        PlayBadPatch(package);
    }

    const string LoginView = "Login/GUI_Login";

    [Theory]
    [InlineData("GameStart/GUI_GameStart", "name=InfoText ", "name=InfoLine ")]
    [InlineData("GameStart/GUI_GameStart", "name=BtnSubmit ", "name=BtnSend ")]
    [InlineData(LoginView, "name=BtnRetry ", "name=BtnAgain ")]
    public void Patched_view_that_lacks_a_part_gives_way_to_the_packaged_one(string view, string old, string now) =>
        PlayBadPatch(PackView(view, old, now));

    string PackView(string view, string old, string now) => Pack($"bundles/UI/Prefabs/{view}.ui", old, now);

    /// <summary>
    /// Two starts in a row must reach the hall with the bad patch: the first meets it fresh, the
    /// second finds whatever the first has left behind. After that a good patch must be taken up
    /// without any lasting trace of the bad one.
    /// </summary>
    void PlayBadPatch(string package)
    {
        Publish(package);
        Player player = NewPlayer().Expect("The patched files can't be used").Start().EnterHall("晨风");
        player.Start().ReturnToHall();
        Assert.NotEmpty(player.Errors);

        Publish(PackagedContent.Folder);
        // This start brings the good patch, but errors from the time of the bad one are still in
        // the list. They are cleared here, so that the assertion at the end judges the last start
        // alone.
        player.Start().ReturnToHall().Errors.Clear();
        player.Start().ReturnToHall();
        Assert.Empty(player.Errors);
    }

    [Fact]
    public void Patched_texts_that_cannot_be_read_give_way_to_the_packaged_ones()
    {
        // The new text lacks only the closing brace, so the JSON ends too early. The language is
        // switched in the settings because the file holds the traditional Chinese texts, which the
        // game doesn't show at first.
        Publish(Pack("bundles/JsonData/FormExport/prefablanguagetraditionalchinese.json", "\"快速開始\"}", "\"快速開始\""));
        Player player = NewPlayer().Expect("prefablanguage").Start().EnterHall().Press("BtnSettings");
        player.Press("Settings_Language/Control").Press("繁體中文").WaitFor("快速開始");
    }

    [Fact]
    public void Settings_stay_the_players_though_the_package_has_some_and_a_patch_is_bad()
    {
        string package = CopyPackage(), patch = Path.Combine(Folder, "patch");
        File.WriteAllText(Path.Combine(package, "setting.ini"), "[OTHER_SETTING]\nB3Language=TraditionalChinese\n");
        // Copied after the settings were written, so the patch carries them too and could
        // overwrite the player's choice as well.
        DamagedFolderTest.CopyFiles(package, patch, DamagedFolderTest.FilesOf(package));
        File.WriteAllText(Path.Combine(patch, ResDefine.filePath), "{");
        Player player = NewPlayer().Expect("The patched files can't be used");
        player.Package = package;
        // With no settings of his own yet, the player gets the package's language. Only then does
        // he choose another, which the later starts must keep.
        player.Start().EnterHall().WaitFor("快速開始").Do(() => Q7B3.UI.LanguageManager.Instance.SetGameAllLanguage("SimplifiedChinese"));

        Publish(patch);
        // The second start shows that the choice also outlasts the state in which the bad patch
        // has left the folder.
        for (int start = 0; start < 2; start++) player.Start().ReturnToHall().WaitFor("快速开始");
        Assert.NotEmpty(player.Errors);
    }

    [Fact]
    public void Who_does_not_try_a_failed_update_again_leaves_the_game()
    {
        // Spoil is asked about a web call and returns the kind of fault, or null to let the call
        // through.
        Servers.Web.Spoil = call => call.Path == "/update.txt" ? "status404" : null;
        Player player = NewPlayer().Expect("").Launch().WaitFor("更新失败").Press("Dialog/BtnSubmit");
        Until(() => !player.IsRunning);
    }

    [Fact]
    public void Launch_screen_stays_while_the_age_notice_is_read()
    {
        Player player = NewPlayer().Launch().WaitFor("BtnAge").Press("BtnAge");
        // 200 steps of 0.1 are 20 seconds of game time, in which the launch must not go on behind
        // the notice. PassLaunchScreen then works only if the screen is still there.
        player.Step(200, 0.1f).Picture("age-notice").Press("PanelAgeNotice/Close").PassLaunchScreen().EnterHall();
    }

    sealed class MobileNetwork : DeviceFacts
    {
        public override Reachability Reachability => Reachability.Carrier;
    }

    [Fact]
    public void Who_wants_Wi_Fi_is_told_that_the_update_waits_for_it_and_may_think_again()
    {
        string package = CopyPackage();
        // One blank more makes the published file differ from the packaged one, so that there is
        // something to load.
        File.AppendAllText(Path.Combine(package, ResDefine.filePath), " ");
        Publish(package);
        int loads = 0;
        // The counter stands behind the check of the path, so only requests for this file count.
        // The first one fails and the later ones pass.
        Servers.Web.Spoil = call => call.Path.EndsWith(ResDefine.filePath, StringComparison.Ordinal) && ++loads == 1 ? "down" : null;
        Player player = NewPlayer(PlatformKind.Android).Launch().Do(() => Device.Facts = new MobileNetwork()).WaitFor("当前正在使用移动网络");
        // The 100 steps of 0.1 give the game 10 seconds in which it must keep waiting before he
        // changes his mind.
        player.Press("Dialog/BtnCancel").WaitFor("正在等待 Wi-Fi").Step(100, 0.1f).Picture("waits-for-wifi").Press("Dialog/BtnSubmit");

        // A second request can only come once the player has agreed to go on, so reaching 2 proves
        // that the update was taken up again.
        Until(() => loads == 2);
        Assert.False(player.Sees("当前正在使用移动网络"));    // he has allowed it
        player.PassLaunchScreen().EnterHall();
    }

    [Fact]
    public void Stored_language_that_the_build_lacks_counts_as_none()
    {
        Player player = Start().EnterHall("晨风").Quit();
        string file = Path.Combine(player.Data, "setting.ini");
        // Cuts the stored name down to one that stands for no language. The start must fall back
        // to simplified Chinese and also write the full name into the file again.
        File.WriteAllText(file, File.ReadAllText(file).Replace("=SimplifiedChinese", "=Simpl"));
        player.Start().ReturnToHall().WaitFor("快速开始");
        Assert.Contains("=SimplifiedChinese", File.ReadAllText(file));
    }

    [Theory]
    [InlineData("--scene", "Nope")]
    [InlineData("--screenshot", "/nowhere/last.png")]
    public void Program_that_cannot_do_what_it_was_asked_ends_with_an_error(string option, string value)
    {
        (int exitCode, string told) = RunProgram(Path.Combine(Folder, "data"), "--frames", "3", option, value);
        Assert.Contains(value, told);
        Assert.Equal(1, exitCode);
    }

    /// <summary>
    /// Waits without a time limit, so the options must make the program end by itself, by a number
    /// of frames or by an error.
    /// </summary>
    static (int ExitCode, string Errors) RunProgram(string data, params string[] options)
    {
        string[] command = [Path.Combine(AppContext.BaseDirectory, "desktop.dll"), "--offscreen", "--package", PackagedContent.Folder, "--data", data, .. options];
        using var game = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardError = true })!;
        // Read to the end before waiting for the exit: a program that fills the pipe while nobody
        // reads would block, and both sides would wait for ever.
        string errors = game.StandardError.ReadToEnd();
        game.WaitForExit();
        return (game.ExitCode, errors);
    }

    [Fact]
    public void Phone_without_room_for_a_new_package_keeps_the_last_one_or_says_so()
    {
        // A folder by the name of the new file keeps that file from being created. In the first
        // run there is no older package to fall back on, so the program ends with 1. The run
        // without the obstacle leaves a package, and with the obstacle back the program keeps that
        // one and ends with 0.
        string data = Path.Combine(Folder, "data"), package = Path.Combine(data, "base.apk"), inTheWay = package + ".new";
        Directory.CreateDirectory(inTheWay);
        (int exitCode, string told) = RunProgram(data, "--frames", "3", "--platform", "Android");
        Assert.Matches($@"^The phone can't take the game's package: .*{inTheWay}.*\n\z", told);
        Assert.Equal(1, exitCode);

        Directory.Delete(inTheWay);
        Assert.Equal(0, RunProgram(data, "--frames", "3", "--platform", "Android").ExitCode);
        Directory.CreateDirectory(inTheWay);
        (exitCode, told) = RunProgram(data, "--frames", "3", "--platform", "Android");
        Assert.StartsWith("The phone keeps its last package: ", told);
        Assert.Equal(0, exitCode);
    }

    [Fact]
    public void Second_game_on_a_data_folder_ends_with_a_sentence_and_changes_nothing()
    {
        Player player = Start().EnterHall();
        // Path, length and time of writing together show whether a file was added, removed or
        // written. They are sorted because the order of enumeration isn't fixed.
        string[] Files() => [.. new DirectoryInfo(player.Data).EnumerateFiles("*", SearchOption.AllDirectories).Select(file => $"{file} {file.Length} {file.LastWriteTimeUtc.Ticks}").Order()];
        string[] before = Files();
        (int exitCode, string told) = RunProgram(player.Data, "--platform", "Android");
        Assert.Matches($@"^Another game is using the folder {player.Data}; .*--data DIR.*\n\z", told);
        Assert.Equal(1, exitCode);
        Assert.Equal(before, Files());

        // The first game must still work after the second was turned away. It is killed rather
        // than quit, so the next start also shows that its claim on the folder ends with the
        // process.
        player.Press("BtnMatch").WaitFor("GUI_Match").Kill().Start().ReturnToHall();
    }

    [Fact]
    public void Complete_game_is_entered_though_nothing_can_be_stored()
    {
        Player player = Start().EnterHall("晨风").Quit().Expect("");
        foreach (string file in DamagedFolderTest.FilesOf(player.Data)) Directory.CreateDirectory(Path.Combine(player.Data, file + ".new"));    // in the way of each new content
        player.Start().ReturnToHall();
        Assert.Contains(player.Errors, error => error.Contains("pbz.ini"));

        // A file now stands where the folder for the scripts would have to be created. This works
        // only as long as the data folder has no PythonRes folder yet.
        File.WriteAllText(Path.Combine(player.Data, "PythonRes"), "where the match's scripts belong");
        player.Press("BtnMatch").WaitFor("存储空间不足");
        Assert.True(player.Sees("GUI_Hall"));
    }

    [Fact]
    public void Patched_module_without_an_entry_method_gives_way_to_the_packaged_one()
    {
        string package = CopyPackage(), module = Path.Combine(package, "HotFixModules/Game/Game_dll.bytes");
        byte[] code = File.ReadAllBytes(module);
        // Overwrites the first letter of the first occurrence, so the length of the module stays
        // and only the name can't be found any more.
        code[code.AsSpan().IndexOf("OnLogicUpdate"u8)] = (byte)'X';
        File.WriteAllBytes(module, code);
        Publish(package);
        // Exactly one error is allowed: the bad module is reported once, and the packaged one then
        // runs without complaint.
        Assert.Single(NewPlayer().Expect("It has no Q7B3.Middleware.HotfixMiddleware.OnLogicUpdate").Start().EnterHall().Errors);
    }

    [Fact]
    public void Game_that_cannot_be_entered_says_so()
    {
        Player player = NewPlayer().Expect("");
        player.Package = CopyPackage();
        File.WriteAllText(Path.Combine(player.Package, "HotFixModules/Game/Game_dll.bytes"), "no module");
        player.Launch().WaitFor("游戏启动失败，请重启游戏或重新安装");

        // The same folder becomes package and patch, so the version to fall back on has the same
        // defect and nothing is left to start.
        Publish(player.Package = PackView(LoginView, "name=BtnRetry ", "name=BtnAgain "));
        player.Launch().WaitFor("游戏启动失败，请重启游戏或重新安装").Step(200, 0.1f).Picture("cannot-start").Press("Dialog/BtnSubmit");
        Until(() => !player.IsRunning);
    }

    [Fact]
    public void Package_without_match_scripts_still_signs_in()
    {
        Player player = NewPlayer();
        player.Package = CopyPackage();
        File.Delete(Path.Combine(player.Package, "PythonRes/logic.fls"));
        // The patch lacks the scripts too, otherwise the update would bring them and the test
        // would prove nothing.
        Publish(player.Package);
        player.Launch().EnterHall();
    }

    [Fact]
    public void Events_reach_their_file_after_the_launch_scene_has_gone()
    {
        Player player = Start().Do(() => B3Log.ELog.PackLog(7));
        // The game is still running when the file is looked at, so the event must have been
        // written without the help of a quit.
        Pass(2);
        Assert.Equal(6, new DirectoryInfo(Path.Combine(player.Data, "logfile")).GetFiles("*.elog").Single().Length);
    }
}
