using System.Security.Cryptography;
using System.Text;

namespace Peers;

static class SharedDes
{
    /// <summary>In ECB mode, as upper-case hex.</summary>
    internal static string Encrypt(string text, string key)
    {
        using var des = DES.Create();
        des.Key = Encoding.ASCII.GetBytes(key);
        return Convert.ToHexString(des.EncryptEcb(Encoding.ASCII.GetBytes(text), PaddingMode.PKCS7));
    }

    /// <summary>A text that a client has encrypted in ECB mode and written as hex.</summary>
    internal static string Decrypt(string hex, string key)
    {
        using var des = DES.Create();
        des.Key = Encoding.ASCII.GetBytes(key);
        return Encoding.UTF8.GetString(des.DecryptEcb(Convert.FromHexString(hex), PaddingMode.PKCS7));
    }
}
