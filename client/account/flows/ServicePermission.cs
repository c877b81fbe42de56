using Engine;

namespace VTPublic.YhSdk;

/// <summary>Which version of the terms of service each device account has accepted on this device.</summary>
public static class ServicePermission
{
    public const int DefaultVersion = -999;

    public static string KEY_PERMISSION => App.Options.Identifier + "_READ_PERMISSION";

    public static int GetClauseVersionWithMobileUser(string deviceAccount) => Preferences.GetInt(KEY_PERMISSION + deviceAccount, DefaultVersion);

    public static void SaveClauseVersionWithMobileUser(string deviceAccount, int version) => Preferences.Set(KEY_PERMISSION + deviceAccount, version);
}
