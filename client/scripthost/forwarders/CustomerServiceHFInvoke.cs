namespace VTPublic;

/// <summary>The module's customer service page.</summary>
public static class CustomerServiceHFInvoke
{
    const string HotFixClass = "VTHFPublic.CustomerServiceHFInvoke";
    const string DefineClass = "VTHFPublic.CustomerServiceDefine";

    public static void OpenCustomerService(bool isLogin) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "OpenCustomerService", [isLogin]);

    public static string? GetCustomerServiceUrl() => PubScriptHostManager.InvokeStaticMethod<string?>(HotFixClass, "GetCustomerServiceUrl", []);

    public static string? BuildUrl(string url, Dictionary<string, string> data) => PubScriptHostManager.InvokeStaticMethod<string?>(HotFixClass, "BuildUrl", [url, data]);

    public static void SetIsUseNewPath(bool bUse) => PubScriptHostManager.InvokeStaticMethod(DefineClass, "SetIsUseNewPath", [bUse]);

    public static bool IsUseNewPath() => PubScriptHostManager.InvokeStaticMethod<bool>(DefineClass, "IsUseNewPath", []);
}
