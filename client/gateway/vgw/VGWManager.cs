/*
 * Receives the gateway library's replies as text, parses them into records and passes those to
 * registered callbacks. OnFrame runs the library's pump, through which its answers are fetched.
 * Token replies pass through OnToken, which logs them and then parses for one server or for all
 * servers, as the flag in VGWProxy says. Delay and switch replies each have a parser and a single
 * callback slot, while token callbacks are kept per server id or in one general slot. Callbacks
 * must be bound before a reply comes, since a reply is not held for later ones.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Client;
using Engine;

namespace VTPublic.VGW;

/// <summary>Turns the gateway library's answers into records, and hands them to those who have asked through <see cref="VGWProxy"/>.</summary>
public partial class VGWManager : MonoSingleton<VGWManager>
{
    const int AnyServer = -1, TokenReply = 2;

    static readonly Dictionary<int, string> errorMsg = new()
    {
        [0] = "成功",
        [1] = "业务服务器响应超时",
        [2] = "业务服务器负载满",
        [3] = "无可用的vgw代理",
        [4] = "VGW接入服务响应超时",
        [5] = "短时间请求太多",
        [6] = "被禁止请求",
        [7] = "非法请求,一般格式不对",
        [8] = "http头有问题",
        [9] = "http方法有问题",
        [10] = "参数问题",
        [11] = "业务服停服",
        [12] = "全服代理请求没有获取到raw_proxy",
    };

    /// <summary>
    /// Keyed by the s_type of a measurement. The same number ends up in VgwDelayInfo.IsReal.
    /// </summary>
    static readonly Dictionary<int, string> delayType = new()
    {
        [1] = "实体服测速结果",
        [2] = "公网代理服测速结果",
        [3] = "私网代理服测速结果",
        [4] = "运维测速（ping_list下发）结果",
        [5] = "全服代理测速结果",
        [6] = "运维测速（全服代理下发）结果",
    };

    readonly PubLog m_Logger = new("vgwproxy");
    /// <summary>
    /// Callbacks stay after delivery, until DelAccessTokenCB takes them out. Dispatch looks at
    /// whether this is empty to choose between these and the general callback.
    /// </summary>
    readonly Dictionary<int, List<Action<VgwInfo>>> AccessTokenCBDict = [];
    Action<VgwInfo>? AccessTokenCB;
    Action<VgwDelayInfo?>? AccessDelayCB;
    Action<VgwSwitchChannelInfo>? SwitchChannelDataCB;
    Action<VgwAllServerTokenInfo>? ASAccessTokenCB;

    /// <summary>The last token.</summary>
    public VgwInfo Info { get; private set; } = new();

    static VGWProxy Facade => VGWProxy.Instance;

    /// <summary>
    /// Must run for answers to arrive: VGWProxy creates this object with each request for that
    /// reason.
    /// </summary>
    protected override void OnFrame() => VGWLib.DisposeSynchronizedObjects();

    /// <param name="bsid">-1 sets the general callback, which hears only while no server has one of its own.</param>
    public void BindAccessTokenCB(Action<VgwInfo> callback, int bsid)
    {
        // The general callback is replaced by a new one, while those of a server pile up: binding
        // the same one twice makes it run twice.
        if (bsid == AnyServer) AccessTokenCB = callback;
        else if (!AccessTokenCBDict.TryAdd(bsid, [callback])) AccessTokenCBDict[bsid].Add(callback);
    }

    /// <param name="bsid">-1 drops all.</param>
    public void DelAccessTokenCB(int bsid)
    {
        if (bsid == AnyServer)
        {
            // Both have to go. Emptying the dictionary alone would let the general callback hear
            // again, because Dispatch turns to it when the dictionary is empty.
            AccessTokenCB = null;
            AccessTokenCBDict.Clear();
        }
        else if (!AccessTokenCBDict.Remove(bsid)) m_Logger.Warning("没有设置该bsid对应的回调，无需移除！");
    }

    public void BindAccessDelayCB(Action<VgwDelayInfo?>? callback) => AccessDelayCB = callback;
    public void BindSwitchChannelDataCB(Action<VgwSwitchChannelInfo>? callback) => SwitchChannelDataCB = callback;
    public void BindASAccessTokenCB(Action<VgwAllServerTokenInfo>? callback) => ASAccessTokenCB = callback;

    public string GetErrorResults(int errorCode) => errorMsg.GetValueOrDefault(errorCode, "未知错误！请联系vgw查证");

    /// <param name="data">"type|code|reply|server" for each server.</param>
    public void GetAccessTokenCB(Dictionary<int, string> data)
    {
        foreach (string joined in data.Values)
        {
            // Caught for each server separately, so one malformed answer does not keep the others
            // from being read.
            try { OnToken(joined); }
            catch (Exception error) { m_Logger.Error("{0}", error); }
        }
    }

    void OnToken(string joined)
    {
        // The reply may hold the separator too.
        int last = joined.LastIndexOf('|');
        // The server id is cut off at the last separator and the rest split into at most three, so
        // separators inside the reply survive: 2|0|a|b|17 gives type 2, code 0, reply a|b and
        // server 17.
        string[] fields = joined[..last].Split('|', 3);
        (int type, int code, string reply, int server) = (Number(fields[0]), Number(fields[1]), fields[2], Number(joined[(last + 1)..]));
        m_Logger.Info("请求vgw得到返回值：type={0}，result={1}", type, code);
        m_Logger.Debug("请求vgw得到返回值：info={0}，bsid={1}", WithoutToken(reply), server);

        // Success needs both the token type and code 0. Anything else sends an empty VgwInfo,
        // whose Success is false, so that the waiting callback learns of the failure.
        if (type != TokenReply || code != 0)
        {
            m_Logger.Info("请求vgw失败，原因：{0}", GetErrorResults(code));
            if (!Dispatch(new VgwInfo(), server)) m_Logger.Warning("没有找到多路请求下对应bsid的回调函数！");
        }
        else if (Facade.GetAllServersType()) ParseAllServerData(reply);
        else ParseRawServerData(reply);
    }

    /// <returns>False if only other servers have callbacks.</returns>
    bool Dispatch(VgwInfo info, int server)
    {
        // Set before the callbacks run and even when none matches, so a failed request replaces
        // the last good token with an empty record.
        Info = info;
        // An unset general callback still counts as delivered. The server's list is copied first,
        // because a callback may bind or remove callbacks while the loop runs.
        if (AccessTokenCBDict.Count == 0) AccessTokenCB?.Invoke(info);
        else if (AccessTokenCBDict.TryGetValue(server, out List<Action<VgwInfo>>? callbacks)) Array.ForEach([.. callbacks], callback => callback(info));
        else return false;
        return true;
    }

    public void ParseRawServerData(string? info)
    {
        // An empty text reaches no callback and leaves Info as it was.
        if (string.IsNullOrEmpty(info))
        {
            m_Logger.Info("单服代理数据为空！");
            return;
        }
        try
        {
            var reply = JsonReply.Parse<TokenInfoForJson>(info);
            // Null groups and entries and lines with fewer than four cells are skipped, but a cell
            // that is no integer throws and loses the whole reply. Delay starts at 0, as nothing
            // in the reply fills it.
            List<VgwServerInfo> lines = [.. (reply.servers ?? []).SelectMany(server => server?.s ?? []).Select(entry => entry?.normal).OfType<List<object>>()
                .Where(line => line.Count >= 4).Select(line => new VgwServerInfo(Text(line[0]), Number(line[1]), Number(line[2]), Number(line[3]), 0))];
            // Runs before Dispatch, since the record takes this very list. The key is built from
            // the same three values as in GetAccessDelayCB, which names the file of the saved
            // measurement by it.
            PutBestFirst(lines, CacheKey(reply.bsid, reply.port, reply.proid));
            if (!Dispatch(new VgwInfo(true, reply.token ?? "", reply.bsid, reply.port, lines), reply.bsid)) m_Logger.Info("没有找到多路请求下，对应bsid的回调函数！");
        }
        catch (Exception error)
        {
            m_Logger.Error("解析单服代理数据异常：{0}", error);
        }
    }

    public void ParseAllServerData(string? info)
    {
        if (string.IsNullOrEmpty(info))
        {
            m_Logger.Info("全服代理数据为空！");
            return;
        }
        try
        {
            var reply = JsonReply.Parse<AllServerTokenInfoForJson>(info);
            if (reply.raw_proxy == null)
            {
                m_Logger.Info("请求全服代理返回的链路数据为空！");
                return;
            }
            // raw_proxy is itself JSON text inside the JSON reply, hence the second parse. The
            // callback gets the groups both as parsed and as typed records; one bad entry throws,
            // and then it is not called.
            var groups = JsonReply.Parse<Dictionary<string, List<List<object>>>>(reply.raw_proxy);
            var servers = groups.ToDictionary(group => group.Key, group => group.Value.ConvertAll(ReadProxy));
            ASAccessTokenCB?.Invoke(new VgwAllServerTokenInfo(true, reply.token, reply.bsid, reply.port, reply.ip, groups, servers));
        }
        catch (Exception error)
        {
            m_Logger.Error("解析全服代理数据异常：{0}", error);
        }
    }

    static VgwAllServerInfo ReadProxy(List<object> entry)
    {
        // An entry such as [host:8000, 35.6, 4, 0.02] gives port 8000, avg_rtt 36, jitter 4 and
        // drop_rate 0.02. Convert.ToInt32 rounds a fractional JSON number, where Number would
        // throw.
        string[] address = Text(entry[0]).Split(':');
        return new VgwAllServerInfo
        {
            ip = address[0],
            proxy_port = Number(address[1]),
            avg_rtt = Convert.ToInt32(entry[1], CultureInfo.InvariantCulture),
            jitter = Convert.ToInt32(entry[2], CultureInfo.InvariantCulture),
            drop_rate = Fraction(entry[3]),
        };
    }

    /// <summary>The callback gets null if no line was found.</summary>
    public void GetAccessDelayCB(string data)
    {
        m_Logger.Debug("AccessDelay的回调数据：{0}", WithoutToken(data));
        if (JsonReply.Read<VgwDelayInfoForJson>(data) is not { s: { } best } reply)
        {
            m_Logger.Warning("vgw请求测速返回数据为空{0}", WithoutToken(data));
            AccessDelayCB?.Invoke(null);
            return;
        }
        m_Logger.Info(delayType.GetValueOrDefault(reply.s_type, "未知类型测速结果！"));
        Facade.VgwPathMd5 = CacheKey(reply.bsid, reply.port, reply.proid);
        // The first cell packs address, port and UDP port, the second is the delay:
        // "host,8000,8001" with 23.5 gives Port 8000, UdpPort 8001 and Delay 23.5.
        string[] line = Text(best[0]).Split(',');
        var info = new VgwDelayInfo(line[0], Number(line[1]), Fraction(best[1]), Number(line[2]), reply.s_type);
        // Worked out now and not inside the delayed write, because another answer may change
        // VgwPathMd5 before that runs.
        string file = CacheFile(Facade.VgwPathMd5);
        // Results for all servers are not saved.
        if (!Facade.GetAllServersType()) Disk.Later(() => SaveVgwInfo(file, info));
        AccessDelayCB?.Invoke(info);
    }

    public void GetSwitchChannelDataCB(string data)
    {
        m_Logger.Info("获取到比当前延迟更小的线路！");
        try
        {
            string[] fields = data.Split('|');
            // The UDP port stands before the TCP port here, unlike in the other replies:
            // host|9001|9000|20|45 means UDP 9001, TCP 9000, best average 20 and own average 45.
            SwitchChannelDataCB?.Invoke(new VgwSwitchChannelInfo(fields[0], Number(fields[1]), Number(fields[2]), Number(fields[3]), Number(fields[4])));
        }
        catch (Exception error)
        {
            m_Logger.Error("{0}", error);
        }
    }

    /// <returns>Of a damaged text, what stands before the damage.</returns>
    public List<VgwGetParamResult> GetParamDict(string? sData)
    {
        List<VgwGetParamResult> results = [];
        if (string.IsNullOrEmpty(sData)) return results;

        try
        {
            // ReadFigures yields lazily and AddRange appends one by one, so lines read before a
            // bad one stay in the list. If the JSON itself cannot be parsed, the list is empty.
            foreach (VgwListInfo entry in JsonReply.Parse<VgwParamInfo>(sData).normal ?? []) results.AddRange(ReadFigures(entry.info!));
        }
        catch (Exception error)
        {
            m_Logger.Error("{0}", error);
        }
        return results;
    }

    /// <summary>
    /// The first cell may name several lines, which all share the figures of the other cells:
    /// "a:1:2#b:3:4" gives two results with equal delays. The last cell is a list parted by single
    /// spaces, so "12 15 9" becomes 12, 15, 9.
    /// </summary>
    static IEnumerable<VgwGetParamResult> ReadFigures(List<object> values) => Text(values[0]).Split('#').Select(line => line.Split(':')).Select(line => new VgwGetParamResult
    {
        Ip = line[0],
        TcpPort = Number(line[1]),
        UdpPort = Number(line[2]),
        Times = Number(values[1]),
        MaxDelay = Number(values[2]),
        MinDelay = Number(values[3]),
        AvgDelay = Number(values[4]),
        DelayTimes = [.. Text(values[5]).Split(' ').Select(Number)],
    });

    static string Text(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    /// <summary>
    /// Goes through text so that JSON numbers and quoted numbers both work. Null becomes an empty
    /// text, which throws like a fraction does.
    /// </summary>
    static int Number(object value) => int.Parse(Text(value), CultureInfo.InvariantCulture);
    /// <summary>
    /// The invariant culture matters: under German settings 0.5 would be read as 5.
    /// </summary>
    static float Fraction(object value) => float.Parse(Text(value), CultureInfo.InvariantCulture);

    /// <summary>
    /// Keeps tokens out of the log. The closing quote is not matched and so remains: "token":"abc"
    /// becomes "token":"***".
    /// </summary>
    static string WithoutToken(string json) => Regex.Replace(json, """("token"\s*:\s*")[^"]*""", "$1***");
}
