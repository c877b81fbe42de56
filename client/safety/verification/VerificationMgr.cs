namespace VTPublic.Verification;

public class VerificationMgr : Singleton<VerificationMgr>
{
    public delegate void OnCurfewTimeDelegate(string sMsg);
    public delegate void OnTimeLimiteDelegate(int iMinute, string sMsg);
}
