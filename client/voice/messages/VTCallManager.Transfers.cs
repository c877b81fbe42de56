/*
 * Moves voice clips between this device and the servers, and remembers in Url2FileMap which
 * address belongs to which file. An upload goes to the plugin under a number, waits in
 * m_RecordEntryMap, and ends when PollTransfers, through UpdateLogic and OnTransferEnded, finds
 * that number reported. A download runs as a routine of its own and goes straight to OnDownloaded.
 * Either success enters the address in the map, has DropOldClips trim the folders and then calls
 * back; a failure first clears the remembered name or address, so that the callback may try again.
 * Polling starts with Init and lasts while m_bIsInitComplated is set.
 */
using System.Collections;
using System.Text;
using Engine;
using static VTPublic.VTCall.VTCallDefine;

namespace VTPublic.VTCall;

// Clips go up through the plugin, and come down by web requests of our own.
public partial class VTCallManager
{
    /// <summary>A clip that is being moved or transcribed.</summary>
    public class RecordEntry
    {
        public int Rid;
        public string Url = "", File = "";
        public Action<bool, string>? DownloadCallback, UploadCallback;
        public Action<int, string, string>? TranslateCallbackWithFilename;
        public byte[]? audioData;
        public ChatChannelType ChannelType;

        public override string ToString() => Url + File;
    }

    const int LargestClip = 1 << 20, LongestDownload = 30;     // bytes, seconds
    const long MostKept = 32 << 20;     // bytes of all clips on this device

    static readonly WaitSeconds NextPoll = new(0.1f);

    /// <summary>The clips that are on this device, by their addresses.</summary>
    public static Dictionary<string, string> Url2FileMap = [];

    /// <summary>
    /// Keyed by Rid. Taking an entry out is what ends a transfer, so a number reported twice finds
    /// nothing the second time.
    /// </summary>
    readonly Dictionary<int, RecordEntry> m_RecordEntryMap = [];
    readonly List<Action<string>> NotifyOnDownloadMap = [];
    readonly StringBuilder _polled = new(1000);
    /// <summary>
    /// Raised before use, so the first transfer gets 10002. Uploads and downloads draw from the
    /// same counter, which keeps their keys in m_RecordEntryMap apart.
    /// </summary>
    int m_iRid = 10001;

    // Against double taps. They are forgotten when the transfer fails, so that it can be tried again.
    string LastUPFileName = "", LastDLURL = "";

    /// <param name="callback">Gets the file of each clip that has come down.</param>
    public void AddNotify(Action<string> callback) => NotifyOnDownloadMap.Add(callback);

    public void RemoveNotify(Action<string> callback) => NotifyOnDownloadMap.Remove(callback);

    public void ClearNotify() => NotifyOnDownloadMap.Clear();

    public void ClearUrlToFileMap()
    {
        Url2FileMap.Clear();
        // Otherwise the last address would still count as a repeat, though its file is no longer
        // known.
        LastDLURL = "";
    }

    /// <param name="callback">Gets each address that led to it.</param>
    void ForgetFile(string file, Action<string>? callback)
    {
        // Two addresses can lead to one file, since FileNameIn keeps only the last part: a/12.amr
        // and b/12.amr are both saved as 12.amr. The keys are copied first because the callback
        // and Forget may change the map during the loop.
        foreach (string url in Url2FileMap.Where(known => known.Value == file).Select(known => known.Key).ToArray())
        {
            callback?.Invoke(url);
            Forget(url);
        }
        File2TranslateMap.Remove(file);
    }

    void Forget(string url)
    {
        Url2FileMap.Remove(url);
        if (LastDLURL == url) LastDLURL = "";
    }

    /// <summary>The same file twice in a row is ignored, without a callback.</summary>
    public void UploadRecordCall(string file, ChatChannelType chatchannelType, Action<bool, string>? callback)
    {
        if (!m_bIsInitComplated) return;

        // LastUPFileName starts out empty, so an empty name must be let through here; Upload then
        // answers it with false instead of dropping it as a repeat.
        if (file is not (null or "") && file == LastUPFileName) m_logger.Info("{0}与上次上传时文件名相同，已忽略", file);
        else Upload(LastUPFileName = file ?? "", chatchannelType, callback);
    }

    /// <param name="callback">Gets the clip's address.</param>
    public void Upload(string file, ChatChannelType chatchannelType, Action<bool, string>? callback)
    {
        if (string.IsNullOrEmpty(file))
        {
            callback?.Invoke(false, "");
            return;
        }
        if (chatchannelType is not (ChatChannelType.CCT_PERSON or ChatChannelType.CCT_GROUP)) return;

        var entry = new RecordEntry { Rid = ++m_iRid, File = file, UploadCallback = callback, ChannelType = chatchannelType };
        string server = IsInnerNet ? WlanDisEnableAudioServerIP : "https://" + WlanEnableAudioServerIP;
        // 0 only means that the plugin has taken the job; its end comes later, by polling, under
        // the same Rid. Another status ends the upload here, before it is registered.
        int status = VoiceEngineApiWrap.UploadAudioWrap(entry.Rid, file, m_iUid, server, chatchannelType == ChatChannelType.CCT_PERSON ? "pp" : "gp");
        if (status != 0)
        {
            FailUpload(entry, status);
            return;
        }

        m_logger.Info("上传录音 rid :" + entry.Rid + "|" + entry);
        m_RecordEntryMap[entry.Rid] = entry;
    }

    void FailUpload(RecordEntry entry, int status)
    {
        // Compared first, because a newer upload may have put its own name there meanwhile.
        if (LastUPFileName == entry.File) LastUPFileName = "";
        m_logger.Info("上传录音失败!" + status);
        Tell(() => entry.UploadCallback?.Invoke(false, ""));
    }

    /// <summary>A callback that fails must not end the routine that serves all others.</summary>
    static void Tell(Action callback)
    {
        try { callback(); }
        catch (Exception error) { m_logger.Exception(error); }
    }

    IEnumerator PollTransfers()
    {
        m_logger.Info("下载轮询逻辑注册 " + m_bIsInitComplated);
        while (m_bIsInitComplated)
        {
            yield return NextPoll;
            // Playing counts too, because UpdateLogic also drives the plugin's Update.
            if (VoiceEngineApiWrap.Transfers > 0 || sPlayingFile != "") UpdateLogic();    // each call of the plugin leaves garbage
        }
        m_logger.Info("释放下载轮询逻辑");
    }

    void UpdateLogic()
    {
        // Takes one ended transfer per round at most, so three that end together need three
        // rounds, about 0.3 seconds.
        if (VoiceEngineApiWrap.PollLoadTaskWrap(out int type, out int request, out int error, _polled.Clear(), _polled.Capacity) == 0 && type > 0)
            OnTransferEnded(type, request, error, _polled.ToString());
        VoiceEngineApiWrap.Update(Clock.Delta);
    }

    void OnTransferEnded(int type, int request, int error, string text)
    {
        const int Download = 1, Upload = 2;

        if (type is not (Download or Upload)) m_logger.Info("PollLoadTaskWrap 未知任务!");
        else if (!m_RecordEntryMap.Remove(request, out RecordEntry? entry)) m_logger.Warning("Nobody waits for transfer {0}", request);
        else if (type == Upload) OnUploaded(entry, error, text);
        else OnDownloaded(entry, error >= 0, text);
    }

    void OnUploaded(RecordEntry entry, int error, string url)
    {
        m_logger.Info("上传PollLoadTaskWrap rid :" + entry.Rid + "|" + entry);
        if (error < 0)
        {
            FailUpload(entry, error);
            return;
        }

        m_logger.Info("Url2FileMap " + Url2FileMap.Count);
        Url2FileMap.TryAdd(url, entry.File);
        DropOldClips();
        Tell(() => entry.UploadCallback?.Invoke(true, url));
        m_logger.Info("上传文件成功: " + url);
    }

    /// <summary>The same address twice in a row is ignored, without a callback.</summary>
    /// <param name="callback">Gets the clip's file.</param>
    public void DownloadRecordCall(string url, ChatChannelType chatchannelType, Action<bool, string>? callback)
    {
        if (!m_bIsInitComplated) return;

        if (FileNameIn(url) is not { } name) callback?.Invoke(false, "");
        else if (url == LastDLURL) m_logger.Info("{0}与上次下载时URL相同，已忽略", url);
        else
        {
            var entry = new RecordEntry { Rid = ++m_iRid, Url = LastDLURL = url, DownloadCallback = callback, ChannelType = chatchannelType };
            m_logger.Info("下载录音 rid :" + entry.Rid + "|" + entry);
            m_RecordEntryMap[entry.Rid] = entry;
            StartTask(Download(entry, Path.Combine(m_sDownloadPath, name)));
        }
    }

    /// <summary>Addresses come from other players. Null unless it is one of the web, and ends in a plain name that stays in its folder on any system.</summary>
    static string? FileNameIn(string? url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address) || address.Scheme is not ("http" or "https")) return null;

        // Cut from the raw address: .../voice/12.amr?key=5 gives 12.amr. One that ends in a slash
        // gives an empty name and is refused below.
        string name = url.Split('?', '#')[0].Split('/')[^1];
        // The ban on a final dot also turns away . and .. as names.
        return name.Length is > 0 and <= 200 && name[^1] != '.' && !name.Any(letter => letter <= ' ' || "\\:*\"<>|".Contains(letter)) ? name : null;
    }

    IEnumerator Download(RecordEntry entry, string file)
    {
        using var request = new WebRequest("GET", entry.Url) { TimeLimit = LongestDownload, SizeLimit = LargestClip };
        request.Send();
        yield return request;

        m_logger.Info("responsecode = " + request.Status + " error msg " + request.Error);
        // Only a 200 without an error and with content is written, off the calling thread. A
        // failed write ends the task without success, so a full disk is reported like a failed
        // request; with no task at all the wait below is skipped.
        Task? saving = request is { Status: 200, Error: "", Bytes: { Length: > 0 } clip } ? Task.Run(() => File.WriteAllBytes(file, clip)) : null;
        while (saving is { IsCompleted: false }) yield return null;

        m_RecordEntryMap.Remove(entry.Rid);
        OnDownloaded(entry, saving is { IsCompletedSuccessfully: true }, file);
    }

    void OnDownloaded(RecordEntry entry, bool saved, string file)
    {
        m_logger.Info("下载PollLoadTaskWrap rid :" + entry.Rid + "|" + entry);
        if (saved)
        {
            // Entered before the callbacks run, so they can already look the address up. A known
            // address keeps its earlier file.
            Url2FileMap.TryAdd(entry.Url, file);
            DropOldClips();
        }
        else if (LastDLURL == entry.Url) LastDLURL = "";

        Tell(() => entry.DownloadCallback?.Invoke(saved, file));
        // A copy is walked, so a listener may remove itself when called.
        if (saved)
            foreach (Action<string> listener in NotifyOnDownloadMap.ToArray()) Tell(() => listener(file));
        m_logger.Info((saved ? "下载文件成功: " : "下载文件失败: ") + file);
    }

    /// <summary>With their transcripts. Whoever wants one again fetches it anew.</summary>
    void DropOldClips() => Disk.Later(() =>
    {
        try
        {
            // Running size, newest clip first. With clips of 20, 10 and 5 MiB the sums are 20, 30
            // and 35, so the third goes, and whatever is older goes with it, however small.
            long kept = 0;
            string[] old = [.. Directory.GetFiles(m_sVtaPath).Concat(Directory.GetFiles(m_sDownloadPath))
                .OrderByDescending(File.GetLastWriteTimeUtc).SkipWhile(file => (kept += new FileInfo(file).Length) <= MostKept)];
            foreach (string file in old)
            {
                File.Delete(file);
                File.Delete(TranscriptFileOf(file));
            }
            if (old.Length > 0) App.Post(() => Array.ForEach(old, file => ForgetFile(file, null)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            m_logger.Warning("Old clips stay: {0}", error.Message);
        }
    });
}
