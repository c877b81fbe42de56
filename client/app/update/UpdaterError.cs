/*
 * Gives each cause a fixed number, which travels with a text to RestartUpdater or in
 * PatchDownload.Failure.
 */
namespace VTPublic;

/// <summary>Why an update failed. Players see the number.</summary>
public enum UpdaterError
{
    NoError = 0,
    RequestNewRemoteUpdateUrl = 1,
    LocalLoadRemoteIniUrlError = 1001,
    RequestRemoteIniFailed = 1002,
    RequestRemotePatchIniFailed = 1003,
    LoadRemoteIniFailed = 1004,
    LoadRemotePatchIniFailed = 1005,
    RemoteBundleVersionEmpty = 1006,
    PatchUrlIllegal = 1007,
    GetPatchFileSizeFailed = 1008,
    DownloadPatchFileFailed = 1009,
    /// <summary>
    /// Also covers too little free space and any exception that ends the download thread.
    /// </summary>
    WriteFileFailed = 1010,
    MD5NotMatch = 1011,
}
