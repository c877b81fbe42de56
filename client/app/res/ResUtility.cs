using System.Security.Cryptography;
using System.Text;

namespace Q7B3.Res;

public static class ResUtility
{
    public static string String2MD5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text.ToLowerInvariant())));
}
