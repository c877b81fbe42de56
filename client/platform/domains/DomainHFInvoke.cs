namespace VTPublic.DataCenter.Domain;

/// <summary>The module's own domain sets and their manager. An object of the module tells its class as its text.</summary>
public static class DomainHFInvoke
{
    public static object? NewDomainClass(string clsName) => PubScriptHostManager.GetModuleInstance("VTHFPublic.DataCenter.Domain." + clsName, []);

    public static void SetDomain(object domainManagerInstance, object? domainInstance) =>
        PubScriptHostManager.InvokeModuleInstanceMethod(domainManagerInstance.ToString()!, "SetDomain", domainManagerInstance, [domainInstance]);

    public static string[] GetUrls(object domainManagerInstance, string? query) => Ask(domainManagerInstance, "GetUrls", query);

    public static string[] GetBackupUrls(object domainManagerInstance, string? query) => Ask(domainManagerInstance, "GetBackupUrls", query);

    static string[] Ask(object manager, string method, string? query) =>
        PubScriptHostManager.InvokeModuleInstanceMethod<string[]>(manager.ToString()!, method, manager, [query]);
}
