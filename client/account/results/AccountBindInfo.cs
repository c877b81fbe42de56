namespace VTPublic.YhSdk;

/// <summary>An account that is bound to the device account.</summary>
public class AccountBindInfo
{
    /// <summary>The type of the platform's own accounts.</summary>
    internal const string Platform = "vtt";

    static readonly Dictionary<string, string> _providers = new() { ["fb"] = "Facebook", ["google"] = "Google", ["apple"] = "Apple", ["huawei"] = "Huawei" };

    public string? bindType;
    public string? bindAcct;
    public string? nick;
    public string? appuid;

    /// <summary>Whose account it is, for players to read. Null for the platform's own.</summary>
    public string? GetProvider() => _providers.GetValueOrDefault(bindType ?? "");
}
