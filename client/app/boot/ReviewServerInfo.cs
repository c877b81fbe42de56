/*
 * Finds one server by its id in the enciphered list and picks the proxy that its section names for
 * the caller's network zone. IOSApprovalMgr connects with the result.
 */
using System.Globalization;
using Q7B3.Res;
using Utility;
using VTPublic;
using VTPublic.Cryptography.Cipher;

namespace Q7B3;

/// <summary>The game server for a store's reviewers.</summary>
public class ReviewServerInfo
{
    const string ListPath = "Ini/server.ini";

    public string ip = "";
    public int port;
    public bool useProxy;
    public string proxyIP = "";
    public int proxyPort;

    /// <summary>From the enciphered list, with the proxy for this zone if it names one. None if the list lacks that server.</summary>
    internal static ReviewServerInfo? Find(int serverId, NetZone zone)
    {
        if (!ResManager.Instance.fileLoader.FileExists(ListPath, ReadMode.CheckALL)) return null;

        var list = new IniFile();
        list.LoadFromText(Cipher.Instance.LoadCipherFile(ListPath));
        // A section whose ServerID isn't a number is passed over, and of two with the same id the
        // first wins.
        if (list.Values.FirstOrDefault(section => section["ServerID"].TryConvertInt(out int id) && id == serverId) is not { } server) return null;

        var found = new ReviewServerInfo { ip = server["IP"].GetString(), port = server["Port"].ToInt(0) };
        foreach (string entry in server["Proxy"].GetString().Split('|'))
        {
            // Entries have the form name:address:port, and one without exactly three parts is
            // skipped. For XQMid, "XQInner:a:1|XQMid:b:8080" gives address b, port 8080 and
            // useProxy true; a port that isn't a number leaves useProxy false.
            if (entry.Split(':') is not [var name, var address, var port] || (Enum.TryParse(name, out NetZone named) ? named : NetZone.None) != zone) continue;

            (found.proxyIP, found.useProxy) = (address, int.TryParse(port, CultureInfo.InvariantCulture, out found.proxyPort));
            break;
        }
        return found;
    }

    public override string ToString() => $"ip = {ip}, port = {port}, useProxy = {useProxy}, proxyIP = {proxyIP}, proxyPort = {proxyPort}";
}
