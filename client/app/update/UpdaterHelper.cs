using System.Collections;
using Engine;
using Utility;

namespace VTPublic;

/// <summary>
/// Brings the patched files up to what the patch server offers. A check is a row of passes: each fetches the offer, loads
/// what is missing, and is followed by one that confirms. Failed passes are tried again, a few times. The events come on
/// the main thread.
/// </summary>
public partial class UpdaterHelper : Component
{
    const int MostTries = 5;

    public event EventHandler? OnCloseTipsDialog;
    public event EventHandler? OnMobileDownloadEnsure;
    public event EventHandler? OnChange;
    public event EventHandler? OnNewBundle;
    public event EventHandler? OnNewPatch;
    public event EventHandler? OnError;
    public event EventHandler? OnPreDownload;
    public event EventHandler? OnComplete;
    public event EventHandler? OnDownloadApkFinished;
    public event EventHandler? OnVerifyingApk;
    public event EventHandler? OnVerifyApkFailed;
    public event EventHandler? OnDownloadApkFailed;
    public event EventHandler? OnDownloadApkUpdate;
    public event EventHandler? OnDiskLeak;

    [NotStored] public DownloadNetworkAllowType networkAllowType;
    [NotStored] public bool isUpdateFinished;

    int tryTimes;
    bool m_IsFinalCheck;

    /// <summary>Testers' settings are the same for all platforms.</summary>
    public string GetDevelopmentUpdatePlatform() => "Android";

    public void StartUpdater()
    {
        if (DevelopmentSetting.Instance.IsDisableUpdate(GetDevelopmentUpdatePlatform()))
        {
            CompleteUpdater();
            return;
        }
        if (NetZoneUtility.Instance.curNetZone == NetZone.Unknown)
        {
            EngineLog.LogWarning("当前网段信息未知，暂时不能检查更新，直接进游戏。");
            CompleteUpdater();
            return;
        }
        m_IsFinalCheck = false;
        ResetTryTime();
        RestartUpdater("First Start Game", UpdaterError.NoError);
    }

    public void ResetTryTime() => tryTimes = 0;

    /// <summary>Starts the next pass, or reports the error when there were enough. The pass that calls this has to end.</summary>
    public void RestartUpdater(string reason, UpdaterError error)
    {
        EngineLog.LogWarningFormat("[UpdaterHelper] RestartUpdater for reason: \"{0}\", trytimes: {1}", reason, tryTimes);
        if (++tryTimes < MostTries)
        {
            StartTask(RunPass());
            return;
        }
        EngineLog.LogWarning("[UpdaterHelper] ReStartUpdater time more than 5!!");
        HandleError(error, reason);
    }

    /// <summary>A pass that ends with a fault, such as a file that another program holds, is tried again like the others.</summary>
    IEnumerator RunPass()
    {
        bool whole = false;
        yield return StartTask(Run());
        if (!whole && !isUpdateFinished) RestartUpdater("The pass broke off", UpdaterError.WriteFileFailed);

        IEnumerator Run()
        {
            yield return BeginUpdate();
            whole = true;
        }
    }

    public void HandleError(UpdaterError error, string msg) => OnError?.Invoke(this, new UpdaterOnError { error = error, msg = msg });

    public void CompleteUpdater()
    {
        isUpdateFinished = true;
        OnComplete?.Invoke(this, EventArgs.Empty);
    }

    public void UpdateProgress(ulong curResSize, ulong totalResSize, int totalCount, int finishedCount) =>
        OnChange?.Invoke(this, new UpdaterOnChange { curResSize = curResSize, totalResSize = totalResSize, totalCount = totalCount, finishedCount = finishedCount });
}
