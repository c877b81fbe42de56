using System.Collections.Concurrent;
using Engine;
using Utility;

namespace VTPublic;

/// <summary>Loads files of a patch and puts them in place, one after the other, on a thread that waits for no frame.</summary>
sealed class PatchDownload : IDisposable
{
    /// <summary>A list may give too small a size, since only the MD5 counts. But no body goes on for ever.</summary>
    const long SmallestSizeLimit = 16 << 20;

    /// <summary>Smaller files are checked in memory, which spares reading them back.</summary>
    const long SmallestStreamed = 1 << 20;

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
            using TextWriter records = VTUpdateIni.OpenRecords();
            foreach (string path in paths)
                if (!Load(path, $"{patchRoot}/{path}{query}", records)) break;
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

    bool Load(string path, string address, TextWriter records)
    {
        long size = _list.GetFileSize(path);
        EngineLog.LogWarning("[UpdaterHelper] Downloading: " + address);
        UrlRequestTools.Block(UrlRequestTools.DownloadFileRequest(address,
            onDownload: request => Progress.Enqueue((_received + request.Received, _attempts)),
            onStartDownload: () => _attempts++,
            onDownloadFinished: request =>
            {
                _received += request.Received;
                PutInPlace(path, request.SaveTo == null ? request.Bytes : null, records);
            },
            onRequestFailed: error => _failure = ($"Download failed, url: {address} error: {error}", UpdaterError.DownloadPatchFileFailed),
            urlAppend: "", saveTo: size < SmallestStreamed ? null : _part, sizeLimit: Math.Max(SmallestSizeLimit, size)), _ended.Token);
        if (_failure != null) File.Delete(_part);
        return _failure == null;
    }

    /// <summary>A wrong body changes nothing: the old file and its record stay.</summary>
    /// <param name="body">Null if it is in the file already.</param>
    void PutInPlace(string path, byte[]? body, TextWriter records)
    {
        try
        {
            VTUpdateIni.VTUpdateFileInfo info = body == null ? VTUpdateIni.InfoOf(_part) : new() { MD5 = FileMD5.GetFileMD5(body), fileSize = body.Length };
            string expected = _list.GetFileMD5(path);
            if (info.MD5 != expected)
            {
                _failure = ($"MD5 Do not match {path}, {info.MD5} : {expected}", UpdaterError.MD5NotMatch);
                return;
            }
            if (body != null) File.WriteAllBytes(_part, body);
            PatchedFiles.MakeRoom(path);
            File.Move(_part, PersistentPath.Of(path), overwrite: true);
            records.Write(VTUpdateIni.Record(path, info));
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
