/*
 * Settles whether the client is in front of a store's reviewers and keeps the answer in
 * m_IOSReviewState, which is None until then. CheckReviewState makes unpublished builds and office
 * test devices Official at once; for others the Review library answers through OnReviewVersion. A
 * first yes only opens a connection to the review server, whose hello starts a second judgement,
 * and that answer is final. While this connection lives, it stands in for the shared network
 * instance, and DisconnectReviewServer puts the earlier one back.
 */
using Client;
using Engine;
using Q7B3.Res;
using Utility;
using VTPublic;
using VTPublic.AppstoreReview;
using VTPublic.VTNet;
using VTPublic.XQ;
using VTPublic.XQ.AppstoreReview.GameServer;

namespace Q7B3;

/// <summary>
/// None means undecided, not "no": ReviewNetClientFeedback goes on trying only while the state is
/// None.
/// </summary>
public enum IOSReviewState { None = 0, Review = 1, Official = 2 }

/// <summary>Whether this client is the one that a store reviews. Where the client itself thinks so, the review server has the last word.</summary>
public class IOSApprovalMgr : Singleton<IOSApprovalMgr>
{
    public const int C2GS_GAME_PUBLIC = 209;
    public const int GS2C_PUBLOGIN_HELLO = 1;

    const int LoginSubId = 224;

    public IOSReviewState m_IOSReviewState;

    public IOSReviewState GetReviewState() => m_IOSReviewState;

    /// <summary>
    /// Needs both the marker file and an office network. The zone is None until the network probe
    /// has answered, so a call before that gives false even in an office.
    /// </summary>
    public bool IsDevelopmentTestEnv() => ResManager.Instance.fileLoader.FileExists("DevelopmentTest.ini", ReadMode.CheckALL) && IsLocalAreaNetwork();

    /// <summary>
    /// Relies on the numbering of NetZone: 2 (XQInner) to 10 (QZOuter) pass, while None (0),
    /// Unknown (1) and Public (11) don't. A new office zone has to be numbered inside that range.
    /// </summary>
    static bool IsLocalAreaNetwork() => NetZoneUtility.Instance.curNetZone is >= NetZone.XQInner and <= NetZone.QZOuter;

    public void CheckReviewState()
    {
        bool published = AppPublishConfig.isPublishMode, inOffice = IsDevelopmentTestEnv(), decided = !published || inOffice;
        if (!published) GameStart.SetVTNetLog();
        EngineLog.LogWarningFormat("审核测试 CheckReviewState AppPublishConfig.isPublishMode:{0} IsDevelopmentTestEnv:{1} {2}", published, inOffice, decided);
        if (decided)
        {
            m_IOSReviewState = IOSReviewState.Official;
            return;
        }

        Q7B3PubInterface.Instance.Register();
        Datastorage.DirectoryPath = "Ini";
        // Has to be set before JudgeClient, since the verdict comes back only through this action.
        Review.Instance.SetIsReviewVersionAction(OnReviewVersion);
        Review.Instance.SetGameServerAPI(new XQGameServerFactory().CreateGameServer());
        Review.Instance.JudgeClient();
        EngineLog.LogWarning("审核测试 CheckReviewState end");
    }

    /// <summary>
    /// Set by the first yes and never cleared, which is how OnReviewVersion tells the client's own
    /// guess from the verdict after the server was asked.
    /// </summary>
    bool m_StartJudgeServerReview;

    void OnReviewVersion(bool isReview)
    {
        EngineLog.LogWarningFormat("审核测试 OnReviewVersion isReview:{0}  m_StartJudgeServerReview:{1}", isReview, m_StartJudgeServerReview);
        if (isReview && !m_StartJudgeServerReview)
        {
            (m_StartJudgeServerReview, m_CurConnectTime, m_IOSReviewState) = (true, 0, IOSReviewState.None);
            ConnectReviewServer();
            return;
        }
        // Reached by a no at either stage, which gives Official, or by a yes once the server has
        // been asked, which gives Review.
        m_IOSReviewState = isReview ? IOSReviewState.Review : IOSReviewState.Official;
        DisconnectReviewServer();
    }

    const int m_MaxReconnectTime = 5;

    /// <summary>
    /// Counts the attempts begun. It goes from 0 to 1 on the first connection; failures at 1 to 4
    /// lead to another attempt, and the failure of the fifth ends in Review.
    /// </summary>
    int m_CurConnectTime;
    ReviewServerInfo? m_ReviewServerInfo;
    SceneObject? m_ReviewNetObject;
    NetClient? m_ReviewNetClient;
    VTNetClient? m_ReviewNetInterface;
    NetInterface? _sharedBefore;

    void ConnectReviewServer()
    {
        EngineLog.LogWarningFormat("[IOSApprovalMgr] Start Judge Server Time: {0}", ++m_CurConnectTime);
        int serverId = AppPublishConfig.config.iosApprovalServerId;
        // The entry found, with the proxy for the zone of that moment, is kept for later attempts.
        // If the list has no such server, another attempt wouldn't help, so the state becomes
        // Review at once.
        if ((m_ReviewServerInfo ??= ReviewServerInfo.Find(serverId, NetZoneUtility.Instance.curNetZone)) is not { } server)
        {
            EngineLog.LogErrorFormat("[IOSApprovalMgr] The server list has no review server {0}", serverId);
            m_IOSReviewState = IOSReviewState.Review;
            return;
        }

        m_ReviewNetObject = new SceneObject("ReviewNetClient") { KeepOverLoads = true };
        m_ReviewNetClient = m_ReviewNetObject.AddComponent<NetClient>();
        // The handlers are in place before Connect, so that an early failure isn't missed.
        m_ReviewNetClient.SetServerCommandHandler(OnCmd);
        m_ReviewNetClient.SetConnectFailHandler(OnConnectReviewServerFailed);
        m_ReviewNetClient.SetDisconnectHandler(OnDisconnectReviewServer);

        EngineLog.LogWarningFormat("[IOSApprovalMgr] Connect to {0}", server);
        if (server.useProxy) m_ReviewNetClient.SetProxy(server.proxyIP, server.proxyPort);
        m_ReviewNetClient.Connect(server.ip, server.port);

        // Remembered so that DisconnectReviewServer can restore it; otherwise users of
        // NetClientMgr would be left with a closed review connection.
        _sharedBefore = NetClientMgr.Instance.GetNetInstance();
        NetClientMgr.Instance.SetNetInstance(m_ReviewNetInterface = new VTNetClient { NetObj = m_ReviewNetClient });
    }

    void OnCmd(int command)
    {
        if (command != C2GS_GAME_PUBLIC) return;

        // The hello is kept from the login, which would take it for its own server's.
        VTNetClient net = m_ReviewNetInterface!;
        // Each UnpackInt takes the next value of the message, so the order of the reads matters:
        // the sub id comes first, and the login's value is read only when the sub id is the
        // login's.
        int subId = net.UnpackInt(1);
        if (subId != LoginSubId) XQPublicProtocol.Instance.GS2CPublic(net, subId);
        else if (net.UnpackInt(1) == GS2C_PUBLOGIN_HELLO)
        {
            EngineLog.LogWarning("[IOSApprovalMgr] Connect Review Server Success.");
            EngineLog.LogWarning("[IOSApprovalMgr] Start Judge Server.");
            Review.Instance.JudgeServer();
        }
    }

    void OnConnectReviewServerFailed()
    {
        EngineLog.LogWarning("[IOSApprovalMgr] Connect Review Server Failed.");
        ReviewNetClientFeedback();
    }

    void OnDisconnectReviewServer()
    {
        EngineLog.LogWarning("[IOSApprovalMgr] Disconnect Review Server.");
        ReviewNetClientFeedback();
    }

    /// <summary>Tries again. A review server that can't be reached counts as a yes.</summary>
    public void ReviewNetClientFeedback()
    {
        // Comes first because ConnectReviewServer overwrites the fields, and the old connection
        // object could then no longer be found and destroyed.
        DisconnectReviewServer();
        if (m_IOSReviewState != IOSReviewState.None || !App.Running) return;

        if (m_CurConnectTime < m_MaxReconnectTime) ConnectReviewServer();
        else m_IOSReviewState = IOSReviewState.Review;
    }

    void DisconnectReviewServer()
    {
        // Makes the call harmless when there is no connection, as when the client's first answer
        // is already no.
        if (m_ReviewNetObject == null) return;

        // Restored only if the review connection is still the shared one, so that an instance
        // somebody else has set meanwhile isn't overwritten.
        if (NetClientMgr.Instance.GetNetInstance() == m_ReviewNetInterface) NetClientMgr.Instance.SetNetInstance(_sharedBefore);
        m_ReviewNetClient!.ClearDisconnectHandler();    // else this end would count as a lost line
        m_ReviewNetClient.Disconnect();
        EngineObject.Destroy(m_ReviewNetObject);
        (m_ReviewNetObject, m_ReviewNetClient, m_ReviewNetInterface, _sharedBefore) = (null, null, null, null);
    }

    /// <summary>What the configuration host says beforehand. It blocks until the answer is there.</summary>
    public bool TempPreJudgeReview()
    {
        using var request = new WebRequest("GET", BuildSettings.Text("addresses.configuration") + "/ios_stable/update.txt") { TimeLimit = 10 };
        request.Send();
        SpinWait.SpinUntil(() => request.Done);
        // An empty Error means success. A failure answers false, unlike an unreachable review
        // server, which counts as Review. The result is only returned; m_IOSReviewState stays as
        // it is.
        if (request.Error != "")
        {
            EngineLog.LogError("update.ini 失败。error：" + request.Error);
            return false;
        }

        var ini = new IniFile();
        ini.LoadFromText(request.Text);
        return ini["Setting"]["Aprl"].ToBool(false);
    }
}
