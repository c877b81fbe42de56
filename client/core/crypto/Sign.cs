using System.Security.Cryptography;
using System.Text;
using Client;
using VTPublic.Cryptography.Base;

namespace VTPublic.Cryptography.Web;

/// <summary>Signs requests to the web services, which know the same salt.</summary>
public static class Sign
{
    public static string Hexdigest(MD5 md5Hash, string input) => Base16.EncodeLower(md5Hash.ComputeHash(Encoding.UTF8.GetBytes(input)));

    /// <summary>Adds "signmode" and "sign" to the parameters of a request.</summary>
    public static void UrlSignature(string query, Dictionary<string, string> scope)
    {
        scope.Add("signmode", "1");

        // The services sort as the game's culture does, where "B" comes between "b" and "c".
        var signed = new StringBuilder(query);
        foreach (string key in scope.Keys.Order(StringComparer.CurrentCulture))
            signed.Append(key).Append(scope[key]);
        signed.Append(BuildSettings.Text("keys.requestSalt"));

        using var md5 = MD5.Create();
        scope.Add("sign", Hexdigest(md5, signed.ToString().ToLowerInvariant()));
    }
}
