using VTPublic.Cryptography;
using Hex = VTPublic.Cryptography.Base.Base16;

namespace VTPublic.AccountStorage.Crypto
{
    /// <summary>The library's cipher over UTF-8, with the byte-order mark that stored values begin with.</summary>
    public static class Des
    {
        public static string Encrypt(string plainString, string encryptKey) => DesText.EncryptMarked(plainString, encryptKey);

        public static string Decrypt(string cryptedString, string decryptKey) => DesText.DecryptMarked(cryptedString, decryptKey);
    }
}

// Scripts know the library's hex codec under these two names as well.
namespace VTPublic.AccountStorage.Crypto.Base
{
    public static class Base16
    {
        public static string EncodeUpper(byte[] bytes) => Hex.EncodeUpper(bytes);
        public static string EncodeLower(byte[] bytes) => Hex.EncodeLower(bytes);
        public static byte[] Decode(string text) => Hex.Decode(text);
    }

    public static class Pointer
    {
        /// <summary>The address behind a buffer.</summary>
        public static nuint Offset(nuint start, int length) =>
            length >= 0 && (nuint)length <= nuint.MaxValue - start ? start + (nuint)length : throw new InvalidOperationException("Buffer overflow -- buffer too large?");
    }
}

namespace Yunhe.SimpleBase
{
    public static class Base16
    {
        public static string EncodeUpper(byte[] bytes) => Hex.EncodeUpper(bytes);
        public static string EncodeLower(byte[] bytes) => Hex.EncodeLower(bytes);
        public static byte[] Decode(string text) => Hex.Decode(text);
    }
}
