using Engine;
using Newtonsoft.Json;
using VTPublic.WebUtil;

namespace VTPublic.YHPush;

/// <summary>Sends single records of errors to the platform's log service.</summary>
public class YHPush : Singleton<YHPush>
{
    public const int LOG_TYPE_NORMAL = 0;
    public const int LOG_TYPE_WARN = 1;
    public const int LOG_TYPE_ERROR = 2;

    internal static readonly PubLog m_Logger = new("yhpush");

    /// <param name="statisticType">Not sent.</param>
    /// <param name="level">-1 for normal.</param>
    /// <param name="pushID">-1 for none.</param>
    /// <param name="pushCallback">Gets the service's reply, or what went wrong.</param>
    public void Send2YH(string passport, string error, string desc, int type, int statisticType, int level, int pushID, Action<bool, string>? pushCallback,
        Dictionary<string, string>? customInfo = null)
    {
        if (Logic.Game is not { } game) return;

        PubCore core = PubCore.Instance;
        var record = new LogFields(customInfo);
        record.Custom("error_level", level == -1 ? LOG_TYPE_NORMAL : level);
        record.Custom("upload_platform", game.GetPlatForm());
        record.Custom("upload_system", core.GetNativeSysVersion());
        record.Custom("device", core.GetSystemInfo(() => Device.Facts.Model) + ";" + core.GetSystemInfo(() => Device.Facts.Name));
        record.Custom("operators", "未知运营商");
        record.Custom("net_type", "未知网络");
        record.Custom("upload_name", game.GetUploadName());
        record.Fixed("error_desc", desc);
        record.Fixed("error_type", type);
        record.Fixed("error_detail", error.Replace("\"", "").Replace("'", ""));
        record.Custom("uid", game.GetRoleID());
        record.Custom("uname", game.GetRoleName());
        record.Custom("server_id", game.GetGSID());
        record.Custom("server_name", game.GetServerName());
        record.Custom("app_version", game.GetAppVersion());
        record.Custom("schema_version", game.GetScriptVersion());

        var fields = new LogFields(customInfo);
        fields.Fixed("json", JsonConvert.SerializeObject(new[] { record }));
        if (pushID != -1) fields.Fixed("push_id", pushID);
        fields.Fixed("passport", passport);
        fields.Custom("code", game.GetGameGate());

        // Whatever the service on the device itself answers, the record follows.
        HttpClient.Post("http://127.0.0.1:38700/GetOnLineList", new WebForm(), _ => Post(fields.AddTo(new WebForm()), pushCallback), 1);
    }

    static void Post(WebForm form, Action<bool, string>? callback) => HttpClient.Post(Logic.Instance.GetYHPushUrl(), form, reply =>
    {
        m_Logger.Info("Push回传，responseCode:{0}", reply.Status);
        callback?.Invoke(reply.Status == 200, reply.Status == 200 ? reply.Text : reply.Error);
    }, 0);
}

/// <summary>The module's own copy of the log push, for the host's code.</summary>
public static class YHPushInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.YHPush.YHPushInvoke");

    public static void Send2YH(string passport, string error, string desc, int type, int statisticType, int level, int pushID, Action<bool, string>? callback) =>
        HotFixClass.Tell([passport, error, desc, type, statisticType, level, pushID, callback]);

    public static void Send2YHFiles(string passport, List<string> paths, string desc, int push, int timeout) =>
        HotFixClass.Tell([passport, paths, desc, push, timeout]);
}
