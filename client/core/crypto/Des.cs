using System.Text;

namespace VTPublic.Cryptography;

/// <summary>DES text encryption whose result is upper-case hex. Keys and texts are ASCII: other characters become "?".</summary>
public static class Des
{
    /// <summary>Kept for callers that ask for it; the mode in use takes none.</summary>
    public static readonly byte[] desIV = new byte[8];

    public static string Encrypt(string plainString, string encryptKey) => DesText.Encrypt(plainString, encryptKey, Encoding.ASCII);

    public static string Decrypt(string cryptedString, string decryptKey) => DesText.Decrypt(cryptedString, decryptKey, Encoding.ASCII);
}
