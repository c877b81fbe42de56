namespace VTPublic;

/// <summary>What the module's certificates ask of the host.</summary>
public static class ILCertInvoke
{
    /// <summary>Sorts the list itself, the newest first.</summary>
    public static List<Dictionary<string, object>> Compare(List<Dictionary<string, object>> lst)
    {
        lst.Sort(new CompareCreateTime());
        return lst;
    }

    public static string GetImei() => NativeHelp.GetImei() ?? "";

    public static string GetAndroidID() => NativeHelp.GetAndroidID() ?? "";
}
