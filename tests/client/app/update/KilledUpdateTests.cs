/*
 * Proves that an update can be cut off at any of many points without spoiling a file or starting
 * over. The test starts this same assembly as a process of its own, where Main runs one update
 * check on the given folders. KillAndFinish follows the progress of such a process through the
 * requests that reach its server, kills it, looks at the files and starts the next one on the same
 * data folder. A last run may finish, and its files, records and number of loads are checked.
 */
using System.Diagnostics;
using System.Text;
using Engine;
using EngineTests;
using Peers;
using StandIns;
using Utility;
using VTPublic;
using VTPublic.WebUtil;

namespace ClientTests;

/// <summary>Runs the updater in processes of its own, which are killed at a hundred moments of a patch.</summary>
public sealed class KilledUpdateTests : UpdateTest
{
    /// <summary>
    /// A kill waits for 1 to 19 requests, so ten kills use up at most 190. The patch has 10 * 20 =
    /// 200 files to load, so the requests cannot run out before the last kill.
    /// </summary>
    const int Devices = 10, Kills = 10, MostFilesBetween = 20;

    /// <summary>What the processes run: one check. They get the packaged and the data folder.</summary>
    static int Main(string[] folders)
    {
        Console.SetOut(TextWriter.Null);
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = folders[0], PersistentFolder = folders[1] });
        HttpClient.Establish();
        NetZoneUtility.Instance.curNetZone = NetZone.Public;
        var updater = new SceneObject("Updater").AddComponent<UpdaterHelper>();
        bool failed = false;
        updater.OnError += (_, _) => failed = true;
        updater.StartUpdater();
        while (!updater.isUpdateFinished && !failed)
        {
            App.Step(0.02f);
            Thread.Sleep(1);
        }
        return failed ? 1 : 0;
    }

    Process Run(string data) => Process.Start("dotnet", [typeof(KilledUpdateTests).Assembly.Location, Packaged, data]);

    [Fact]
    public async Task Every_start_goes_on_where_the_killed_one_was()
    {
        (string Name, string Text)[] files = [.. Enumerable.Range(0, Kills * MostFilesBetween).Select(i => ($"AssetBundles/{i}", new string((char)('a' + i % 26), 100 * i)))];
        Offer(string.Concat(files.Select(file => Entry(file.Name, file.Text))), files);
        await Task.WhenAll(Enumerable.Range(0, Devices).Select(seed => Task.Factory.StartNew(() => KillAndFinish(Persistent + seed, new Random(seed), files), TaskCreationOptions.LongRunning)));
    }

    void KillAndFinish(string data, Random random, (string Name, string Text)[] files)
    {
        // The devices share the folder of patches but not the server, so that each counts its own
        // requests alone.
        using var server = new PatchServer(Patches);
        using var asked = new SemaphoreSlim(0);
        int loads = 0;
        server.Asked += request =>
        {
            if (!request.Contains("?f=game", StringComparison.Ordinal)) return;
            Interlocked.Increment(ref loads);
            asked.Release();
        };
        Write(data, "update.ini", $"[Setting]\nPatchVersion=6\nUpdateInfoUrl={server.Address}/update.txt\n");
        foreach (var (name, _) in files) Write(data, name, "old");

        for (int kill = 0; kill < Kills; kill++)
        {
            using Process killed = Run(data);
            for (int left = random.Next(1, MostFilesBetween); left > 0; left--) Assert.True(asked.Wait(OtherThreads.Hang), "The update does not go on");
            // The request has only just arrived, so a spin of random length lets the kill fall at
            // different points of loading and storing.
            Thread.SpinWait(random.Next(100_000));
            killed.Kill();
            killed.WaitForExit();
            Assert.All(files, file => Assert.True(File.ReadAllText(Path.Combine(data, file.Name)) is var now && (now == "old" || now == file.Text), $"{file.Name} is half written"));
        }

        using Process last = Run(data);
        Assert.True(last.WaitForExit(OtherThreads.Hang));
        Assert.Equal(0, last.ExitCode);
        Assert.All(files, file => Assert.Equal(file.Text, File.ReadAllText(Path.Combine(data, file.Name))));
        // The one file beyond the patch is update.ini: no partly loaded file may be left over.
        // Logs are not counted.
        Assert.Equal(files.Length + 1, Directory.GetFiles(data, "*", SearchOption.AllDirectories).Count(file => !file.Contains("logfile")));
        var stored = new VTUpdateIni();
        stored.Load(Path.Combine(data, "update.ini"));
        Assert.Equal(7, stored.GetResVersion());
        Assert.All(files, file => Assert.Equal(FileMD5.GetFileMD5(Encoding.UTF8.GetBytes(file.Text)), stored.GetFileMD5(file.Name)));
        // With 200 files and ten kills that makes 200 to 210 loads, at most one repeated for each
        // kill.
        Assert.InRange(loads, files.Length, files.Length + Kills);    // only what was cut off is loaded again
    }
}
