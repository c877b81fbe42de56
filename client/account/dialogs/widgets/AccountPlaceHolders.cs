namespace VTPublic.YhSdk.UI.PlaceHolder;

/// <summary>What an empty account field says: the kinds of account that the region takes.</summary>
public interface IAccountPlaceholder
{
    /// <summary>Where an account is to be bound.</summary>
    string GetDialogUnBindContent();

    string GetAccountContent();
}

public static class AccountPlaceHolderFactory
{
    public static T Build<T>() where T : IAccountPlaceholder, new() => new();

    public static IAccountPlaceholder ForProfile() =>
        Region.Choose<IAccountPlaceholder>(new AccountPlaceHolderCN(), new AccountPlaceHolderCNReview(), new AccountPlaceHolderTW(), new AccountPlaceHolderEN());
}

public class AccountPlaceHolderCN : IAccountPlaceholder
{
    public string GetDialogUnBindContent() => GetAccountContent();
    public string GetAccountContent() => "请输入手机号/邮箱/云禾帐号";
}

public class AccountPlaceHolderCNReview : IAccountPlaceholder
{
    public string GetDialogUnBindContent() => GetAccountContent();
    public string GetAccountContent() => "请输入邮箱/云禾帐号";
}

public class AccountPlaceHolderTW : IAccountPlaceholder
{
    public string GetDialogUnBindContent() => "请输入手机号/邮箱/云禾帐号进行绑定";
    public string GetAccountContent() => "请输入手机号/邮箱/云禾帐号";
}

public class AccountPlaceHolderEN : IAccountPlaceholder
{
    public string GetDialogUnBindContent() => "请输入邮箱进行绑定";
    public string GetAccountContent() => "请输入邮箱";
}
