using Engine;
using VTPublic.Keychain.Android;
using VTPublic.Keychain.PC;

namespace VTPublic.Keychain;

/// <summary>Keeps small texts that must still be there after the game was removed and installed again.</summary>
public static class Keychain
{
    static bool OnPhone => App.Options.Platform == PlatformKind.Android;

    /// <exception cref="IOException">A desktop can't store it.</exception>
    /// <exception cref="JavaException">A phone can't.</exception>
    public static void SaveUserData(string key, string value)
    {
        if (OnPhone) KeychainAndroidWrapper.SaveUserData(key, value);
        else KeychainPCWrapper.SaveUserData(key, value);
    }

    /// <summary>For what the game can go on without. A device that does not take it is told of in the log.</summary>
    internal static void SaveIfPossible(string key, string value)
    {
        try
        {
            SaveUserData(key, value);
        }
        catch (Exception error) when (error is IOException or JavaException)
        {
            EngineLog.LogWarning(error.Message);
        }
    }

    public static string LoadUserData(string key) => OnPhone ? KeychainAndroidWrapper.LoadUserData(key) : KeychainPCWrapper.LoadUserData(key);
}
