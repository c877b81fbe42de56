using System.Collections;
using Engine;
using Utility;
using Utility.Android;

namespace VTPublic;

// The files of a patch: which of them are missing, and how they come.
public partial class UpdaterHelper
{
    /// <param name="loaded">Comes only if the list can be used.</param>
    IEnumerator LoadPatchList(string patchRoot, Action<VTUpdateIni> loaded)
    {
        if (!patchRoot.StartsWith("http", StringComparison.Ordinal))
        {
            RestartUpdater($"Not leagal rootPatchUrl: {patchRoot}", UpdaterError.PatchUrlIllegal);
            yield break;
        }
        yield return UrlRequestTools.Request($"{patchRoot}/{VTUpdateIni.patchInfoFile}", request =>
        {
            EngineLog.LogWarning("[UpdaterHelper] LoadPatchIni");
            try
            {
                loaded(PatchedFiles.ReadList(request.Bytes));
            }
            catch (InvalidDataException error)
            {
                RestartUpdater(error.Message, UpdaterError.LoadRemotePatchIniFailed);
            }
        }, _ => RestartUpdater($"GetUrl {patchRoot} failed", UpdaterError.RequestRemotePatchIniFailed), "");
    }

    /// <summary>Reads all files anew, with all cores, while the frames go on.</summary>
    /// <param name="found">Comes only if the pass can go on.</param>
    IEnumerator FindTargets(VTUpdateIni list, Action<List<string>> found)
    {
        string[] paths = list.GetFiles(), hashes = new string[paths.Length];
        var local = VTUpdateIni.LocalUpdateIni();
        bool changed = TakePackaged(local, paths);
        Task hashing = Task.Run(() => Parallel.For(0, paths.Length, i => hashes[i] = ReadMD5(local, paths[i])));
        while (!hashing.IsCompleted) yield return null;

        List<string> targets = [], unrecorded = [];
        for (int i = 0; i < paths.Length; i++)
        {
            string expected = list.GetFileMD5(paths[i]);
            if (hashes[i] != expected)
            {
                targets.Add(paths[i]);
                EngineLog.LogWarning($"[UpdaterHelper] Add to download: {paths[i]}, Size: {list.GetFileSize(paths[i])}");
                EngineLog.LogWarning($"[UpdaterHelper] LocalMD5: {hashes[i]}, RemoteMD5: {expected}");
            }
            else if (local.GetFileMD5(paths[i]) != expected) unrecorded.Add(paths[i]);    // the game ended in between
        }
        if (!changed && unrecorded.Count == 0 || TryToStore("update.ini", Record)) found(targets);

        void Record()
        {
            foreach (string path in unrecorded) local.UpdateFile(path, PersistentPath.Of(path));
            local.SaveAsLocal();
        }
    }

    /// <summary>What is not in the data folder comes from the package, whatever was recorded for an older one.</summary>
    static bool TakePackaged(VTUpdateIni local, string[] paths)
    {
        if (ReadPackaged(nameof(TakePackaged), VTUpdateIni.patchInfoFile) is not { HasFileList: true } packaged) return false;

        bool changed = false;
        foreach (string path in paths)
            if (!File.Exists(PersistentPath.Of(path))) changed |= local.TakeFile(path, packaged);
        return changed;
    }

    /// <summary>A file that can't be read counts as wrong, so that it is replaced.</summary>
    string ReadMD5(VTUpdateIni local, string path)
    {
        try
        {
            return GetPersistentFileMD5(local, path);
        }
        catch (IOException error)
        {
            EngineLog.LogWarning(error.Message);
            return "";
        }
    }

    /// <summary>Of a file that is not in the data folder, what is recorded.</summary>
    public string GetPersistentFileMD5(VTUpdateIni localIni, string relativePath)
    {
        string path = PersistentPath.Of(relativePath);
        return File.Exists(path) ? FileMD5.GetFileMD5(path) : localIni.GetFileMD5(relativePath);
    }

    /// <summary>Asks before mobile data is used. Without leave it waits for Wi-Fi.</summary>
    IEnumerator WaitForNetwork()
    {
        NetworkChecker network = NetworkChecker.Instance;
        if (!network.checkMobileState) yield break;

        OnMobileDownloadEnsure?.Invoke(this, EventArgs.Empty);
        while (networkAllowType != DownloadNetworkAllowType.BothAllow && !network.checkWifiState) yield return null;
        if (networkAllowType != DownloadNetworkAllowType.BothAllow) OnCloseTipsDialog?.Invoke(this, EventArgs.Empty);
    }

    /// <param name="complete">Comes only if all files are there.</param>
    IEnumerator Download(string patchRoot, VTUpdateIni list, List<string> targets, Action complete)
    {
        EngineLog.LogWarning("[UpdaterHelper] Begin download");
        m_IsFinalCheck = false;
        UpdateProgress(0, 0, targets.Count, 0);
        yield return null;

        long total = 0, free = new DriveInfo(App.Options.PersistentFolder).AvailableFreeSpace;
        foreach (string path in targets)
        {
            long size = Math.Max(0, list.GetFileSize(path));
            if (size > free - total)
            {
                RestartUpdater($"There is no room for {path} with {size} bytes", UpdaterError.WriteFileFailed);
                yield break;
            }
            total += size;
        }
        if (!TryToStore("update.ini", VTUpdateIni.BeginRecords)) yield break;

        using var download = new PatchDownload(patchRoot, AndroidChannelTools.GetChannel(), list, targets);
        while (true)
        {
            bool done = download.Done;
            while (download.Progress.TryDequeue(out (long Received, int Attempts) step)) UpdateProgress((ulong)step.Received, (ulong)total, targets.Count, step.Attempts);
            if (done) break;

            yield return null;
        }
        if (download.Failure is var (reason, error)) RestartUpdater(reason, error);
        else complete();
    }

    bool TryToStore(string path, Action store)
    {
        try
        {
            store();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            RestartUpdater($"Write file failed, {path}, reason: {error.Message}", UpdaterError.WriteFileFailed);
            return false;
        }
    }
}
