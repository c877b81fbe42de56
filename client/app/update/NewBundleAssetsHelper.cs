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
    public int updatedCount;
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
    bool m_IsError;

    /// <summary>Changes nothing unless the package is newer than the one that update.ini names.</summary>
    public IEnumerator StartReplace()
    {
        VTUpdateIni local = VTUpdateIni.LocalUpdateIni();
        if (local.GetBundleVersion() == "" || !InitBundleVersion(local)) yield break;

        EngineLog.LogWarning($"[ReplaceNewBundleAsset] Bundle Version. Streaming: {m_StreamingVersion} Persistent: {m_PersistentVersion}");
        if (m_StreamingVersion > m_PersistentVersion && m_RemoteIniUrl != "") yield return ReplacePersistentDataPathAssets();
    }

    bool InitBundleVersion(VTUpdateIni local)
    {
        EngineLog.LogWarning("[ReplaceNewBundleAsset] Init Bundle Version...");
        VTUpdateIni packaged;
        try
        {
            packaged = VTUpdateIni.Packaged("update.ini");
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return HandleError($"GetEngineIniFile \"{VTUpdateIni.engineIniPath}\" error: {error.Message}");
        }
        if (packaged.GetBundleVersion() == "") return HandleError("Get Engine Bundle Version Failed.");
        if (!Version.TryParse(packaged.GetBundleVersion(), out m_StreamingVersion) || !Version.TryParse(local.GetBundleVersion(), out m_PersistentVersion))
            return HandleError($"The versions {packaged.GetBundleVersion()} and {local.GetBundleVersion()} can't be compared");

        m_RemoteIniUrl = local.GetRemoteIniUrl() is { Length: > 0 } url ? url : packaged.GetRemoteIniUrl();
        return true;
    }

    IEnumerator ReplacePersistentDataPathAssets()
    {
        yield return RequestRemoteIni();
        yield return null;
        if (m_IsError) yield break;

        yield return RequestRemotePatchIni();
        yield return null;
        if (m_IsError) yield break;

        string[] cached = [.. m_RemotePatchIni!.GetFiles().Where(path => File.Exists(PersistentPath.Of(path)))];
        DeleteOutDateFile([.. cached.Select(PersistentPath.Of)]);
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
        if (m_RemoteIni.GetRemoteIniUrl() != m_RemoteIniUrl) HandleError("RemoteIni Url Different");
    }

    IEnumerator RequestRemotePatchIni()
    {
        string patchRoot = $"{m_RemoteIni!.GetPatchUrl()}/{m_RemoteIni.GetResVersion()}";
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
        foreach (string folder in PatchedFiles.Folders.Select(PersistentPath.Of).Where(Directory.Exists))
        {
            foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            {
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
            FileWriter.Replace(path, packaged.CopyTo);
            VTUpdateIni.UpdateFileInfo(relativePath, path);
        });
    }

    /// <summary>One file that fails does not keep the others from their turn.</summary>
    void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            HandleError($"Write File Failed. Error: {error}");
        }
    }

    /// <summary>Answers false.</summary>
    bool HandleError(string msg)
    {
        m_IsError = true;
        onUpdateAssetError?.Invoke(new NewBundleAssetErrorData { msg = msg });
        return false;
    }

    void OnProgressUpdate(int updatedCount, int totalCount) => onUpdateAsset?.Invoke(new UpdateFileData { updatedCount = updatedCount, totalCount = totalCount });
}
