using Client;
using Engine;
using VTPublic.AppstoreReview.GameServer;
using VTPublic.Cryptography.Cipher;
using VTPublic.WebUtil;

namespace VTPublic.AppstoreReview;

public static class AppstoreReviewAction
{
    /// <summary>Gets every verdict.</summary>
    public static Action<bool>? IsReviewVersion;

    /// <summary>Takes the game server's answer.</summary>
    public static Action<int>? OnCheckResult;
}

/// <summary>Judges whether this is the build that a store reviews. Each verdict replaces the one before.</summary>
public class Review : Singleton<Review>
{
    /// <summary>No version is known to be under review.</summary>
    public const string NOT_CHECK_REVIEW_VERSION = "0";

    // Why a verdict was given, for the log.
    const int ByPlatform = 1, NoProbeLeft = 3, ProbeNamesOther = 4, ProbeNamesThis = 5, ServerSaysYes = 6, ServerSaysNo = 7;

    internal static readonly PubLog m_Logger = new("appstorereview");

    public override void Init() => AppstoreReviewAction.OnCheckResult = OnCheckResult;

    bool m_bIsReviewVersion;

    public bool IsReviewVersion() => m_bIsReviewVersion;

    public void SetIsReviewVersionAction(Action<bool>? callback) => AppstoreReviewAction.IsReviewVersion = callback;

    public void SetReviewVersion(bool value, int reason)
    {
        m_Logger.Warning("审核测试 SetReviewVersion:{0}  i:{1}", value, reason);
        m_bIsReviewVersion = value;
        AppstoreReviewAction.IsReviewVersion?.Invoke(value);
    }

    void Decide(bool underReview, int reasonIfSo, int reasonIfNot)
    {
        SetReviewVersion(underReview, underReview ? reasonIfSo : reasonIfNot);
        if (!underReview) Datastorage.SaveVersion(NOT_CHECK_REVIEW_VERSION);
    }

    public bool IsIOS() => false;

    /// <summary>The stores of this platform have no review server.</summary>
    public void JudgeClient() => SetReviewVersion(false, ByPlatform);

    // The probe

    /// <summary>The addresses still to ask. Who starts the probe fills it, say from <see cref="Datastorage.GetUrlList"/>.</summary>
    public List<string> m_ClientSHUrl = [];

    string m_ClientVersion = NOT_CHECK_REVIEW_VERSION;

    /// <summary>Asks one address after the other for the version under review. If none tells, it is this one.</summary>
    public void RequestUrl()
    {
        if (m_ClientSHUrl is not [var address, ..])
        {
            SetReviewVersion(true, NoProbeLeft);
            return;
        }
        m_Logger.Info("审核测试 RequestUrl {0}  {1}", m_ClientSHUrl.Count, LogAddress.Of(address));
        m_ClientSHUrl.RemoveAt(0);
        HttpClient.Get(address, UrlCallBack, 0);
    }

    public void UrlCallBack(WebRequest reply)
    {
        if (VersionIn(reply) is not { } version)
        {
            RequestUrl();
            return;
        }
        m_Logger.Info("UrlCallBack, version:{0}", version);
        m_ClientVersion = version;
        Decide(version == PubInterfaceMgr.Instance.GetPubInterface()?.GetAppVersion(), ProbeNamesThis, ProbeNamesOther);
    }

    static string? VersionIn(WebRequest reply)
    {
        if (reply.NetworkError || reply.Status != 200)
        {
            if (reply.NetworkError) m_Logger.Info("UrlCallBack isNetworkError error={0}", reply.Error);
            else m_Logger.Info("UrlCallBack responseCode={0}", reply.Status);
            return null;
        }

        m_Logger.Info("UrlCallBack success: {0}", reply.Text);
        string? version = Datastorage.Parse(() => Datastorage.DataCipher ? Cipher.Instance.CipherFileDataDecrypt(reply.Text) : reply.Text)?["Version"]?.ToString();
        if (version == null) m_Logger.Info("UrlCallBack, jsonload failed!");
        return version;
    }

    // The game server

    GameServerAPI? m_GameServer;

    public void SetGameServerAPI(GameServerAPI? adapter) => m_GameServer = adapter;

    public GameServerAPI GetGameServerAPI() => m_GameServer ?? throw new InvalidOperationException("please SetGameServerAPI!");

    /// <summary>Asks about the version that the probe has named.</summary>
    public void JudgeServer() => GetGameServerAPI().C2GSAppVersion(m_ClientVersion);

    public void OnCheckResult(int result)
    {
        m_Logger.Info("OnCheckResult:{0}", result);
        Decide(result >= 1, ServerSaysYes, ServerSaysNo);
    }
}
