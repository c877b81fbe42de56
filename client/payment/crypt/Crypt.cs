/*
 * Passes calls on to the core library's DES, Base16 and signing code under the payment library's
 * own names. Just two methods add something: EncryptWithUtf8 chooses the encodings, and
 * Base16.Decode checks its input first.
 */
using System.Security.Cryptography;
using System.Text;
using VTPublic.Cryptography;

namespace VTPublic.Purchasing.Crypt;

// The payment library's names for the ciphers of the core library.

public static class Des
{
    public static byte[] desIV => Cryptography.Des.desIV;

    public static string Encrypt(string plainString, string encryptKey) => Cryptography.Des.Encrypt(plainString, encryptKey);

    /// <summary>
    /// The text may hold any characters, but the key is taken as ASCII, where each other character
    /// silently becomes '?'.
    /// </summary>
    public static string EncryptWithUtf8(string plainString, string encryptKey) => DesText.Encrypt(plainString, Encoding.ASCII.GetBytes(encryptKey), Encoding.UTF8);

    public static string Decrypt(string cryptedString, string decryptKey) => Cryptography.Des.Decrypt(cryptedString, decryptKey);
}

public static class Base16
{
    public static string EncodeUpper(byte[] bytes) => Cryptography.Base.Base16.EncodeUpper(bytes);

    public static string EncodeLower(byte[] bytes) => Cryptography.Base.Base16.EncodeLower(bytes);

    /// <summary>
    /// Only even lengths are checked here: "0g" throws InvalidOperationException, while "abc" goes
    /// on to the core decoder, which deals with odd lengths itself. Empty text passes the check.
    /// </summary>
    public static byte[] Decode(string text) =>
        text.Length % 2 != 0 || text.All(char.IsAsciiHexDigit) ? Cryptography.Base.Base16.Decode(text) : throw new InvalidOperationException("Invalid hex character: ");
}

public static class Sign
{
    public static string Hexdigest(MD5 md5Hash, string input) => Cryptography.Web.Sign.Hexdigest(md5Hash, input);

    public static void UrlSignature(string query, Dictionary<string, string> scope) => Cryptography.Web.Sign.UrlSignature(query, scope);
}
