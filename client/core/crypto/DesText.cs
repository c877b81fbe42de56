using System.Security.Cryptography;
using System.Text;
using VTPublic.Cryptography.Base;

namespace VTPublic.Cryptography;

/// <summary>
/// The cipher behind the library's DES classes, which differ only in the encoding: ECB with PKCS#7 padding, written as hex.
/// It hides small local values from a casual look; stored files and peers rely on it as it is.
/// </summary>
static class DesText
{
    internal static string Encrypt(string text, string key, Encoding encoding) => Encrypt(text, encoding.GetBytes(key), encoding);

    internal static string Decrypt(string hex, string key, Encoding encoding) => Decrypt(hex, encoding.GetBytes(key), encoding);

    internal static string Encrypt(string text, byte[] key, Encoding encoding)
    {
        if (string.IsNullOrEmpty(text)) throw new ArgumentNullException(null, "The string which needs to be encrypted can not be null");

        using DES des = Create(key);
        return Base16.EncodeUpper(des.EncryptEcb(encoding.GetBytes(text), PaddingMode.PKCS7));
    }

    internal static string Decrypt(string hex, byte[] key, Encoding encoding)
    {
        if (string.IsNullOrEmpty(hex)) throw new ArgumentNullException(null, "The string which needs to be decrypted can not be null");

        using DES des = Create(key);
        return encoding.GetString(des.DecryptEcb(Base16.Decode(hex), PaddingMode.PKCS7));
    }

    const char ByteOrderMark = '\uFEFF';

    /// <summary>Over UTF-8, with the mark that stored accounts and word lists begin with.</summary>
    internal static string EncryptMarked(string text, string key) => Encrypt(string.IsNullOrEmpty(text) ? "" : ByteOrderMark + text, key, Encoding.UTF8);

    internal static string DecryptMarked(string hex, string key) => Decrypt(hex, key, Encoding.UTF8).TrimStart(ByteOrderMark);

    static DES Create(byte[] key)
    {
        var des = DES.Create();
        des.Key = key;
        return des;
    }
}
