/*
 * Gives the update tests a client, a patch server on a folder of its own and an updater whose
 * events are written down as text. A test first calls Offer to put a version and its files into
 * the server's folder, then Update, which runs one check and returns the events in their order.
 * The Asked queue tells which requests that took, and Patched reads what has arrived in the data
 * folder.
 */
using System.Collections.Concurrent;
using System.Text;
using Engine;
using Peers;
using Utility;
using VTPublic;
using VTPublic.WebUtil;

namespace ClientTests;

/// <summary>A client with a patch server of its own.</summary>
public abstract class UpdateTest : RunningClient
{
    protected PatchServer Server { get; }

    /// <summary>The server's folder.</summary>
    protected string Patches { get; }

    /// <summary>What the server was asked, without the method.</summary>
    protected ConcurrentQueue<string> Asked { get; } = new();

    protected UpdaterHelper Updater { get; }

    /// <summary>The updater's events, as "OnError 1002"; progress is left out.</summary>
    protected List<string> Events { get; } = [];

    protected UpdateTest()
    {
        Patches = Path.Combine(Path.GetDirectoryName(Packaged)!, "patches");
        Server = new PatchServer(Patches);
        // Skips the method, the space and the slash: in "GET /update.txt" the space is at 3, so
        // the text from 5 on is kept, "update.txt".
        Server.Asked += request => Asked.Enqueue(request[(request.IndexOf(' ') + 2)..]);
        HttpClient.Establish();
        // The settings are held statically and read again only on request, so a DisableUpdate of
        // an earlier test could last. The zone has to be known too, since in an unknown one the
        // updater asks for nothing.
        DevelopmentSetting.Reload();
        NetZoneUtility.Instance.curNetZone = NetZone.Public;

        // The package names no PatchVersion, which counts as 0, so a first patch is reported as
        // 0-7.
        Write(Packaged, "update.ini", $"[Setting]\nAppVersion=1.5.3\nUpdateInfoUrl={Server.Address}/update.txt\n");
        Write(Packaged, "patch.txt", "[MD5|Size]\n");
        Updater = new SceneObject("Updater").AddComponent<UpdaterHelper>();
        Updater.OnNewBundle += (_, e) => Events.Add($"OnNewBundle {((UpdaterOnNewBundle)e).newBundleVer}");
        Updater.OnNewPatch += (_, e) => Events.Add($"OnNewPatch {((UpdaterOnNewPatch)e).oldPatchVer}-{((UpdaterOnNewPatch)e).newPatchVer}");
        Updater.OnMobileDownloadEnsure += (_, _) => Events.Add("OnMobileDownloadEnsure");
        Updater.OnCloseTipsDialog += (_, _) => Events.Add("OnCloseTipsDialog");
        Updater.OnPreDownload += (_, _) => Events.Add("OnPreDownload");
        Updater.OnComplete += (_, _) => Events.Add("OnComplete");
        Updater.OnError += (_, e) => Events.Add($"OnError {(int)((UpdaterOnError)e).error} {((UpdaterOnError)e).msg}");
    }

    protected sealed class Phone : DeviceFacts
    {
        internal Reachability Network;
        public override Reachability Reachability => Network;
    }

    protected static void Write(string folder, string name, string text)
    {
        string path = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    protected string Patched(string name) => File.ReadAllText(Path.Combine(Persistent, name));

    /// <summary>An entry of a patch list.</summary>
    protected static string Entry(string name, string text) => $"{name}={FileMD5.GetFileMD5(Encoding.UTF8.GetBytes(text))}|{Encoding.UTF8.GetByteCount(text)}\n";

    /// <summary>Offers files as patch 7.</summary>
    protected void Offer(string list, params (string Name, string Text)[] files)
    {
        Offer("1.5.3", 7);
        Write(Patches, "7/patch.txt", "[MD5|Size]\n" + list);
        foreach (var (name, text) in files) Write(Patches, "7/" + name, text);
    }

    /// <summary>
    /// The doubled braces write {server} into the file as it stands, not an address, so that
    /// several servers can offer the same folder. The extra lines still belong to [Setting], as
    /// they come last.
    /// </summary>
    protected void Offer(string package, int patch, string more = "") => Write(Patches, "update.txt",
        $"[Setting]\nAppVersion={package}\nPatchVersion={patch}\nUpdateInfoUrl={{server}}/update.txt\nPatchInfoUrl={{server}}\n{more}");

    /// <summary>Runs a check to its end.</summary>
    protected string Update()
    {
        Events.Clear();
        Updater.StartUpdater();
        // These four events end a check, and only their first word is compared because some carry
        // details. A check that waits for leave to use mobile data has none of them, so such a
        // test must step the client itself.
        StepUntil(() => Events.Any(end => end.Split(' ')[0] is "OnNewBundle" or "OnPreDownload" or "OnComplete" or "OnError"));
        return string.Join(", ", Events);
    }

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
    }
}
