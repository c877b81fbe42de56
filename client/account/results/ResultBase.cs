namespace VTPublic.YhSdk;

/// <summary>A reply as text and as map.</summary>
public class ResultContainer
{
    public const string CanvasResponseKey = "response";

    public ResultContainer(string? result)
    {
        RawResult = result;
        ResultDictionary = string.IsNullOrEmpty(result) ? [] : Utilities.FromJson(result);
    }

    public ResultContainer(Dictionary<string, object?> dictionary)
    {
        RawResult = Utilities.ToJson(dictionary);
        ResultDictionary = dictionary;
    }

    public string? RawResult { get; }

    public Dictionary<string, object?>? ResultDictionary { get; }
}

public abstract class ResultBase : IInternalResult
{
    public const string ErrorMessageKey = "error_message";

    protected ResultBase(ResultContainer result)
    {
        RawResult = result.RawResult;
        ResultDictionary = result.ResultDictionary;
        CallbackId = Entry(Constants.CallbackIdKey) as string;

        // As text whatever it is: a proxy's error page may have these names too.
        if (Has(ErrorMessageKey)) Error = Entry(ErrorMessageKey)?.ToString();
        else if (Entry(Constants.ErrorKey)?.ToString() is [_, ..] error) Error = error;
    }

    public virtual string? Error { get; set; }
    public virtual Dictionary<string, object?>? ResultDictionary { get; set; }
    public virtual string? RawResult { get; set; }
    public virtual bool Cancelled { get; set; }
    public virtual string? CallbackId { get; set; }

    private protected bool Has(string key) => ResultDictionary?.ContainsKey(key) == true;

    private protected object? Entry(string key) => ResultDictionary?.GetValueOrDefault(key);

    /// <summary>For the log, so of the reply only its length: it may hold a token or a password.</summary>
    public override string ToString() => Utilities.FormatToString(GetType().FullName, GetType().Name, new Dictionary<string, string?>
    {
        ["Error"] = Error,
        ["RawResult"] = RawResult == null ? null : $"({RawResult.Length} characters)",
    });
}
