namespace VTPublic.YhSdk;

/// <summary>An answer of the account platform.</summary>
public interface IResult
{
    string Error { get; }
    Dictionary<string, object>? ResultDictionary { get; }
    string RawResult { get; }
    bool Cancelled { get; }
}

public interface IGetMailInfoResult : IResult
{
    string Mail { get; }
    string Phone { get; }
}

public delegate void YunheDelegate<T>(T result);
