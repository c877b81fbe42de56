using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using VTPublic.Cryptography;

namespace VTPublic.Keychain.Utils;

public static class Util
{
    public static readonly byte[] desIV = new byte[8];

    /// <summary>The text's digest in hex, where a byte below 16 has one digit. Existing files have such names.</summary>
    public static string ToString(MD5? md5, string content)
    {
        var result = new StringBuilder();
        foreach (byte part in MD5.HashData(Encoding.UTF8.GetBytes(content))) result.Append(part.ToString("x", CultureInfo.InvariantCulture));
        return result.ToString();
    }

    public static string Encrypt(string plainString, string encryptKey) => DesText.Encrypt(plainString, encryptKey, Encoding.UTF8);

    public static string Decrypt(string cryptedString, string decryptKey) => DesText.Decrypt(cryptedString, decryptKey, Encoding.UTF8);
}
