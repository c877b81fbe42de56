namespace VTPublic.YhSdk;

/// <summary>An answer of the account platform.</summary>
public interface IResult
{
    /// <summary>The game server's number, "0" for success. None if it has not answered, and for the web service.</summary>
    string? Error { get; }

    /// <summary>None if the reply is no JSON object.</summary>
    Dictionary<string, object?>? ResultDictionary { get; }

    string? RawResult { get; }
    bool Cancelled { get; }
}

public interface IInternalResult : IResult
{
    string? CallbackId { get; }
}

public interface IYHResult : IResult;

public interface IBindResult : IResult;

public interface IConversionResult : IResult
{
    AccessAuthentication? AccessAuthentication { get; }
}

public interface IGetMailInfoResult : IResult
{
    string? Mail { get; }
    string? Phone { get; }
}

public interface IQueryRoleInfoResult : IYHResult
{
    List<GSRoleInfo>? RoleInfoList { get; }
}

public interface IChannelAccountResult : IResult
{
    string? MobileAccount { get; }
    string? MobilePassword { get; }
    int MobileAccountId { get; }
}

public interface IApplyNewIdentifier : IYHResult
{
    string Uid { get; }
}
