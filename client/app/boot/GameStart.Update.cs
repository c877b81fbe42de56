/*
 * Brings the files of the game up to date before it is entered. StartCheckUpdate runs the steps in
 * order: find the zone, wait for a connection, replace old patches, ready update.ini, then let
 * UpdaterHelper work. The updater reports through events, whose handlers show progress or ask the
 * player. The task itself just polls m_CheckUpdateFinished, which the handlers for completion and
 * for a pre-download set. When all is done it calls the action it was given, except after a
 * pre-download, where the launch ends.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Q7B3.Res;
using Q7B3.UI;
using Utility;
using VTPublic;
using VTPublic.SystemUtil;

namespace Q7B3;

// The way from the launch to files that are up to date.
public partial class GameStart
{
    /// <summary>
    /// Stays false after an error, so UpdateFiles keeps waiting while the player decides whether to
    /// retry.
    /// </summary>
    bool m_CheckUpdateFinished;
    /// <summary>
    /// Tells StartCheckUpdate that the wait ended without the game being ready to enter.
    /// </summary>
    bool m_IsPreDownload;
    UpdaterHelper? m_UpdaterHelper;
    readonly WaitSeconds m_WaitOneSecond = new(1);

    /// <summary>
    /// The action is called once at the end, on the short way without updates too, but not after a
    /// pre-download.
    /// </summary>
    IEnumerator StartCheckUpdate(Action finished)
    {
        if (NetZoneUtility.Instance.curNetZone == NetZone.None) yield return NetZoneUtility.Instance.InitNetZone(null);
        if (AppPublishConfig.config.disableUpdate)
        {
            CopyUpdateIni2PersistentPath();
            finished();
            yield break;
        }
        // The zone XQInner goes on without asking whether the device is online.
        if (NetZoneUtility.Instance.curNetZone != NetZone.XQInner) yield return WaitUntilOnline();
        // Other platforms go straight to the end, without touching update.ini.
        if (App.Options.Platform is PlatformKind.Android or PlatformKind.IPhone or PlatformKind.Windows)
        {
            yield return UpdateFiles();
            if (m_IsPreDownload) yield break;

            yield return null;
            // The helper exists by now, since UpdateFiles creates it in its first step.
            if (App.Options.Platform == PlatformKind.Android) m_UpdaterHelper!.DeleteApkInNeed();
        }
        finished();
    }

    IEnumerator WaitUntilOnline()
    {
        while (!NetworkChecker.Instance.checkOnline)
        {
            // Runs again each second, so the button hides the message only until the next round
            // while the device is still offline.
            ShowSingleSubmitBtnPanel(GetText("C_Gamesatrt_20267"), ClosePanel);
            yield return m_WaitOneSecond;
        }
        ClosePanel();
    }

    IEnumerator UpdateFiles()
    {
        InitUpdateHelper();
        EngineLog.LogWarning("[PreHandle] Replace Persistent Assets...");
        yield return StartTask(ReplacePersistentAssets());    // a task of its own, since the way goes on without it

        // Has to come after the replacement: this step writes the version of the installed package
        // into the kept list, which until now still has the version it was last given.
        CopyUpdateIni2PersistentPath();
        yield return null;

        // The files below are about to change. What is on the screen stays.
        LanguageManager.Instance.ClearTextCache();
        ResManager.Instance.Release(false);

        EngineLog.LogWarning("[PreHandle] Check Update...");
        // The handlers must be attached before this, which InitUpdateHelper has done above; a
        // report without a listener would leave the loop below waiting.
        StartUpdater();
        while (!m_CheckUpdateFinished) yield return null;
    }

    /// <summary>After a new package was installed, its files take the place of those patched for the old one.</summary>
    IEnumerator ReplacePersistentAssets()
    {
        var helper = new NewBundleAssetsHelper
        {
            onUpdateAssetError = error => EngineLog.LogWarning(error.msg),
            onUpdateAsset = done => ShowProgress(GetText("C_Gamesatrt_20276"), Part(done.updatedCount, done.totalCount)),
        };
        // Hands back the helper's own enumerator, so the work begins only when StartTask runs it.
        // Errors on single files are logged and don't end the launch.
        return helper.StartReplace();
    }

    /// <summary>0 while nothing is known of the total.</summary>
    static float Part(double done, double total) => total > 0 ? (float)Math.Clamp(done / total, 0, 1) : 0;

    /// <summary>
    /// Readies the list of what this device has. The first start takes it from the package; later ones only note the
    /// version of the package that is installed now.
    /// </summary>
    static void CopyUpdateIni2PersistentPath()
    {
        EngineLog.LogWarning("[PreHandle] Copy Update.ini...");
        try
        {
            MakeUpdateIni();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.LogErrorFormat("[PreHandle] update.ini can't be used: {0}", error.Message);    // the updater tells the player
        }
    }

    static void MakeUpdateIni()
    {
        // At the first start the folder may be missing; if it exists, the call does nothing.
        Directory.CreateDirectory(App.Options.PersistentFolder);
        VTUpdateIni? packaged = LoadIniFromStreamingAssets("update.ini");
        VTUpdateIni kept;
        if (File.Exists(VTUpdateIni.updateIniPath))
        {
            EngineLog.Log("[PreHandle] PersistentPath 中已经存在 update.ini");
            kept = VTUpdateIni.LocalUpdateIni();
            // If the packaged list can't be read or names no version, the kept list retains the
            // version it has.
            if (packaged?.GetBundleVersion() is { Length: > 0 } version) kept.SetBundleVersion(version);
        }
        else
        {
            VTUpdateIni? files = LoadIniFromStreamingAssets(VTUpdateIni.patchInfoFile);
            if (packaged == null || files == null) return;    // half a list would count as the whole from now on

            kept = packaged;
            // The packaged update.ini brings the general entries and the patch info file brings
            // the list of files; the two together make the first local list.
            kept.SetFiles(files["MD5|Size"]);
        }
        // Reached by both branches, but not after the early return above, so an incomplete first
        // start leaves no file and the next start tries again.
        kept.SaveAsLocal();
    }

    /// <summary>Null if the file can't be read.</summary>
    static VTUpdateIni? LoadIniFromStreamingAssets(string name)
    {
        try
        {
            return VTUpdateIni.Packaged(name);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            // The failure is logged here and turned into null, so each caller decides how to do
            // without the file.
            EngineLog.LogError($"[PreHandle] 加载 streamingAssets UpdateIni 失败{(VTUpdateIni.IsEngineIniInPackage ? "（From www）" : "")}。\n {error.Message}");
            return null;
        }
    }

    void InitUpdateHelper()
    {
        // A second pass must not add another component or attach the handlers twice, or each
        // report would be handled double.
        if (m_UpdaterHelper != null) return;

        m_UpdaterHelper = Owner.AddComponent<UpdaterHelper>();
        m_UpdaterHelper.OnCloseTipsDialog += CloseDialog;
        m_UpdaterHelper.OnMobileDownloadEnsure += AskForMobileData;
        m_UpdaterHelper.OnNewBundle += OfferNewBundle;
        m_UpdaterHelper.OnNewPatch += OnNewPatch;
        m_UpdaterHelper.OnChange += OnPatchProgress;
        m_UpdaterHelper.OnError += OnUpdateError;
        m_UpdaterHelper.OnPreDownload += OnPreDownload;
        m_UpdaterHelper.OnComplete += OnUpdateComplete;
        m_UpdaterHelper.OnDownloadApkFinished += OnDownloadApkFinished;
        m_UpdaterHelper.OnVerifyingApk += OnVerifyingApk;
        m_UpdaterHelper.OnVerifyApkFailed += OnVerifyApkFailed;
        m_UpdaterHelper.OnDownloadApkFailed += OnDownloadApkFailed;
        m_UpdaterHelper.OnDownloadApkUpdate += OnDownloadApkUpdate;
        m_UpdaterHelper.OnDiskLeak += OnDiskLeak;
    }

    void StartUpdater()
    {
        ShowProgress(GetText("C_Gamesatrt_20277"), 0);
        // Done for the first start and for each retry from the error dialog, so a retry begins
        // with a fresh count of tries.
        m_UpdaterHelper!.ResetTryTime();
        m_UpdaterHelper.StartUpdater();
    }

    void AskForMobileData(object? sender, EventArgs e)
    {
        if (m_UpdaterHelper!.networkAllowType == DownloadNetworkAllowType.BothAllow) return;    // the download goes on already

        // Submit allows both kinds of network and the download can go on. Cancel allows Wi-Fi only
        // and leads to a second dialog, whose single button still lets the player change to both.
        ShowConfirmPanel(GetText("C_Gamesatrt_20268"), () => Allow(DownloadNetworkAllowType.BothAllow), () => Allow(DownloadNetworkAllowType.WifiOnly));

        void Allow(DownloadNetworkAllowType networks)
        {
            m_UpdaterHelper.networkAllowType = networks;
            // Must precede the next line, since there is only one dialog and closing it afterwards
            // would hide the new message.
            ClosePanel();
            if (networks == DownloadNetworkAllowType.WifiOnly) ShowSingleSubmitBtnPanel(GetText(WaitsForWifi), () => Allow(DownloadNetworkAllowType.BothAllow));
        }
    }

    void OfferNewBundle(object? sender, EventArgs e)
    {
        var bundle = (UpdaterOnNewBundle)e;
        // The listener doesn't close the dialog, so a player who comes back without the new
        // package can open the address again.
        ShowSingleSubmitBtnPanel(GetText("C_Gamesatrt_20269"), () =>
        {
            EngineLog.LogWarning($"Download Url: {bundle.appDownloadUrl}, Version: {bundle.newBundleVer}");
            Device.OpenAddress(bundle.appDownloadUrl);
        });
    }

    void OnNewPatch(object? sender, EventArgs e)
    {
        var patch = (UpdaterOnNewPatch)e;
        EngineLog.Log($"检测到补丁更新，当前整包版本：{patch.bundleVersion}，当前补丁版本：{patch.oldPatchVer}，新补丁版本：{patch.newPatchVer}");
    }

    void OnPatchProgress(object? sender, EventArgs e)
    {
        var change = (UpdaterOnChange)e;
        // Sizes with up to two decimals, such as "1.5MB" of "12.25MB".
        string done = FormatDownloadSize(change.curResSize, false), total = FormatDownloadSize(change.totalResSize, false);
        ShowProgress($"{GetText("C_Gamesatrt_20278")}（{done}/{total}）", Part(change.curResSize, change.totalResSize));
    }

    void OnUpdateError(object? sender, EventArgs e)
    {
        var failure = (UpdaterOnError)e;
        // A failed write has a text of its own; other errors put their number into a common text,
        // by which a player can report them.
        string message = failure.error == UpdaterError.WriteFileFailed ? GetText("C_Gamesatrt_2001032")
            : string.Format(CultureInfo.InvariantCulture, GetText("C_Gamesatrt_20275"), (int)failure.error);
        ShowRetryPanel(message, retry: () =>
        {
            // Closed before the start, so that an error raised at once by the updater can show its
            // dialog without having it hidden again.
            ClosePanel();
            StartUpdater();
        }, submit: App.Quit);    // without the update there is no way on
        EngineLog.LogError($"更新失败，错误类型：{failure.error}");
        EngineLog.LogError(failure.msg);
    }

    void OnPreDownload(object? sender, EventArgs e)
    {
        // The first flag ends the wait in UpdateFiles, the second keeps StartCheckUpdate from
        // calling its action. The player can then only quit.
        m_CheckUpdateFinished = m_IsPreDownload = true;
        ShowSingleSubmitBtnPanel(GetText("C_Gamesatrt_2000986"), App.Quit);
    }

    void OnUpdateComplete(object? sender, EventArgs e)
    {
        m_CheckUpdateFinished = true;
        // The resources were released before the update, so they are set up again from the files
        // that are there now.
        ResManager.Instance.ReInit();
    }

    // A new client package

    void OnDownloadApkUpdate(object? sender, EventArgs e)
    {
        var package = (UpdateApkDownloadProgress)e;
        float part = Part(package.receivedBytes, package.totalBytes);
        string done = FormatDownloadSize(package.receivedBytes, true), total = FormatDownloadSize(package.totalBytes, true);
        // The cast cuts the percentage off: 5 of 20 bytes show as 25, and 99.9 percent shows as
        // 99. As long as the total is unknown, Part gives 0.
        ShowProgress(string.Format(CultureInfo.InvariantCulture, GetText("C_Gamesatrt_20270"), (int)(part * 100), $"{done}/{total}"), part);
    }

    void OnVerifyingApk(object? sender, EventArgs e) => ShowProgress(GetText("C_Gamesatrt_20273"), 1);

    void OnDownloadApkFinished(object? sender, EventArgs e)
    {
        EngineLog.Log("Download Apk Finished.");
        ShowProgress(GetText("C_Gamesatrt_20271"), 1);
        // Both buttons close the dialog, but only submit starts the installation.
        ShowConfirmPanel(GetText("C_Gamesatrt_20272"), submit: () =>
        {
            ClosePanel();
            Native.InstallApk(((DownloadApkFinished)e).savePath);
        }, cancel: ClosePanel);
    }

    void OnVerifyApkFailed(object? sender, EventArgs e)
    {
        EngineLog.Log("Verify Apk Failed.");
        // A package that failed the check is deleted before the retry, as going on with the same
        // file would keep the bad content.
        ShowApkRetryPanel(GetText("C_Gamesatrt_20274"), (DownloadApkFailed)e, deleteOld: true);
    }

    void OnDownloadApkFailed(object? sender, EventArgs e)
    {
        var failure = (DownloadApkFailed)e;
        EngineLog.Log("Download Apk Failed.");
        ShowApkRetryPanel(GetText("C_Gamesatrt_20264"), failure, deleteOld: false);    // it goes on where it stopped
        EngineLog.LogErrorFormat("Download apk failed. Reason: \n{0}", failure.exception);
    }

    /// <summary>
    /// Submit merely closes the dialog here, while the error dialog for patches quits the game with
    /// the same button.
    /// </summary>
    void ShowApkRetryPanel(string message, DownloadApkFailed failure, bool deleteOld) => ShowRetryPanel(message, retry: () =>
    {
        if (deleteOld) File.Delete(failure.savePath);
        m_UpdaterHelper!.DownloadAndInstallNewApk(failure.url);
        ClosePanel();
    }, submit: ClosePanel);

    /// <summary>
    /// Shares its text with the failed write in OnUpdateError, but lets the player go on after
    /// closing it.
    /// </summary>
    void OnDiskLeak(object? sender, EventArgs e) => ShowSingleSubmitBtnPanel(GetText("C_Gamesatrt_2001032"), ClosePanel);
}
