using Engine;
using VTPublic.GamePlatform;
using VTPublic.WebUtil;

namespace VTPublic.YHPush;

/// <summary>Uploads files to the platform's log service, at one address after the other.</summary>
public class YHUpload : Singleton<YHUpload>
{
    static PubLog Logger => YHPush.m_Logger;

    sealed record Upload(string Passport, (string Path, byte[] Content)[] Files, string Desc, int Push, int Timeout, string Guid);

    /// <summary>A file, or all below a folder.</summary>
    public void Send2YHFiles(string passport, string path, string desc, int push, int timeout)
    {
        if (Path.Exists(path)) Send2YHFiles(passport, [path], desc, push, timeout, "", null);
    }

    public void Send2YHFiles(string passport, List<string> paths, string desc, int push, int timeout, string guid, Dictionary<string, string>? customInfo)
    {
        string[] asked = [.. paths];
        Task.Run(() =>
        {
            try
            {
                var upload = new Upload(passport, [.. asked.SelectMany(FilesAt).Select(file => (Path.GetFullPath(file).Replace('\\', '/'), Read(file)))], desc, push, timeout, guid);
                App.Post(() => Send(upload, customInfo));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Logger.Warning("Nothing is uploaded: {0}", error.Message);
            }
        });
    }

    static IEnumerable<string> FilesAt(string path) =>
        File.Exists(path) ? [path] : Directory.Exists(path) ? Directory.GetDirectories(path).SelectMany(FilesAt).Concat(Directory.GetFiles(path)) : [];

    /// <summary>Today's log is open for writing.</summary>
    static byte[] Read(string path)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var content = new MemoryStream();
        file.CopyTo(content);
        return content.ToArray();
    }

    static void Send(Upload upload, Dictionary<string, string>? customInfo)
    {
        if (Logic.Game is not { } game)
        {
            Logger.Info("上传错误日志 not IPubInterface");
            return;
        }
        if (Logic.Instance.GetYHUploadUrl() is not { } url)
        {
            Logger.Warning("轮询结束，获取失败");
            return;
        }
        Logger.Info("url: {0}", url);
        Logger.Info("guid: {0}", upload.Guid);
        HttpClient.Post(url, Form(upload, url, game, customInfo), reply =>
        {
            if (reply.Status == 200)
            {
                Logic.Instance.col = 0;
                Logger.Info("{0}", reply.Text);
                return;
            }
            Logic.Instance.col++;
            Logger.Warning("轮询下一个");
            Send(upload, null);
        }, upload.Timeout);
    }

    static WebForm Form(Upload upload, string url, IPubInterface game, Dictionary<string, string>? customInfo)
    {
        var form = new WebForm();
        foreach ((int index, (string path, byte[] content)) in upload.Files.Index()) form.AddFile(index == 0 ? "files" : $"files{index}", content, path, "application/octet-stream");

        string names = string.Concat(upload.Files.Select(file => Path.GetFileName(file.Path))).Replace(' ', '_');
        var fields = new LogFields(customInfo);
        fields.Custom("code", game.GetGameGate());
        fields.Fixed("passport", upload.Passport);
        fields.Custom("uid", game.GetRoleID());
        fields.Custom("script_version", game.GetScriptVersion());
        fields.Custom("engine_version", game.GetAppVersion());
        fields.Fixed("key", PlatformUtil.GetMD5(names + Logic.Instance.GetYHToken()));
        fields.Custom("platform", game.GetPlatForm());
        fields.Custom("server", game.GetServerName());
        fields.Custom("net_segment", Logic.Instance.GetNetName());
        fields.Custom("user_name", game.GetRoleName());
        fields.Custom("role_name", game.GetRoleName());
        fields.Custom("device_id", PubCore.Instance.GetSystemInfo(() => Device.Facts.Model) + ";");
        fields.Fixed("descrip", upload.Desc);
        fields.Fixed("push", upload.Push);
        fields.Fixed("url", url);
        fields.Fixed("guid", upload.Guid);
        return fields.AddTo(form);
    }
}
