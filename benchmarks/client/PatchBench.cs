/*
 * Compares the updater with plain tools in two cases: 5000 files of 100 kB already in place, where
 * it only checks them, and 5000 files of 1 kB that it has to load. Measure makes the files,
 * publishes them as a patch on a local server, starts a client and hands over to the case's
 * function. Update runs the updater to its end and leaves the times of its first and last progress
 * in static fields, from which the loading time is taken.
 */
using System.Diagnostics;
using Engine;
using Peers;
using StandIns;
using Utility;
using VTPublic;
using HttpClient = VTPublic.WebUtil.HttpClient;

namespace Benchmarks.Client;

/// <summary>What a start costs that finds a large patch in place, next to reading its files with all cores, and one that has to load many small files.</summary>
static class PatchBench
{
    const int Files = 5000;

    public static void Run()
    {
        Measure(100_000, (data, megabytes, _) =>
        {
            // The files stay in place between the runs, so each Update finds them complete.
            double check = Timing.Milliseconds(Update);
            // A yardstick for reading and hashing: xargs hands out 100 files at a time to as many
            // md5sum processes as there are cores.
            double sums = Timing.Milliseconds(() => Process.Start("bash", ["-c", $"find '{data}/AssetBundles' -type f -print0 | xargs -0 -P $(nproc) -n 100 md5sum >/dev/null"]).WaitForExit());
            return $"{megabytes} MB: read by md5sum on all cores in {sums:F0} ms, checked twice by the updater in {check:F0} ms";
        });
        Measure(1_000, (data, megabytes, address) =>
        {
            Seconds(data, () => FetchAll(address, data));    // warms the server up
            // The order matters: loading reads the progress times that the Update just before it
            // left behind. It spans first to last progress, while whole also holds the checks
            // around them.
            double plain = Seconds(data, () => FetchAll(address, data)), whole = Seconds(data, Update), loading = Stopwatch.GetElapsedTime(_firstProgress, _lastProgress).TotalSeconds;
            return $"{megabytes} MB: fetched by a plain loop in {plain:F1} s, by the updater at 60 frames a second in {loading:F1} s ({loading / plain:F2} times), with its checks in {whole:F1} s";
        });
    }

    /// <summary>
    /// Empties the bundle folder first, so that everything has to be loaded again; the clock starts
    /// only after that.
    /// </summary>
    static double Seconds(string data, Action load)
    {
        Directory.Delete(Path.Combine(data, "AssetBundles"), recursive: true);
        Directory.CreateDirectory(Path.Combine(data, "AssetBundles"));
        long start = Stopwatch.GetTimestamp();
        load();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>
    /// The yardstick for loading: one file after the other, each written before the next is asked
    /// for.
    /// </summary>
    static void FetchAll(string address, string data)
    {
        // Spelled out because HttpClient alone means the game's own class here, by the alias
        // above.
        using var http = new System.Net.Http.HttpClient();
        for (int i = 0; i < Files; i++)
            File.WriteAllBytes(Path.Combine(data, "AssetBundles", $"{i}.assetbundle"), http.GetByteArrayAsync($"{address}/1/AssetBundles/{i}.assetbundle").Result);
    }

    /// <summary>
    /// Calls the function with the data folder, the size in megabytes and the server's address, and
    /// prints the text it returns.
    /// </summary>
    static void Measure(int fileSize, Func<string, int, string, string> measure)
    {
        string folder = Directory.CreateTempSubdirectory("bench-").FullName, data = Path.Combine(folder, "data"), patches = Path.Combine(folder, "patches");
        try
        {
            Directory.CreateDirectory(Path.Combine(data, "AssetBundles"));
            byte[] content = new byte[fileSize];
            // A fixed seed gives the same files in each run of the bench.
            var random = new Random(1);
            for (int i = 0; i < Files; i++)
            {
                random.NextBytes(content);
                File.WriteAllBytes(Path.Combine(data, "AssetBundles", $"{i}.assetbundle"), content);
            }
            File.WriteAllText(Path.Combine(folder, "update.ini"), "[Setting]\nAppVersion=1.0.0\n");
            File.WriteAllText(Path.Combine(folder, "patch.txt"), "[MD5|Size]\n");
            // Published while the data folder holds only bundles. Its update.ini follows below, as
            // it needs the address of a server that in turn needs the patches.
            Patches.Publish(data, patches);

            using var server = new PatchServer(patches);
            File.WriteAllText(Path.Combine(data, "update.ini"), $"[Setting]\nUpdateInfoUrl={server.Address}/update.txt\n");
            Provided.Register();
            App.Start(new AppOptions { Video = Video.None, PackagedFolder = folder, PersistentFolder = data });
            HttpClient.Establish();
            NetZoneUtility.Instance.curNetZone = NetZone.Public;
            TextWriter console = Console.Out;
            Console.SetOut(TextWriter.Null);    // the log's lines
            // 5000 files of 100,000 bytes are 500 MB. The cast to long keeps the product from
            // overflowing, which would happen from 429,497 bytes a file.
            string result = measure(data, (int)(Files * (long)fileSize / 1_000_000), server.Address);
            Console.SetOut(console);
            Console.WriteLine($"{Files} files with {result}");
            App.Stop();
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Stopwatch timestamps of the latest Update; a first one of 0 means that there has been no
    /// progress yet.
    /// </summary>
    static long _firstProgress, _lastProgress;

    static void Update()
    {
        _firstProgress = 0;
        var holder = new SceneObject("Updater");
        var updater = holder.AddComponent<UpdaterHelper>();
        // Ends the bench on an error, since the loop below waits only for the finish.
        updater.OnError += (_, error) => throw new InvalidOperationException(((UpdaterOnError)error).msg);
        updater.OnChange += (_, _) =>
        {
            _lastProgress = Stopwatch.GetTimestamp();
            if (_firstProgress == 0) _firstProgress = _lastProgress;
        };
        updater.StartUpdater();
        while (!updater.isUpdateFinished)
        {
            App.Step(0.016f);
            // Paces the loop at about 60 frames a second, so loading that advances frame by frame
            // is measured at a game's speed.
            Thread.Sleep(16);
        }
        EngineObject.Destroy(holder);
    }
}
