using System.Security.Cryptography;
using Client;
using Engine;
using VTPublic.Cryptography;

namespace VTPublic.UniqueIdentifier.Core;

public static class Utilities
{
    public static string DeviceUidKey => App.Options.Platform is PlatformKind.IPhone or PlatformKind.Mac ? "urvxcg.7TkFb8ry" : "com.vantor.akdeviceinfo";

    public static string DESDecrypt(string cryptedString) => Des.Decrypt(cryptedString, BuildSettings.Text("keys.deviceIdentifier"));
}

/// <summary>How the data centre hands out an identifier, for a device or for a guest.</summary>
static class IdentifierReply
{
    internal const string Path = "/mpf/ios_getidentifier";

    /// <summary>The empty text for all else that may come, such as a hotel's login page.</summary>
    internal static string Decode(string reply)
    {
        try
        {
            return Utilities.DESDecrypt(reply.StartsWith("0,", StringComparison.Ordinal) ? reply[2..] : reply);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or CryptographicException)
        {
            if (reply != "") EngineLog.LogWarningFormat("The data centre's reply of {0} characters holds no identifier", reply.Length);
            return "";
        }
    }
}
