/*
 * Writes the commands to the friends' server and reads its answers, using the one packet that
 * VuZozWrap has open in each direction. A login runs through it in steps: the handshake goes out,
 * its answer brings the key, the login follows under that key, and a good result stops the
 * reconnecting. The handshake and the login each have a timer that closes the connection if no
 * answer comes. Answers about friends are checked and then passed to EventMgr. Fields have no
 * names in a packet, so writers and readers must keep their order and their sizes in bytes.
 */
using System.Globalization;
using System.Text;
using Client;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VTPublic.Vuzoz;

/// <summary>The commands of the friends' server. An answer has the code of its request.</summary>
public static class NetDataMgr
{
    public const int C2S_CONNECT = 0x700, C2S_LOGIN = 0x701, C2S_HEARTBEAT = 0x721, C2S_GETFRIENDSLIST = 0x840, C2S_GETFRIENDSDETAIL = 0x841;
    public const int S2C_CONNECT = 0x700, S2C_LOGIN = 0x701, S2C_HEARTBEAT = 0x721, S2C_GETFRIENDSLIST = 0x840, S2C_GETFRIENDSDETAIL = 0x841;
    /// <summary>
    /// Holds for the handshake and the login only. Missed heartbeats are counted by HeartBeat, and
    /// a friends request has no time limit.
    /// </summary>
    const float SecondsToAnswer = 30;

    /// <summary>
    /// Texts for the log alone. A result that is not listed is logged with an empty reason and is
    /// handled like the others.
    /// </summary>
    static readonly Dictionary<int, string> Refusals = new() { [1] = "token错误", [2] = "token过期" };
    static readonly PubLog m_Logger = new("VuZoz");
    static string m_sKey = "";
    static PubTimer? m_oTimerConnect, m_oTimerLogin;

    /// <summary>Without a connection the command is dropped.</summary>
    /// <param name="args">Those of the command's writer below.</param>
    public static void Send(int iCmd, params object[] args)
    {
        // The status is checked as well, because Net holds its connection object also while the
        // attempt is still running or has failed.
        if (Net.GetVuZozObj() == null || VuZozWrap.GetNsConnectStatus() != VuZoz.YHNS_EVENT_CONNECT_SUCCESS) return;

        m_Logger.Debug("压包序列号:{0:X}", iCmd);
        // Opens the packet to which the writers below append. It must come before the first field,
        // and PacketSend after the last.
        VuZozWrap.PacketPrepare((ushort)iCmd);
        // The casts unbox, so an argument must have exactly the type named here: an int given
        // where (long) stands throws InvalidCastException. That is why callers write 0L or cast
        // the beat's number to long.
        switch (iCmd)
        {
            case C2S_CONNECT: C2SConnect((long)args[0], (long)args[1], (long)args[2], (long)args[3], (string)args[4]); break;
            case C2S_LOGIN: C2SLogin((int)args[0], (string)args[1], (Dictionary<string, object?>)args[2]); break;
            case C2S_HEARTBEAT: C2SHeartBeat((long)args[0]); break;
            case C2S_GETFRIENDSLIST: C2SGetYHFriendsList(); break;
            case C2S_GETFRIENDSDETAIL: C2SGetYHFriendsDetail((int)args[0], (List<int>)args[1]); break;
        }
        VuZozWrap.PacketSend();
    }

    static void C2SConnect(long iVersion1, long iVersion2, long iEncode, long iSerial, string sIp)
    {
        PacketAddI(iVersion1, 1);
        PacketAddI(iVersion2, 1);
        PacketAddI(iEncode, 1);
        PacketAddI(iSerial, 1);
        PacketAddS(sIp);
        AwaitAnswer(ref m_oTimerConnect);
        m_Logger.Info("云禾直连-与服务器握手, iVersion1:{0}, iVersion2:{1}, iEncode:{2}, iSerial:{3}, sIp:{4}", iVersion1, iVersion2, iEncode, iSerial, sIp);
    }

    static void C2SLogin(int iAccountID, string sToken, Dictionary<string, object?> dLoginInfo)
    {
        PacketAddI(iAccountID, 4);
        PacketAddS(sToken);
        PacketAddS(JsonConvert.SerializeObject(dLoginInfo));
        AwaitAnswer(ref m_oTimerLogin);
        m_Logger.Info("云禾直连-登录, iAccountID:{0}", iAccountID);
    }

    static void AwaitAnswer(ref PubTimer? timeOut)
    {
        // A step has one timer at most. An older one left running would close the connection
        // although the newer request still has time.
        TimerManager.Instance.RemoveTimer(timeOut);
        timeOut = TimerManager.Instance.AddTimer(SecondsToAnswer, false, Net.OverTime);
    }

    /// <summary>
    /// Net.Close calls this, so that no time limit outlives the connection it was set for.
    /// </summary>
    internal static void RemoveTimeOuts()
    {
        TimerManager.Instance.RemoveTimer(m_oTimerConnect);
        TimerManager.Instance.RemoveTimer(m_oTimerLogin);
    }

    static void C2SHeartBeat(long iSeq)
    {
        // One byte is enough, as HeartBeat counts from 1 to 127 and then starts at 1 again.
        PacketAddI(iSeq, 1);
        m_Logger.Info("C2SHeartBeat: 云禾直连心跳发包:{0}", iSeq);
    }

    static void C2SGetYHFriendsList() => m_Logger.Info("C2SGetYHFriendsList: 请求云禾好友ID列表");

    static void C2SGetYHFriendsDetail(int iCount, List<int> lIdList)
    {
        // The count takes two bytes and each id four, so three ids make 2 + 3 * 4 = 14 bytes. The
        // count must match the list, as it comes before the ids and is not checked here.
        PacketAddI(iCount, 2);
        foreach (int id in lIdList) PacketAddI(id, 4);
        m_Logger.Info("C2SGetYHFriendsDetail: 获取{0}位战友详细数据", iCount);
    }

    public static void PacketAddI(long iValue, uint iLength) => VuZozWrap.PacketAddInt(iValue, iLength);

    /// <summary>
    /// The length counts bytes of UTF-8 and not characters: "é" is one character but gives 2.
    /// </summary>
    public static void PacketAddS(string sValue) => VuZozWrap.PacketAddString(sValue, (uint)Encoding.UTF8.GetByteCount(sValue));

    /// <summary>
    /// VuZoz calls this right after it has fetched a packet, and the handlers read their fields
    /// from that packet. A code without a case is logged and otherwise ignored.
    /// </summary>
    public static void OnServerCmd(int iCmd)
    {
        m_Logger.Info("云禾直连收到S2C协议: 0x{0:X}", iCmd);
        switch (iCmd)
        {
            case S2C_CONNECT: S2COnConnect(); break;
            case S2C_LOGIN: S2COnLogin(); break;
            case S2C_HEARTBEAT: S2CHeartBeat(); break;
            case S2C_GETFRIENDSLIST: S2CGetFriendsList(); break;
            case S2C_GETFRIENDSDETAIL: S2CGetFriendsDetail(); break;
        }
    }

    static void S2COnConnect()
    {
        m_sKey = UnpackBinaryString();
        UnpackInt(4);    // unused
        VuZoz? connection = Net.GetVuZozObj();
        // The connection holds the token, so without it there is nothing to log in with.
        if (connection == null) return;

        // Must stand before the login is sent: the key holds from the next packet on, so the login
        // is the first packet under it.
        VuZozWrap.SetNsCryptKey(m_sKey);
        Send(C2S_LOGIN, DataMgr.GetAccountID(), connection.GetToken(), Imlogic.GetConnectDict());
        HeartBeat.StartBeat();
        TimerManager.Instance.RemoveTimer(m_oTimerConnect);
        m_Logger.Info("0x700 S2COnConnect: 和服务器握手成功。");
    }

    static void S2COnLogin()
    {
        int result = UnpackInt(1);
        TimerManager.Instance.RemoveTimer(m_oTimerLogin);
        if (result == 0)
        {
            m_Logger.Info("0x701 ：S2COnLogin: 登录成功");
            // Only here does the count of attempts go back to zero. A connection or handshake that
            // succeeds does not end the reconnecting, since the login can still be refused.
            ReconnectMgr.StopRecconect();
            return;
        }
        m_Logger.Info("0x701 ：登录失败，原因：{0},开始重连", Refusals.GetValueOrDefault(result, ""));
        // Closes the connection and starts the reconnecting, which asks the game server for an
        // address and a token again instead of repeating the refused one.
        Net.OverTime();
    }

    static void S2CHeartBeat()
    {
        int number = UnpackInt(1);
        m_Logger.Info("0x721 ：收到心跳回包:{0}", number);
        // HeartBeat compares this number with that of its last beat, and the difference is the
        // number of beats still unanswered.
        HeartBeat.SetAnswerSeq((uint)number);
    }

    static void S2CGetFriendsList()
    {
        int count = UnpackInt(2);
        List<int> ids = [];
        while (ids.Count < count && VuZozWrap.UnpackInt(out int id, 4)) ids.Add(id);
        // A list that is cut short is dropped whole: with a count of 5 and only 3 ids in the
        // packet, no handler is called. A count of 0 passes and gives the handlers an empty array.
        if (ids.Count != count)
        {
            m_Logger.Warning("0x840: {0} of {1} ids have come", ids.Count, count);
            return;
        }
        m_Logger.Info("0x840 ：获取所有的战友ID: 数量:{0}", count);
        EventMgr.EmitGetFriendsList(count, [.. ids]);
    }

    static void S2CGetFriendsDetail()
    {
        // Text that could not be unpacked arrives as an empty string, which JsonReply reads as
        // null, so it ends here too.
        if (ReadDetails(UnpackBinaryString()) is not { } friends)
        {
            m_Logger.Warning("0x841: the details can't be read");
            return;
        }
        m_Logger.Info("0x841 ：获取到战友详细信息");
        EventMgr.EmitGetFriendsDetail(friends);
    }

    /// <summary>A friend whose own record can't be read is left out, and hides no other.</summary>
    static Dictionary<int, YHFriendReturn>? ReadDetails(string json)
    {
        // JRaw keeps each friend's record as unread text. The outer object can thus be read even
        // if one record has fields of the wrong type.
        if (JsonReply.Read<Dictionary<string, JRaw?>>(json) is not { } details) return null;

        Dictionary<int, YHFriendReturn> friends = [];
        foreach ((string name, JRaw? record) in details)
        {
            // A name that is no number, or one whose id is already in the result, rejects the
            // whole answer. If "7" has been added, "07" is also read as 7 and the method returns
            // null.
            if (!int.TryParse(name, CultureInfo.InvariantCulture, out int id) || friends.ContainsKey(id)) return null;
            if (JsonReply.Read<YHFriendDetail>(record?.ToString()) is { } detail) friends[id] = FormatReturnDetail(id, detail);
        }
        return friends;
    }

    /// <summary>
    /// The id is passed separately because it is the record's name in the JSON, not one of the
    /// fields copied here.
    /// </summary>
    public static YHFriendReturn FormatReturnDetail(int iYHID, YHFriendDetail oYHFriendDetail) => new()
    {
        iYHID = iYHID,
        iIcon = oYHFriendDetail.icon,
        sIconUrl = oYHFriendDetail.icon_file,
        sNick = oYHFriendDetail.nick,
        sRemark = oYHFriendDetail.remark,
        iState = oYHFriendDetail.state,
        iCustomstate = oYHFriendDetail.customstate,
        sGameName = oYHFriendDetail.game_name,
    };

    /// <returns>0 behind the packet's end.</returns>
    public static int UnpackInt(uint iLength) => VuZozWrap.UnpackInt(out int value, iLength) ? value : 0;

    public static string UnpackBinaryString()
    {
        // The cast keeps the low 16 bits, so the length lies between 0 and 65535 even if the
        // library gives a negative number: -1 becomes 65535.
        int length = (ushort)UnpackInt(2);
        // The extra byte keeps the array from being empty at length 0, for which "fixed" would
        // give the library a null pointer. It is not part of the returned text.
        byte[] bytes = new byte[length + 1];
        return VuZozWrap.UnpackBin(bytes, (uint)length) ? Encoding.UTF8.GetString(bytes, 0, length) : "";
    }
}
