using Engine;
using VTPublic.Keychain.Android;
using VTPublic.Keychain.PC;

namespace VTPublic.Keychain;

/// <summary>Keeps small texts that must still be there after the game was removed and installed again.</summary>
public static class Keychain
{
    static bool OnPhone => App.Options.Platform == PlatformKind.Android;

    public static void SaveUserData(string key, string value)
    {
        if (OnPhone) KeychainAndroidWrapper.SaveUserData(key, value);
        else KeychainPCWrapper.SaveUserData(key, value);
    }

    public static string LoadUserData(string key) => OnPhone ? KeychainAndroidWrapper.LoadUserData(key) : KeychainPCWrapper.LoadUserData(key);
}
