namespace VTPublic.YhSdk;

/// <summary>Reads the web service's envelope: a whole-number "code", 0 for success, and the results below "data".</summary>
public static class WebReply
{
    /// <summary>Each reply that the flows hand on has one.</summary>
    public static long? Code(this IResult reply) => reply.ResultDictionary?.GetValueOrDefault(Constants.ReturnKey) as long?;

    public static Dictionary<string, object?>? Data(this IResult reply) => reply.ResultDictionary?.GetValueOrDefault("data") as Dictionary<string, object?>;

    /// <summary>One of the results, or the empty text.</summary>
    public static string Text(this IResult reply, string name) => reply.Data()?.GetValueOrDefault(name)?.ToString() ?? "";

    /// <summary>False for a refusal, of which the player is told.</summary>
    public static bool Accepted(this IResult reply)
    {
        if (reply.Code() == Constants.SUCCESS) return true;

        reply.Report();
        return false;
    }

    /// <summary>Tells the player of the reply's code.</summary>
    public static void Report(this IResult reply) => YHImplGS.ErrorOccur(reply.Code() is { } code ? FormattableString.Invariant($"d{code}") : Fault.NoWebAnswer);
}
