namespace VTPublic.AccountStorage.Core;

/// <summary>An account saved on this device.</summary>
public class AccountInfo(string mobileAccount, string serializedAccountInfo)
{
    public string MobileAccount = mobileAccount;
    public string SerializedAccountInfo = serializedAccountInfo;
}
