namespace VTPublic.YhSdk;

/// <summary>An account that is bound to the device account.</summary>
public class AccountBindInfo
{
    /// <summary>The type of the platform's own accounts.</summary>
    internal const string Platform = "vtt";

    public string? bindType;
    public string? bindAcct;
    public string? nick;
    public string? appuid;
}
