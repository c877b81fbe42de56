using System.Security.Cryptography;
using System.Text;

namespace Peers;

static class SharedDes
{
    /// <summary>A text that a client has encrypted in ECB mode and written as hex.</summary>
    internal static string Decrypt(string hex, string key)
    {
        using var des = DES.Create();
        des.Key = Encoding.ASCII.GetBytes(key);
        return Encoding.UTF8.GetString(des.DecryptEcb(Convert.FromHexString(hex), PaddingMode.PKCS7));
    }
}
