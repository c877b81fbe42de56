using System.Collections;
using Engine;

namespace VTPublic.WebUtil;

/// <summary>Downloads files one after the other. Each grows beside its target, and takes that place only when it is whole.</summary>
public class PubHttpDownload : Component
{
    const int SecondsOfSilence = 30;
    const long LargestFile = 256 << 20;

    struct DownloadItem
    {
        public WebRequest request;
        public Action<string>? finishCallback;
        public Action<string, string>? failedCallback;
        public Action? allFinishCallback;
        public string sFilename;
        public string sDesPath;
        public string? sFiletype;
    }

    static readonly Queue<DownloadItem> qDownLoadList = [];
    static SceneObject? HttpDLRoot;

    /// <summary>What is queued waits until this has run.</summary>
    public static void Establish()
    {
        if (HttpDLRoot != null) return;

        HttpDLRoot = new SceneObject("HttpDownloadGO") { KeepOverLoads = true };
        HttpDLRoot.AddComponent<PubHttpDownload>();
    }

    /// <param name="finishCallback">Gets the name of each file that has come.</param>
    /// <param name="allFinishCallback">Runs if the queue is empty after one of these files.</param>
    /// <param name="failedCallback">Gets the name and the error of each that has not.</param>
    /// <param name="sDesPath">A folder; a relative one lies in the persistent data folder.</param>
    /// <param name="sFiletype">An ending to add, without the dot.</param>
    /// <param name="fileNameList">A file without a name here takes the end of its address.</param>
    /// <param name="headerList">For each address, lines of "Name: value".</param>
    public static void DownLoadByQueue(List<string> downloadUrlList, Action<string>? finishCallback, Action? allFinishCallback, Action<string, string>? failedCallback,
        string sDesPath, string? sFiletype = null, List<string?>? fileNameList = null, List<string?>? headerList = null)
    {
        if (fileNameList != null && fileNameList.Count != downloadUrlList.Count)
            EngineLog.LogError("Not all DownloadItem are set fileName, plz check fileNameList and DownloadUrlList's Count");
        if (headerList != null && headerList.Count != downloadUrlList.Count)
            EngineLog.LogError("Not all DownloadItem are set httpHeader, plz check headerList and DownloadUrlList's Count");

        foreach ((int i, string address) in downloadUrlList.Index())
        {
            qDownLoadList.Enqueue(new DownloadItem
            {
                request = NewRequest(address, headerList?.ElementAtOrDefault(i) ?? ""),
                finishCallback = finishCallback,
                failedCallback = failedCallback,
                allFinishCallback = allFinishCallback,
                sFilename = fileNameList?.ElementAtOrDefault(i) ?? address[(address.LastIndexOf('/') + 1)..],
                sDesPath = sDesPath,
                sFiletype = sFiletype,
            });
        }
    }

    static WebRequest NewRequest(string address, string headers)
    {
        var request = new WebRequest("GET", address) { SilenceLimit = SecondsOfSilence, SizeLimit = LargestFile };
        foreach (string line in headers.Split('\n'))
            if (line.Split(':', 2, StringSplitOptions.TrimEntries) is [var name, var value]) request.SetHeader(name, value);
        return request;
    }

    protected override void OnStarted() => StartTask(WorkOffQueue());

    static IEnumerator WorkOffQueue()
    {
        while (true)
        {
            yield return qDownLoadList.TryDequeue(out DownloadItem item) ? Download(item) : null;
        }
    }

    static IEnumerator Download(DownloadItem item)
    {
        EngineLog.Log("开始文件下载");
        using WebRequest request = item.request;
        string target = "", error = ErrorOf(() =>
        {
            SetWebRequestDownLoadHandel(ref item.request, ref item.sFilename, item.sDesPath, item.sFiletype);
            target = TargetOf(item.sDesPath, item.sFilename);
        });
        if (error == "")
        {
            request.Send();
            yield return request;
            error = request.Error != "" ? request.Error : ErrorOf(() => Swap(request.SaveTo!, target));
        }

        if (error == "") Tell(() => item.finishCallback?.Invoke(item.sFilename));
        else
        {
            EngineLog.Log("下载失败");
            if (File.Exists(request.SaveTo)) ErrorOf(() => File.Delete(request.SaveTo));
            if (File.Exists(target)) EngineLog.Log("下载失败，文件还原");
            Tell(() => item.failedCallback?.Invoke(item.sFilename, error));
        }
        if (qDownLoadList.Count == 0) Tell(() => item.allFinishCallback?.Invoke());
    }

    static string TargetOf(string folder, string name) => Path.Combine(App.Options.PersistentFolder, folder, name);

    /// <summary>Completes the name, and has the request write beside the file of that name.</summary>
    public static void SetWebRequestDownLoadHandel(ref WebRequest request, ref string sFilename, string sDesPath, string? sFiletype)
    {
        EngineLog.Log("生成文件路径");
        if (!string.IsNullOrEmpty(sFiletype)) sFilename += "." + sFiletype;
        string target = TargetOf(sDesPath, sFilename), backup = target + ".bak";
        EngineLog.Log(target);

        // A backup was left by a download that wrote into the target and never ended.
        if (File.Exists(backup)) File.Move(backup, target, overwrite: true);
        if (File.Exists(target)) EngineLog.Log("检测到重名文件");
        request.SaveTo = target + ".part";
    }

    static void Swap(string whole, string target)
    {
        if (File.Exists(target)) EngineLog.Log("下载成功，删除重名文件");
        File.Move(whole, target, overwrite: true);
        EngineLog.Log("下载成功");
    }

    static string ErrorOf(Action onFiles)
    {
        try
        {
            onFiles();
            return "";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return error.Message;
        }
    }

    /// <summary>A callback that fails does not stop the queue.</summary>
    static void Tell(Action call)
    {
        try { call(); }
        catch (Exception error) { EngineLog.LogException(error); }
    }
}
