/*
 * Passes calls for customer service, its path switch and the statistics straight on to the
 * library, keeping no state. Callers reach these classes in place of the library's, so names and
 * parameter lists are a contract: change what a method does, not how it is called. SendBigData
 * alone makes a choice, by the type of its argument.
 */
using VTPublic;
using VTPublic.GamePlatform;

namespace VTHFPublic;

// What the client's forwarders look for in the module. A patch can put its own behaviour here; until then the library's holds.

public static class CustomerServiceHFInvoke
{
    public static void OpenCustomerService(bool isLogin) => CustomerService.OpenCustomerService(isLogin);

    public static string GetCustomerServiceUrl() => CustomerService.GetCustomerServiceUrl();

    public static string BuildUrl(string url, Dictionary<string, string> data) => CustomerService.BuildUrl(url, data);
}

public static class CustomerServiceDefine
{
    /// <summary>
    /// The full name is needed: inside this namespace the short one means this very class, and the
    /// call would recurse without end.
    /// </summary>
    public static void SetIsUseNewPath(bool bUse) => VTPublic.CustomerServiceDefine.SetIsUseNewPath(bUse);

    public static bool IsUseNewPath() => VTPublic.CustomerServiceDefine.IsUseNewPath();
}

public static class BigdataHFInvoke
{
    /// <summary>One record or a list of them: methods are found by their number of parameters.</summary>
    public static void SendBigData(object records)
    {
        // A List<string> goes out as a batch and a string as one record; null takes the single
        // way, and any other type throws at the cast.
        if (records is List<string> several) BigDataStatistics.Instance.SendBigData(several);
        else BigDataStatistics.Instance.SendBigData((string)records);
    }

    public static void StartGameLog(string title, string channel) => BigdataCommon.Instance.StartGameLog(title, channel);

    public static void UploadStartGameLogs() => BigdataCommon.Instance.UploadStartGameLogs();

    public static void WeekFirstLoginLog(string title, string channel) => BigdataCommon.Instance.WeekFirstLoginLog(title, channel);

    public static void CustomizeLog(string type, string id, string label, string context, string columns) => BigdataCommon.Instance.CustomizeLog(type, id, label, context, columns);

    public static void CommonLog(string title, string version, string dimension, string value, string name) => BigdataCommon.Instance.CommonLog(title, version, dimension, value, name);

    public static void AdvLog(string action, string secretKey, string channel, int minutes) => AdvSendMng.Instance.AdvLog(action, secretKey, channel, minutes);
}
