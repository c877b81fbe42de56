using VTPublic;

namespace Q7B3;

public enum IOSReviewState { None = 0, Review = 1, Official = 2 }

/// <summary>Whether this client is the one that a store reviews. None until that is decided.</summary>
public class IOSApprovalMgr : Singleton<IOSApprovalMgr>
{
    public IOSReviewState m_IOSReviewState;

    public IOSReviewState GetReviewState() => m_IOSReviewState;
}
