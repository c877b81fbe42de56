namespace VTPublic;

/// <summary>The module's customer service page.</summary>
public static class CustomerServiceHFInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.CustomerServiceHFInvoke");
    static readonly ModuleClass DefineClass = new("VTHFPublic.CustomerServiceDefine");

    public static void OpenCustomerService(bool isLogin) => HotFixClass.Tell([isLogin]);
    public static string? GetCustomerServiceUrl() => HotFixClass.Ask<string?>([]);
    public static string? BuildUrl(string url, Dictionary<string, string> data) => HotFixClass.Ask<string?>([url, data]);
    public static void SetIsUseNewPath(bool bUse) => DefineClass.Tell([bUse]);
    public static bool IsUseNewPath() => DefineClass.Ask<bool>([]);
}
