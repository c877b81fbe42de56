using System.Collections.Concurrent;
using System.Threading.Tasks;
using Engine;
using Utility;

namespace VTPublic;

/// <summary>Loads files of a patch and puts them in place, one after the other, on a thread that waits for no frame.</summary>
sealed class PatchDownload : IDisposable
{
    /// <summary>A list may give too small a size, since only the MD5 counts. But no body goes on for ever.</summary>
    const long SmallestSizeLimit = 16 << 20;

    /// <summary>Takes the file that is being loaded. It moves to its place when it is whole and right.</summary>
    readonly string _part = Path.Combine(App.Options.PersistentFolder, "patch.part");

    readonly CancellationTokenSource _ended = new();
    readonly VTUpdateIni _list;
    readonly Task _work;

    internal PatchDownload(string patchRoot, string channel, VTUpdateIni list, List<string> paths)
    {
        _list = list;
        string query = channel == "" ? "?f=game" : "?f=game&tgid=" + channel;
        _work = Task.Factory.StartNew(() =>
        {
            foreach (string path in paths)
                if (!Load(path, $"{patchRoot}/{path}{query}")) break;
        }, TaskCreationOptions.LongRunning);
    }

    /// <summary>Bytes and requests so far, for the main thread to tell.</summary>
    internal ConcurrentQueue<(long Received, int Attempts)> Progress { get; } = new();

    internal bool Done => _work.IsCompleted;

    (string, UpdaterError)? _failure;

    /// <summary>Once it is done: why not all files are there.</summary>
    internal (string Reason, UpdaterError Error)? Failure => _work.Exception is { } fault ? (fault.GetBaseException().ToString(), UpdaterError.WriteFileFailed) : _failure;

    long _received;
    int _attempts;

    bool Load(string path, string address)
    {
        EngineLog.LogWarning("[UpdaterHelper] Downloading: " + address);
        UrlRequestTools.Block(UrlRequestTools.DownloadFileRequest(address,
            onDownload: request => Progress.Enqueue((_received + request.Received, _attempts)),
            onStartDownload: () => _attempts++,
            onDownloadFinished: request =>
            {
                _received += request.Received;
                PutInPlace(path);
            },
            onRequestFailed: error => _failure = ($"Download failed, url: {address} error: {error}", UpdaterError.DownloadPatchFileFailed),
            urlAppend: "", saveTo: _part, sizeLimit: Math.Max(SmallestSizeLimit, _list.GetFileSize(path))), _ended.Token);
        if (_failure != null) File.Delete(_part);
        return _failure == null;
    }

    /// <summary>A wrong body changes nothing: the old file and its record stay.</summary>
    void PutInPlace(string path)
    {
        try
        {
            VTUpdateIni.VTUpdateFileInfo info = VTUpdateIni.InfoOf(_part);
            string expected = _list.GetFileMD5(path);
            if (info.MD5 != expected)
            {
                _failure = ($"MD5 Do not match {path}, {info.MD5} : {expected}", UpdaterError.MD5NotMatch);
                return;
            }
            PatchedFiles.MakeRoom(path);
            File.Move(_part, PersistentPath.Of(path), overwrite: true);
            VTUpdateIni.AddRecord(path, info);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            _failure = ($"Write file failed, {path}, reason: {error.Message}", UpdaterError.WriteFileFailed);
        }
    }

    /// <summary>Returns when nothing is put in place any more.</summary>
    public void Dispose()
    {
        _ended.Cancel();
        Task.WaitAny(_work);
        _ended.Dispose();
    }
}
