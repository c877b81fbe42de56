using Client;
using Engine;

namespace VTPublic.YHPush;

/// <summary>Where the log service is, on the network that the game is in at this moment.</summary>
public class Logic : Singleton<Logic>
{
    /// <summary>The upload address in use. All uploads share it, so that one that has failed is not tried by each.</summary>
    public int col;

    internal static IPubInterface? Game => PubInterfaceMgr.Instance.GetPubInterface();

    static bool Inner => Game?.IsInnerNet() == true;

    static string Network => "addresses.logService." + (Inner ? "inner" : Game?.IsOverseas() == true ? "overseas" : "mainland");

    public string GetYHPushUrl() => BuildSettings.Text(Network + ".push") + "/api/game/logpush";

    /// <summary>None when all have been tried; the next call begins anew.</summary>
    public string? GetYHUploadUrl()
    {
        string[] bases = BuildSettings.Read<string[]>(Network + ".upload");
        if (col < bases.Length) return bases[col] + "/api/game/gameuploadfile";

        col = 0;
        return null;
    }

    public string GetYHToken() => BuildSettings.Text(Inner ? "keys.innerLogUpload" : "keys.outerLogUpload");

    public string GetNetName() => Inner ? "内网" : "外网";
}

/// <summary>The fields of a record or an upload, in order.</summary>
sealed class LogFields(Dictionary<string, string>? customInfo) : OrderedDictionary<string, string>
{
    internal void Fixed(string name, object? value) => Add(name, FormattableString.Invariant($"{value}"));

    /// <summary>One for which the caller may have given a value of his own.</summary>
    internal void Custom(string name, object? usual) => Fixed(name, customInfo?.GetValueOrDefault(name) ?? usual);

    internal WebForm AddTo(WebForm form)
    {
        foreach ((string name, string value) in this) form.Add(name, value);
        return form;
    }
}
