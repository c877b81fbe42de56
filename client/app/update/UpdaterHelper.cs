#pragma warning disable CS0067    // events that nothing raises yet
using Engine;

namespace VTPublic;

/// <summary>Brings the patched files up to what the patch server offers. Its events come on the main thread.</summary>
public class UpdaterHelper : Component
{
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

    public void ResetTryTime() { }

    public void StartUpdater() => CompleteUpdater();

    void CompleteUpdater() => OnComplete?.Invoke(this, EventArgs.Empty);

    public void DownloadAndInstallNewApk(string apkUrl) { }

    public void DeleteApkInNeed() { }

    public void Release() { }
}
