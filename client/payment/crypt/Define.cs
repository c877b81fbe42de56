using System.Security.Cryptography;
using Client;
using VTPublic.Purchasing.Crypt;

namespace VTPublic.Purchasing.Public;

/// <summary>The two keys that are agreed with the game server.</summary>
public static class Define
{
    /// <summary>For what the server has encrypted.</summary>
    public static string DEC_STR => BuildSettings.Text("keys.orderData");

    /// <summary>For what the client keeps and hands in.</summary>
    public static string ENC_STR => BuildSettings.Text("keys.receipts");

    /// <returns>Null, with a log line, if it is empty or no cipher text of the server.</returns>
    internal static string? ReadOrderData(string hex)
    {
        try
        {
            if (Des.Decrypt(hex, DEC_STR) is { Length: > 0 } plain) return plain;
        }
        catch (Exception error) when (error is ArgumentException or FormatException or CryptographicException)
        {
            PubLog.Log($"The data of an order can't be decrypted: {error.Message}");
        }
        return null;
    }
}
