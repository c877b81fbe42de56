namespace VTPublic.Verification;

public class VerificationMgr : Singleton<VerificationMgr>
{
    public delegate void OnCurfewTimeDelegate(string sMsg);
    public delegate void OnTimeLimiteDelegate(int iMinute, string sMsg);

    /// <summary>The platform account to which identity data belongs.</summary>
    public string? YHAccount { get; private set; }

    public void SetYHAccount(string account) => YHAccount = account;

    /// <summary>A platform account has been bound, registered or switched to.</summary>
    public void OnYunheCallBack() { }
}
