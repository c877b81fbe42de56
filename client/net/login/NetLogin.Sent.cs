/*
 * Writes the login packets field by field. Begin starts a packet with the command, a feature and a
 * kind, then the caller adds its fields and sends. The packets carry no field names, so the order
 * and width of the fields are the format itself. Versions, addresses and measured texts are
 * prepared before a packet begins, so a failure there leaves none half written. C2SLoginAccount
 * also keeps the account for OnHello to use again, and C2SChannelAccountLogin collects its fields
 * in the shared SplitPacket instead.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VTPublic.Cryptography.Base;

namespace VTPublic.XQ.Login;

// What goes to the server.
public partial class NetLogin
{
    public const int C2GS_GAME_PUBLIC = 209;
    public const int C2GS_PUBLOGIN = 224;
    public const int C2GS_PUBLOGIN_ANSWERHELLO = 1;
    public const int C2GS_PUBLOGIN_ACCOUNT = 2;
    public const int C2GS_PUBLOGIN_BRIEF_INFO = 3;
    public const int C2GS_PUBLOGIN_PLAYER_ADD = 4;
    public const int C2GS_PUBLOGIN_PLAYER_LOGIN = 5;
    public const int C2GS_PUBLOGIN_SKIP_LOGIN = 6;
    public const int C2GS_PUBLOGIN_SUB_QUITGAME = 7;
    public const int C2GS_PUBLOGIN_PCLogin = 8;
    public const int C2GS_PUBLOGIN_CHAOS_TRANS_PLATFORM = 9;
    public const int C2GS_PUBLOGIN_CHANNELACCOUNT_LOGIN = 10;
    public const int C2GS_PUBLOGIN_QUICK_LOGIN = 66;

    /// <summary>
    /// Widths of fields that have no length in front. 22 must hold at least the 16 bytes of an MD5
    /// digest, and 20 is also the width OnSkip reads for the key.
    /// </summary>
    const int AccountSize = 53, PasswordSize = 22, SkipKeySize = 20;

    // The last account that logged in, for when it has to do so again. Never stored.
    public string Account = "";
    /// <summary>
    /// Kept as it was given, since C2SLoginAccount makes the digest anew each time it sends.
    /// </summary>
    public string Password = "";
    /// <summary>1 sends the password's digest, all else the password.</summary>
    public int EncryptVer;
    /// <summary>What else the server is told about the device, in JSON.</summary>
    public string Result = "";

    /// <summary>
    /// Throws if there is no connection. The packet is open on return: the caller adds the
    /// remaining fields and has to call PacketSend.
    /// </summary>
    static NetInterface Begin(int feature, int kind)
    {
        NetInterface net = Net;
        net.PacketPrepare(C2GS_GAME_PUBLIC);
        net.PacketAddI(feature, 1);
        net.PacketAddI(kind, 1);
        return net;
    }

    /// <summary>
    /// A public interface must be there before any method that reads from it runs; the "!" only
    /// quiets the compiler.
    /// </summary>
    static IPubInterface Game => PubInterfaceMgr.Instance.GetPubInterface()!;

    public void C2SAnswerHello(int iSeed)
    {
        // The first draw of a fresh generator fed with the server's seed. Another draw before it
        // would give a different answer.
        int answer = new PseudoRandom(iSeed).Randint(0, int.MaxValue);
        var token = new WireText("the gateway's token", Game.GetVGWToken(), 1);
        // A token whose byte count does not fit the one-byte length ends the method here, with no
        // packet begun.
        if (!WireText.Fit(token)) return;

        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_ANSWERHELLO);
        net.PacketAddI(answer, 4);
        net.PacketAddText(token);
        net.PacketSend();
    }

    public void C2GSPCLoginCreateInfo()
    {
        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_PCLogin);
        net.PacketAddI(1, 1);                       // always 1
        net.PacketSend();
    }

    /// <param name="result">A JSON object.</param>
    public void C2SLoginAccount(string acc, string pass, int ver, string result)
    {
        (Account, Password, EncryptVer) = (acc, pass, ver);
        // Kept with the device facts in it. When OnHello passes it in again, AddDevice overwrites
        // the same keys, so they don't pile up.
        Result = AddDevice(result);

        // Both can throw on a malformed version or address, so they are read before Begin.
        int[][] versions = Versions();
        int[] address = Address();
        WireText user = new("the user id", Game.GetUID(), 1), extra = new("the text about the device", Result, 2);
        if (!WireText.Fit(user, extra)) return;

        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_ACCOUNT);
        net.PacketAddS(acc, AccountSize);
        // Either way the field is 22 wide, so what follows keeps its place. The server learns
        // which form it got from ver, right behind it.
        if (ver == 1) net.PacketAddBinaryS(CompressMD5Pwd(Encoding.UTF8.GetBytes(pass)), PasswordSize);
        else net.PacketAddS(pass, PasswordSize);
        net.PacketAddI(ver, 1);
        // Four bytes for each version: 1.2.300 goes out as 1 and 2 in one byte each and 300 in
        // two.
        foreach (int[] version in versions)
        {
            net.PacketAddI(version[0], 1);
            net.PacketAddI(version[1], 1);
            net.PacketAddI(version[2], 2);
        }
        foreach (int part in address) net.PacketAddI(part, 1);
        net.PacketAddI(Game.GetPlatForm(), 1);
        net.PacketAddText(user);
        net.PacketAddText(extra);
        net.PacketSend();
    }

    /// <summary>
    /// The text must hold a JSON object; an empty one or an array makes Load throw, and
    /// C2SLoginAccount then sends nothing.
    /// </summary>
    static string AddDevice(string json)
    {
        // Without this, Json.NET would turn strings that look like dates into dates and could
        // write them back in another form.
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        var table = JObject.Load(reader);
        table["pubdevice"] = PubCore.Instance.GetSystemInfo(() => Device.Facts.Model);
        table["pubresolution"] = $"{Device.Width}*{Device.Height}";
        EngineLog.Log("开始获取Android系统下的imei与androidId");
        table["imei"] = NativeHelp.GetImei();
        table["androidId"] = NativeHelp.GetAndroidID();
        return table.ToString(Formatting.None);
    }

    /// <summary>
    /// Script, patch, app: the packets carry them in this order, and nothing else tells them apart.
    /// </summary>
    static int[][] Versions() => [Numbers(Game.GetScriptVersion(), 3), Numbers(Game.GetPatchVersion(), 3), Numbers(Game.GetAppVersion(), 3)];

    static int[] Address()
    {
        string address = IPHelper.GetIPv4Address();
        // Without an address four zeros go out, so the field keeps its four bytes.
        return address == "" ? new int[4] : Numbers(address, 4);
    }

    /// <summary>
    /// Callers index the result, so a wrong count throws instead of giving a short array. "1.2.30"
    /// with count 3 gives 1, 2 and 30; "1.2" throws, and so does null, which counts as one empty
    /// part.
    /// </summary>
    static int[] Numbers(string? text, int count)
    {
        string[] parts = (text ?? "").Split('.');
        if (parts.Length != count) throw new FormatException($"\"{text}\" does not have {count} numbers");
        return Array.ConvertAll(parts, static part => int.Parse(part, CultureInfo.InvariantCulture));
    }

    /// <summary>The digest of a password with the halves of each byte swapped, filled up with zeros.</summary>
    public byte[] CompressMD5Pwd(byte[] password)
    {
        // 16 bytes come from the digest and the last six stay zero.
        byte[] field = new byte[PasswordSize];
        Convert.FromHexString(GetMD5Hash(password)).CopyTo(field, 0);
        // Turning by four bits swaps the halves: 0x1F becomes 0xF1. The zeros at the end stay
        // zero.
        for (int i = 0; i < field.Length; i++) field[i] = byte.RotateLeft(field[i], 4);
        return field;
    }

    /// <summary>
    /// Gives 32 hex digits, which CompressMD5Pwd turns back into 16 bytes. Any failure, even from a
    /// null array, reaches the caller as a CryptographicException with the cause inside.
    /// </summary>
    public string GetMD5Hash(byte[] bytes)
    {
        try
        {
            return Base16.EncodeLower(MD5.HashData(bytes));
        }
        catch (Exception error)
        {
            throw new CryptographicException("GetMD5HashFromFile() fail, error:" + error.Message, error);
        }
    }

    /// <summary>Logs in with the account of another firm, which gave the ticket. Tickets may be long, so this goes in parts.</summary>
    public void C2SChannelAccountLogin(string sAccountId, string sTicket, string sFirm)
    {
        // Read before the first field is added, since a throw later on would leave fields behind
        // in the shared buffer.
        int[][] versions = Versions();
        int[] address = Address();
        var account = new DicJs();
        account.Add("firm", sFirm);
        account.Add("id", sAccountId);
        account.Add("ticket", sTicket);
        account.Add("os", PubCore.Instance.GetWindowsVersion());

        SplitPacket packet = SplitPacket.Instance;
        packet.PacketPrepare(C2GS_GAME_PUBLIC);
        // The buffer starts with the feature, not the command: SplitPacketSend writes the command
        // into the first part itself.
        packet.SplitPacketAddI(C2GS_PUBLOGIN, 1);
        packet.SplitPacketAddI(C2GS_PUBLOGIN_CHANNELACCOUNT_LOGIN, 1);
        foreach (int[] version in versions)
        {
            packet.SplitPacketAddI(version[0], 1);
            packet.SplitPacketAddI(version[1], 1);
            packet.SplitPacketAddI(version[2], 2);
        }
        foreach (int part in address) packet.SplitPacketAddI(part, 1);
        packet.SplitPacketAddI(Game.GetPlatForm(), 1);
        packet.SplitPacketAddSL(PubCore.Instance.GetMAC(), 1);
        // The ticket is in this JSON, hence a length of two bytes. If even that is too small,
        // SplitPacketSend drops the whole packet.
        packet.SplitPacketAddSL(account.GetJson(), 2);
        // 450 collected bytes go out as parts of 200, 200 and 50, then an empty one that marks the
        // end. Without a connection this drops the packet, where Begin would throw.
        packet.SplitPacketSend(C2GS_GAME_PUBLIC);
    }

    /// <summary>
    /// OnRoles calls this for each role in the list; the answer arrives in OnRole.
    /// </summary>
    public void C2SRequestPlayerInfo(int playerID)
    {
        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_BRIEF_INFO);
        net.PacketAddI(playerID, 4);
        net.PacketSend();
    }

    /// <summary>Makes a role.</summary>
    /// <param name="extTable">What else the server shall know of it; not its name.</param>
    public void C2SAccountAdd(string Name, Dictionary<string, object>? extTable)
    {
        // A copy, so the caller's table does not gain a name.
        var table = new Dictionary<string, object>(extTable ?? []);
        // Throws if extTable already has "name". That is outside the try, so the caller gets the
        // exception.
        table.Add("name", Name);
        WireText role;
        try
        {
            role = new WireText("the role", JsonConvert.SerializeObject(table), 2);
        }
        catch (JsonException error)
        {
            // Values that can't be written as JSON, such as objects that refer to each other in a
            // loop, end here with a warning and no packet.
            EngineLog.LogWarning(error.Message);
            return;
        }
        if (!WireText.Fit(role)) return;

        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_PLAYER_ADD);
        net.PacketAddText(role);
        net.PacketSend();
    }

    /// <summary>Enters a role.</summary>
    public void C2SAccountLogin(int PlayerID)
    {
        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_PLAYER_LOGIN);
        net.PacketAddI(PlayerID, 4);
        net.PacketSend();
    }

    /// <summary>Arrives at the server that another one has named.</summary>
    public void C2SSkipLogin(int loginIndex, string loginkey)
    {
        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_SKIP_LOGIN);
        net.PacketAddI(loginIndex, 4);
        // Index and key are the ones OnSkip handed to OnLoginSkipCallback.
        net.PacketAddS(loginkey, SkipKeySize);
        net.PacketSend();
    }

    public void C2SLoginQuit() => Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_SUB_QUITGAME).PacketSend();

    public void C2GSChaosTransPlatform(int roleId, int platform)
    {
        EngineLog.Log($"C2GSChaosTransPlatform:{roleId}, {platform}");
        NetInterface net = Begin(C2GS_PUBLOGIN, C2GS_PUBLOGIN_CHAOS_TRANS_PLATFORM);
        net.PacketAddI(1, 1);                       // always 1
        net.PacketAddI(roleId, 4);
        net.PacketAddI(platform, 1);
        net.PacketSend();
    }

    /// <summary>Gives the quick way back up.</summary>
    public void C2SQuitGame()
    {
        NetInterface net = Begin(C2GS_PUBLOGIN_QUICK_LOGIN, 1);
        // The key is not cleared here; GS2CQuickLogin does that when the server reports the
        // logout.
        net.PacketAddI(QuickKey, 4);
        net.PacketSend();
    }

    /// <summary>Enters the role again that the last quick key was granted for.</summary>
    public void C2SLoginQuick(int playerID)
    {
        // Without a key nothing is sent, so this call leads to no callback either.
        if (QuickKey == 0) return;

        NetInterface net = Begin(C2GS_PUBLOGIN_QUICK_LOGIN, 2);
        net.PacketAddI(QuickKey, 4);
        net.PacketAddI(playerID, 4);
        net.PacketSend();
    }
}
