using VTPublic.DataCenter.Domain;

namespace VTPublic.XQ.CommonInteraction;

/// <summary>What the game server told last.</summary>
public class CommonInteraction : Singleton<CommonInteraction>
{
    static readonly PubLog m_Logger = new("commoninteraction");

    int m_iServerTime;
    int m_iAccountID;

    /// <summary>Unix seconds.</summary>
    public void SetServerTime(int time) => m_iServerTime = time;
    public int GetServerTime() => m_iServerTime;

    public void SetAccountID(int id) => m_iAccountID = id;
    public int GetAccountID() => m_iAccountID;

    string? m_sCIPType = "";
    Action<Domain>? AutoSetDomainCB;

    /// <summary>The tag of the environment that the server belongs to.</summary>
    public void SetCIPType(string? tag)
    {
        m_sCIPType = tag;
        SetAutoDomain(tag);
    }

    public string? GetCIPType() => m_sCIPType;

    /// <summary>The callback gets the domain set of each tag.</summary>
    public void SetAutoSetDomainCB(Action<Domain>? callback) => AutoSetDomainCB = callback;

    public void SetAutoDomain(string? tag)
    {
        Domain domain = GetAutoDomain(tag);
        if (AutoSetDomainCB == null) return;

        m_Logger.Debug("Autoset Domain is {0}", domain);
        AutoSetDomainCB(domain);
    }

    enum Stage { Public, Inner, OutTest, Audit }

    static readonly Dictionary<string, (Stage Stage, Func<Domain> NewDomain)> Environments = new()
    {
        ["PUB"] = (Stage.Public, () => new Product_CN_Mainland()),
        ["TW"] = (Stage.Public, () => new Product_TW()),
        ["INNER"] = (Stage.Inner, () => Game?.IsOverseas() == true ? new InternalDevelop_TW() : new InternalDevelop_CN()),
        ["TEST"] = (Stage.OutTest, () => new ExternalDevelop_CN()),
        ["HWTEST"] = (Stage.OutTest, () => new ExternalDevelop_TW()),
        ["SHENHE"] = (Stage.Audit, () => new ExternalReview_CN()),
        ["SHENHE_NEW"] = (Stage.Audit, () => new ExternalReview_CN()),
        ["HKSHENHE"] = (Stage.Audit, () => new ExternalReview_CN()),
        ["_"] = (Stage.Public, () => new InternalDevelop_CN()),
    };

    static IPubInterface? Game => PubInterfaceMgr.Instance.GetPubInterface();

    bool m_bIsIntService, m_bIsOutTest, m_bIsAudit, m_bTempIsAudit;

    /// <summary>Also sets the flags, unless the tag is unknown. Without a tag the stored one counts.</summary>
    public Domain GetAutoDomain(string? tag)
    {
        tag ??= m_sCIPType;
        if (tag == null) m_Logger.Error("未设置账号中心服务器");

        bool known = Environments.TryGetValue(tag ?? "", out var found);
        if (known) (m_bIsIntService, m_bIsOutTest, m_bIsAudit) = (found.Stage == Stage.Inner, found.Stage == Stage.OutTest, found.Stage == Stage.Audit);
        m_bTempIsAudit = m_bIsAudit;
        m_Logger.Debug("IP type is {0}", tag);
        return known ? found.NewDomain() : new InternalDevelop_CN();
    }

    public bool IsInnerNet() => m_bIsIntService;

    public bool IsOutTest() => m_bIsOutTest;

    /// <summary>The server is the one for the reviewers of a store.</summary>
    public bool IsAuditVersion() => m_bIsAudit;

    public void SetAuditVersion(bool isAudit) => m_bIsAudit = isAudit;

    /// <summary>Back to what the last tag said.</summary>
    public void ReSetAuditVersion() => m_bIsAudit = m_bTempIsAudit;

    /// <summary>A build for the inner network has met a server outside it.</summary>
    public bool IsNotAllowInner()
    {
        if (Game?.IsInnerNet() != true) return false;

        m_Logger.Debug("当前网段类型: {0}", m_sCIPType);
        return m_sCIPType != "INNER";
    }
}
