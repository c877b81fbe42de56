using System.Text.Json;

namespace VTPublic.Purchasing.Public;

/// <summary>What the server is told about the device, with a receipt.</summary>
public struct ExtraInfo
{
    public string? killapp, symbol, currencycode, country, lang, root, device, osver;

    /// <summary>In ASCII alone, since the packet carries nothing else.</summary>
    internal readonly string ToJson() => JsonSerializer.Serialize(new
    {
        killapp = killapp ?? "",
        symbol = symbol ?? "",
        currencycode = currencycode ?? "",
        country = country ?? "",
        lang = lang ?? "",
        root = root ?? "",
        device = device ?? "",
        osver = osver ?? "",
    });
}
