/*
 * Runs as a coroutine from StartReplace: it finds the address of the remote ini, compares the
 * packaged version with the recorded one, then loads the remote ini and, through it, the patch
 * list. Only with both at hand does it delete files and copy packaged ones over those that are
 * left, one per frame. The steps hand their results on in the m_ fields, so each needs the one
 * before it to have succeeded. Expected failures go to HandleError, which sets m_IsError and tells
 * the listener; callers then stop on that flag or on a false or null result.
 */
using System.Collections;
using Engine;
using VTPublic;

namespace Utility;

public class NewBundleAssetErrorData
{
    public string msg = "";
}

public class UpdateFileData
{
    /// <summary>
    /// Counts the files that have had their turn, including those that the package lacks or that
    /// could not be written.
    /// </summary>
    public int updatedCount;
    /// <summary>
    /// Can be 0, and then a single report of 0 out of 0 comes, so a listener must not divide by it
    /// unchecked.
    /// </summary>
    public int totalCount;
}

/// <summary>
/// After a new client package was installed, lays its files over the patched ones of the old package and deletes those
/// that are in use no more. What the package lacks stays until the updater looks at it.
/// </summary>
public class NewBundleAssetsHelper
{
    public Action<NewBundleAssetErrorData>? onUpdateAssetError;
    public Action<UpdateFileData>? onUpdateAsset;

    Version? m_StreamingVersion;
    Version? m_PersistentVersion;
    string m_RemoteIniUrl = "";
    VTUpdateIni? m_RemoteIni;
    VTUpdateIni? m_RemotePatchIni;
    /// <summary>
    /// Nothing sets it back, so a further run needs a new helper. A failed delete or copy sets it
    /// too, but it is read only after the two requests, so the remaining files still get their
    /// turn.
    /// </summary>
    bool m_IsError;

    /// <summary>Changes nothing unless the package is newer than the one that update.ini names.</summary>
    public IEnumerator StartReplace()
    {
        var local = VTUpdateIni.LocalUpdateIni();
        LoadRemoteIniUrl(local);
        if (m_RemoteIniUrl == "" || !InitBundleVersion(local)) yield break;

        EngineLog.LogWarning($"[ReplaceNewBundleAsset] Bundle Version. Streaming: {m_StreamingVersion} Persistent: {m_PersistentVersion}");
        if (m_StreamingVersion > m_PersistentVersion) yield return ReplacePersistentDataPathAssets();
    }

    void LoadRemoteIniUrl(VTUpdateIni local)
    {
        m_RemoteIniUrl = local.GetRemoteIniUrl();
        // The package is asked only if update.ini names no address. If that fails as well, the
        // address stays empty and StartReplace ends.
        if (m_RemoteIniUrl == "" && ReadPackaged(error => $"Load RemoteIniUrl failed from {(VTUpdateIni.IsEngineIniInPackage ? "www" : "path")}. {error.Message}") is { } packaged)
            m_RemoteIniUrl = packaged.GetRemoteIniUrl();
    }

    /// <summary>
    /// Calls describe only after a failure, so the text can depend on what is on the disk at that
    /// moment. Exceptions of other kinds pass through to the caller.
    /// </summary>
    VTUpdateIni? ReadPackaged(Func<Exception, string> describe)
    {
        try
        {
            return VTUpdateIni.Packaged("update.ini");
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            HandleError(describe(error));
            return null;
        }
    }

    bool InitBundleVersion(VTUpdateIni local)
    {
        EngineLog.LogWarning("[ReplaceNewBundleAsset] Init Bundle Version...");
        string old = local.GetBundleVersion(), path = VTUpdateIni.engineIniPath;
        if (old == "") return false;    // the first start

        if (ReadPackaged(error => VTUpdateIni.IsEngineIniInPackage ? $"GetEngineIniFile \"{path}\" with WWW error: {error.Message}"
            : File.Exists(path) ? error.Message : $"GetEngineIniFile \"{path}\" error: {path} do not exist") is not { } packaged) return false;

        string now = packaged.GetBundleVersion();
        if (now == "") return HandleError("Get Engine Bundle Version Failed.");
        // Versions compare number by number, so 1.10 is newer than 1.9, while a lone "5" does not
        // parse. HandleError answers false, so the result is true only if both texts parse.
        return Version.TryParse(now, out m_StreamingVersion) && Version.TryParse(old, out m_PersistentVersion) || HandleError($"The versions {now} and {old} can't be compared");
    }

    IEnumerator ReplacePersistentDataPathAssets()
    {
        yield return RequestRemoteIni();
        yield return null;
        if (m_IsError) yield break;

        yield return RequestRemotePatchIni();
        yield return null;
        if (m_IsError) yield break;

        // Files that the list names but the data folder lacks are left out: of 5 listed files with
        // 3 present, 3 are kept, replaced and counted.
        string[] cached = [.. m_RemotePatchIni!.GetFiles().Where(path => File.Exists(PersistentPath.Of(path)))];
        DeleteOutDateFile([.. cached.Select(PersistentPath.Of)]);
        // Has to come before the loop, in which ReplaceAsset adds a record per file. If it fails,
        // no file is replaced, but the deletions have already happened.
        if (!Try(VTUpdateIni.BeginRecords)) yield break;

        OnProgressUpdate(0, cached.Length);
        for (int i = 0; i < cached.Length; i++)
        {
            ReplaceAsset(cached[i]);
            OnProgressUpdate(i + 1, cached.Length);
            yield return null;
        }
    }

    IEnumerator RequestRemoteIni()
    {
        using WebRequest request = UrlRequestTools.NewRequest("GET", m_RemoteIniUrl);
        request.Send();
        yield return request;

        if (request.Error != "")
        {
            HandleError($"GetUrl {request.Address} failed for {request.Error}");
            yield break;
        }
        m_RemoteIni = VTUpdateIni.Of(request.Bytes);
        // The ini has to name the very address it was loaded from; otherwise the run ends before
        // anything is deleted.
        if (m_RemoteIni.GetRemoteIniUrl() != m_RemoteIniUrl) HandleError("RemoteIni Url Different");
    }

    IEnumerator RequestRemotePatchIni()
    {
        string patchRoot = $"{m_RemoteIni!.GetPatchUrl()}/{m_RemoteIni.GetResVersion()}";
        // With an empty patch address and version 12 the root would be "/12", which is refused
        // here before a request is made.
        if (!patchRoot.StartsWith("http", StringComparison.Ordinal))
        {
            HandleError($"Not leagal rootPatchUrl: {patchRoot}");
            yield break;
        }
        using WebRequest request = UrlRequestTools.NewRequest("GET", $"{patchRoot}/{VTUpdateIni.patchInfoFile}");
        request.Send();
        yield return request;

        if (request.Error != "")
        {
            HandleError($"GetUrl {request.Address} failed for {request.Error}");
            yield break;
        }
        try
        {
            m_RemotePatchIni = PatchedFiles.ReadList(request.Bytes);
            // ReadList has already taken the settings files out, so a list that names nothing else
            // counts as empty, too. The caller stops on m_IsError.
            if (m_RemotePatchIni.GetFiles().Length == 0) HandleError("The patch list is empty");    // all would be deleted
        }
        catch (InvalidDataException error)
        {
            HandleError(error.Message);
        }
    }

    /// <param name="keepList">Full paths.</param>
    void DeleteOutDateFile(HashSet<string> keepList)
    {
        EngineLog.LogWarning("[ReplaceNewBundleAsset] Start Delete OutDate file...");
        // Folders that do not exist are dropped first, since Directory.GetFiles throws on them.
        foreach (string folder in PatchedFiles.Folders.Select(PersistentPath.Of).Where(Directory.Exists))
        {
            foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            {
                // Paths are compared by their exact text, so the keep list has to be written the
                // way GetFiles returns them. IsOwn knows only forward slashes: PubData\ini\a
                // becomes PubData/ini/a and is spared.
                if (keepList.Contains(file) || PatchedFiles.IsOwn(Path.GetRelativePath(PersistentPath.Root, file).Replace('\\', '/'))) continue;

                EngineLog.LogWarning($"[ReplaceNewBundleAsset] Delete OutDate File: {file}...");
                Try(() => File.Delete(file));
            }
        }
    }

    void ReplaceAsset(string relativePath)
    {
        EngineLog.LogWarning("[ReplaceNewBundleAsset] Replace " + relativePath);
        if (!PackagedFiles.HasFile(relativePath)) return;

        Try(() =>
        {
            using Stream packaged = PackagedFiles.OpenRead(relativePath);
            string path = PersistentPath.Of(relativePath);
            Disk.Replace(path, packaged.CopyTo);
            // Comes after the copy and describes the file as it now lies on the disk. If the copy
            // throws, no record is added for it.
            VTUpdateIni.AddRecord(relativePath, VTUpdateIni.InfoOf(path));
        });
    }

    /// <summary>One file that fails does not keep the others from their turn.</summary>
    bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return HandleError($"Write File Failed. Error: {error}");
        }
    }

    /// <summary>Answers false.</summary>
    bool HandleError(string msg)
    {
        // Set before the listener is called, which happens at once and may happen several times in
        // a run, once for each file that fails.
        m_IsError = true;
        onUpdateAssetError?.Invoke(new NewBundleAssetErrorData { msg = msg });
        return false;
    }

    void OnProgressUpdate(int updatedCount, int totalCount) => onUpdateAsset?.Invoke(new UpdateFileData { updatedCount = updatedCount, totalCount = totalCount });
}
