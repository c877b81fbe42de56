using Client;
using VTPublic.WebUtil;

namespace VTPublic.GamePlatform;

/// <summary>Wraps records into envelopes, and knows the collector and the attribution service of each environment.</summary>
public class BigDataStatistics : Singleton<BigDataStatistics>
{
    internal static readonly PubLog Logger = new("bigdatastatistics");

    static string cryptKey => BuildSettings.Text("keys.analytics");

    public static List<string> UrlInnerTestXq => Collectors("inner");
    public static List<string> UrlInnerTestRw => Collectors("studioInner");
    public static List<string> UrlOutTest => Collectors("test");
    public static List<string> UrlOverseaTest => UrlOutTest;
    public static List<string> UrlNormal => Collectors("public");
    public static List<string> UrlOverseaNormal => Collectors("overseas");

    static List<string> Collectors(string environment) => BuildSettings.Read<List<string>>("addresses.collectors." + environment);

    bool IsUseTestUrl;

    /// <summary>Sends the mainland's public records to the test collector.</summary>
    public void SetUseTestUrl(bool bUse) => IsUseTestUrl = bUse;

    static IPubInterface Game => PubInterfaceMgr.Instance.GetPubInterface() ?? throw new InvalidOperationException("IPubInterface not init yet");

    public List<string> BigdataUrl => (Game.IsInnerNet(), Game.IsOutTest(), Game.IsOverseas()) switch
    {
        (true, _, _) => Game.IsRuwenGame() ? UrlInnerTestRw : UrlInnerTestXq,
        (_, true, true) => UrlOverseaTest,
        (_, true, false) => UrlOutTest,
        (_, false, true) => UrlOverseaNormal,
        (_, false, false) => IsUseTestUrl ? UrlOutTest : UrlNormal,
    };

    public void SendBigData(string body) => Send(BuildHttpInfo(body));

    /// <summary>In one envelope.</summary>
    public void SendBigData(List<string> bodys) => Send(BuildHttpInfo(bodys));

    void Send(string envelope)
    {
        var (interval, tries) = (PlatformUtil.BigdataSendInterval, PlatformUtil.BigdataMaxSendTimes);
        if (interval <= 0 || tries <= 0) (interval, tries) = (0, 0);
        BdConfirmSendMng.Instance.Send(BigdataUrl, envelope, interval, tries);
    }

    /// <summary>For the next flush of the cache.</summary>
    public void HandCachingBdDataToFile(string body) => BdCachingData.Instance.CachingBdDataToFile(BuildHttpInfo(body));

    public string BuildHttpInfo(string body) => $"[{GemItemInfo(body)}]";

    public string BuildHttpInfo(List<string> bodys) => $"[{string.Join(',', bodys.Select(GemItemInfo))}]";

    public string GemItemInfo(string body) => $$"""{"headers":{ "_enc":1},"body":"{{DesTool.Encrypt(body, cryptKey)}}"}""";

    public static string AdvUrlInnerTestXq => Attribution("inner");
    public static string AdvUrlInnerTestRw => AdvUrlInnerTestXq;
    public static string AdvUrlOutTest => Attribution("test");
    public static string AdvUrlOverseaTest => AdvUrlOutTest;
    public static string AdvUrlNormal => Attribution("public");
    public static string AdvUrlOverseaNormal => Attribution("overseas");

    static string Attribution(string environment) => BuildSettings.Text("addresses.attribution." + environment);

    public string AdvUrl => (Game.IsInnerNet(), Game.IsOutTest(), Game.IsOverseas()) switch
    {
        (true, _, _) => Game.IsRuwenGame() ? AdvUrlInnerTestRw : AdvUrlInnerTestXq,
        (_, true, true) => AdvUrlOverseaTest,
        (_, true, false) => AdvUrlOutTest,
        (_, false, true) => AdvUrlOverseaNormal,
        (_, false, false) => AdvUrlNormal,
    } + "callback/log";

    /// <param name="body">The query, which tells of the player and so stays out of the log.</param>
    public void SendAdvData(string body, HttpClient.HttpCallBack? callback)
    {
        Logger.Info("strUrl={0}", AdvUrl);
        HttpClient.Get(AdvUrl + body, callback, 0);
    }
}
