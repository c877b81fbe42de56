using System.Text;

namespace VTPublic.Purchasing.Public;

public static class Util
{
    /// <summary>A currency's symbol as the server wants it: "¥" becomes \xc2\xa5.</summary>
    public static string char2byteString(string? text) => string.Concat(Encoding.UTF8.GetBytes(text ?? "").Select(part => $"\\x{part:x}"));
}
