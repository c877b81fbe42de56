using Engine;

namespace VTPublic.AccountStorage.Core;

/// <summary>An account saved on this device, with whatever the game keeps about it.</summary>
public class AccountInfo(string mobileAccount, string serializedAccountInfo)
{
    public string MobileAccount = mobileAccount;
    public string SerializedAccountInfo = serializedAccountInfo;
}

public class AccountCache(string mobileAccount, string serializedAccountInfo, Segment segment)
{
    public AccountInfo AccountInfo = new(mobileAccount, serializedAccountInfo);
    public Segment Segment = segment;
}

/// <summary>Times are Unix seconds.</summary>
public class Segment
{
    public double LastLoginTimestamp;

    /// <summary>When the account was first saved.</summary>
    public double touchTimestamp = (Clock.Wall.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalSeconds;
}

public class LoginInfo(string mobileAccount, double loginTimestamp)
{
    public string MobileAccount = mobileAccount;
    public double LoginTimestamp = loginTimestamp;
}
