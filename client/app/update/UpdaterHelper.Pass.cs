/*
 * Walks one pass from the address of the offer to the stored patch version. The offer passes three
 * checks, for its address, the package version and the patch version, before the patch list is
 * loaded and missing files are fetched. A step that stops the pass passes control on by a restart,
 * an event or completion, and BeginUpdate then just ends. The address in use outlives the pass, as
 * do the try count and the final-check flag, which decide how the next one behaves.
 */
using System.Collections;
using System.Text;
using Client;
using Engine;
using Utility;

namespace VTPublic;

// One pass of an update check.
public partial class UpdaterHelper
{
    /// <summary>
    /// UrlRequestTools puts this between a fallback address and the path asked for; the first
    /// request goes without it.
    /// </summary>
    const string FallbackPath = "/update2/b3/";

    /// <summary>
    /// Empty means that the next pass has to look it up again.
    /// </summary>
    string remoteIniUrl = "";
    /// <summary>
    /// Holds until a packaged version is read. An unreadable package therefore counts as 0.0.0, and
    /// an offer of 1.2.0 as a new package.
    /// </summary>
    string localBundleVer = "0.0.0";

    public IEnumerator BeginUpdate()
    {
        // RestartUpdater counts before it starts a pass, so the first one has 1 and begins at
        // once. Repeats wait a second.
        if (tryTimes > 1) yield return new WaitSeconds(1);

        EngineLog.LogWarning("[UpdaterHelper] BeginUpdate");
        yield return null;

        LoadRemoteIniUrl();
        EngineLog.LogWarning("RemoteIniUrl:" + remoteIniUrl);
        if (remoteIniUrl == "")
        {
            HandleError(UpdaterError.LocalLoadRemoteIniUrlError, "LoadRemoteIniUrl failed");
            yield break;
        }

        byte[] answer = [];
        yield return RequestOffer(remoteIniUrl, bytes => answer = bytes);
        // An answer that is no offer stays in place unless the packaged address has a real one.
        // HasMoved deals with it then; only an empty answer ends here.
        if (!IsOffer(answer)) yield return RequestPackagedOffer(bytes => answer = bytes);
        if (answer.Length == 0)
        {
            RestartUpdater("[UpdaterHelper] Request All RemoteIniUrl Failed.", UpdaterError.RequestRemoteIniFailed);
            yield break;
        }
        EngineLog.LogWarning("[UpdaterHelper] LoadRemoteIni");
        yield return null;

        EngineLog.LogWarning($"审核测试  remoteIniData：{Encoding.UTF8.GetString(answer)} ");
        var offer = VTUpdateIni.Of(answer);
        // The order matters: an offer from an outdated address must not be judged by its versions,
        // and a patch number means something only for a fitting package.
        if (HasMoved(offer) || !IsForThisPackage(offer) || !IsNoOlderPatch(offer)) yield break;

        string patchRoot = $"{offer.GetPatchUrl()}/{offer.GetResVersion()}";
        VTUpdateIni? list = null;
        yield return LoadPatchList(patchRoot, loaded => list = loaded);
        // The loader hands over a list only on success, so null ends the pass. The targets below
        // work the same way.
        if (list == null) yield break;

        List<string>? targets = null;
        yield return FindTargets(list, found => targets = found);
        if (targets == null) yield break;

        if (targets.Count > 0)
        {
            yield return WaitForNetwork();
            bool complete = false;
            yield return Download(patchRoot, list, targets, () => complete = true);
            if (!complete) yield break;
        }

        // Stored only after the files are complete. If a pass breaks off earlier, the device keeps
        // its old patch number and the next pass compares again.
        if (!TryToStore("update.ini", () => VTUpdateIni.UpdateResVer(offer.GetResVersion()))) yield break;

        yield return null;
        // The first pass to get here sets the flag and starts another with a fresh count. That one
        // checks everything again, and only then is the player let in or told of a patch for
        // later.
        if (!m_IsFinalCheck)
        {
            ResetTryTime();
            m_IsFinalCheck = true;
            RestartUpdater("[UpdaterHelper] Update finished, final check.", UpdaterError.NoError);
        }
        else if (offer.IsPreDownload())
        {
            OnPreDownload?.Invoke(this, EventArgs.Empty);
        }
        else
        {
            EngineLog.LogWarning("[UpdaterHelper] Ready to start game");
            yield return new WaitSeconds(0.1f);
            CompleteUpdater();
        }
    }

    /// <summary>
    /// On failure the callback does not come, so the caller's variable keeps its value.
    /// </summary>
    static IEnumerator RequestOffer(string address, Action<byte[]> answered) =>
        UrlRequestTools.Request(address, request => answered(request.Bytes), error => EngineLog.LogError($"Request update failed. ({error})"), FallbackPath);

    static bool IsOffer(byte[] answer) => VTUpdateIni.Of(answer).GetRemoteIniUrl() != "";

    /// <summary>A stored address that leads nowhere gives way to the packaged one, if that has an offer.</summary>
    IEnumerator RequestPackagedOffer(Action<byte[]> answered)
    {
        // Only a stored address is replaced. One from a testers' branch normally differs from it
        // and is left alone.
        if (remoteIniUrl != VTUpdateIni.LocalUpdateIni().GetRemoteIniUrl()) yield break;
        if (ReadPackaged(nameof(LoadRemoteIniUrl))?.GetRemoteIniUrl() is not { Length: > 0 } packaged || packaged == remoteIniUrl) yield break;

        yield return RequestOffer(packaged, answer =>
        {
            if (!IsOffer(answer)) return;

            // Changes the address in use along with the stored one, since HasMoved compares the
            // offer with the former.
            StoreAddress(remoteIniUrl = packaged);
            answered(answer);
        });
    }

    static void StoreAddress(string address)
    {
        // Loads the whole document first, so that the patch version and file list survive the
        // saving.
        var local = VTUpdateIni.LocalUpdateIni();
        local.SetRemoteIniUrl(address);
        local.SaveAsLocal();
    }

    /// <summary>Testers' branch comes first, then what a server has told before, then what the package says.</summary>
    void LoadRemoteIniUrl()
    {
        if (remoteIniUrl != "") return;

        string? branch = DevelopmentSetting.Instance.GetUpdateInfoBranch(GetDevelopmentUpdatePlatform());
        if (!string.IsNullOrEmpty(branch))
        {
            remoteIniUrl = $"{BuildSettings.Text("addresses.updateBranches")}{branch}/update.txt";
            EngineLog.LogWarning($"LoadRemoteIniUrl updateInfoBranch:{branch} remoteIniUrl:{remoteIniUrl}");
            return;
        }

        remoteIniUrl = VTUpdateIni.LocalUpdateIni().GetRemoteIniUrl();
        if (remoteIniUrl != "")
        {
            EngineLog.LogWarning("LoadRemoteIniUrl 从本地update.ini加载 remoteIniUrl:" + remoteIniUrl);
            return;
        }

        // Leaves the address empty, which BeginUpdate reports as an error without another try.
        if (ReadPackaged(nameof(LoadRemoteIniUrl)) is not { } packaged) return;

        remoteIniUrl = packaged.GetRemoteIniUrl();
        EngineLog.LogWarning($"LoadRemoteIniUrl 从引擎update.ini加载 {(VTUpdateIni.IsEngineIniInPackage ? "1111" : "2222")} remoteIniUrl:{remoteIniUrl}");
    }

    void LoadLocalBundleVersion()
    {
        if (ReadPackaged(nameof(LoadLocalBundleVersion))?.GetBundleVersion() is { Length: > 0 } version) localBundleVer = version;
    }

    /// <summary>
    /// Null stands for a document that can't be read. Other exceptions go through and break off the
    /// pass, which RunPass then repeats. The reader's name serves only the log.
    /// </summary>
    static VTUpdateIni? ReadPackaged(string reader, string name = "update.ini")
    {
        try
        {
            return VTUpdateIni.Packaged(name);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            EngineLog.LogErrorFormat("[{0}] failed from {1} {2}", reader, VTUpdateIni.IsEngineIniInPackage ? "www" : "path", error.Message);
            return null;
        }
    }

    /// <summary>Whether the offer is to be taken from another address. The next pass does.</summary>
    bool HasMoved(VTUpdateIni offer)
    {
        string old = remoteIniUrl, now = offer.GetRemoteIniUrl();
        if (now == old) return false;

        // Cleared so that LoadRemoteIniUrl does not return early and finds the address just
        // stored.
        remoteIniUrl = "";
        bool stored = now == "" || TryToStore("update.ini", () => StoreAddress(now));    // a log-in page instead of the offer names none
        if (stored) RestartUpdater($"New RemoteIniUrl Updated. Local: {old} Remote: {now}", UpdaterError.RequestNewRemoteUpdateUrl);
        // True even if storing failed: the offer must not be used either way.
        return true;
    }

    /// <summary>Whether its patch can be used. Otherwise the player needs a new package, or has a newer one.</summary>
    bool IsForThisPackage(VTUpdateIni offer)
    {
        EngineLog.LogWarning("[UpdaterHelper] Compare bundleversion");
        LoadLocalBundleVersion();
        string offered = offer.GetBundleVersion();
        if (offered == "")
        {
            RestartUpdater("RemoteBundleVersion is Empty", UpdaterError.RemoteBundleVersionEmpty);
            return false;
        }
        // Version needs two to four numbers with dots: 1.2.3 can be read, 7 or 1.2b can't.
        if (!Version.TryParse(offered, out Version? remote) || !Version.TryParse(localBundleVer, out Version? local))
        {
            RestartUpdater($"The versions {localBundleVer} and {offered} can't be compared", UpdaterError.RemoteBundleVersionEmpty);
            return false;
        }
        EngineLog.LogWarning($"[UpdaterHelper] localBundleVer:{local} remoteBundleVer:{remote}");
        EngineLog.LogWarning($"remote ver: major = {remote.Major}  minor = {remote.Minor}  build = {remote.Build}");
        EngineLog.LogWarning($"local ver: major = {local.Major}  minor = {local.Minor}  build = {local.Build}");

        // Only the first two numbers call for a new package. From 1.2.5, an offer of 1.3.0 does;
        // 1.2.9 passes as a patch, and 1.2.1 or 1.1.9 lets the player in without one.
        if ((remote.Major, remote.Minor).CompareTo((local.Major, local.Minor)) > 0)
        {
            EngineLog.LogWarning("[UpdaterHelper] Try DownLoadNew Bundle");
            if (OnNewBundle == null) return false;

            EngineLog.LogWarning("[UpdaterHelper] Start DownLoad NewBundle URL" + offer.GetAppUrl());
            OnNewBundle(this, new UpdaterOnNewBundle { newBundleVer = offered, appDownloadUrl = offer.GetAppUrl() });
            return false;
        }
        if (remote >= local) return true;

        CompleteUpdater();
        return false;
    }

    bool IsNoOlderPatch(VTUpdateIni offer)
    {
        EngineLog.LogWarning("[UpdaterHelper] Anylise remote ini");
        int local = VTUpdateIni.GetLocalResVersion(), remote = offer.GetResVersion();
        EngineLog.LogFormat("[UpdaterHelper] resver local: {0}, remote {1}", local, remote);
        // A device at patch 12 that is offered 10 keeps its files and finishes. With equal numbers
        // the pass goes on without an event, so the files are still compared with the list.
        if (local > remote)
        {
            CompleteUpdater();
            return false;
        }
        if (local < remote) OnNewPatch?.Invoke(this, new UpdaterOnNewPatch { bundleVersion = localBundleVer, newPatchVer = remote, oldPatchVer = local });
        return true;
    }
}
