/*
 * Gives the platform's replies a typed form. Each class passes its reply to ResultBase, which
 * keeps the raw text and the map and finds the error; the class then picks its own entries from
 * that map, some once on construction, others at each access. Entry and Has accept a missing map,
 * so a reply that is no JSON object yields nulls here.
 */
using System.Globalization;
using Engine;
using Newtonsoft.Json;
using VTPublic.UniqueIdentifier.Core;

namespace VTPublic.YhSdk;

public class YHResult(string? result) : ResultBase(new ResultContainer(result)), IYHResult
{
    public YHResult(WebRequest finished) : this(finished.Text) { }
}

public class BindResult(ResultContainer result) : ResultBase(result), IBindResult;

/// <summary>The device account of a platform account.</summary>
public class ConversionResult : ResultBase, IConversionResult
{
    public ConversionResult(ResultContainer result) : base(result)
    {
        // Has is false without a map, so passing this test also proves the map is there for the
        // parser. If one key is missing, AccessAuthentication stays null.
        if (Has(Constants.YunheUserKey) && Has(Constants.MobileUserKey) && Has(Constants.MobilePasswordKey))
            AccessAuthentication = Utilities.ParseAccessAuthenticationFromResult(result.ResultDictionary!);
    }

    public AccessAuthentication? AccessAuthentication { get; }

    public override string ToString() =>
        Utilities.FormatToString(base.ToString(), nameof(ConversionResult), new Dictionary<string, string?> { ["AccessToken"] = Utilities.ToStringNullOk(AccessAuthentication) });
}

public class GetMailInfoResult(ResultContainer result) : ResultBase(result), IGetMailInfoResult
{
    public string? Mail => Entry(Constants.MailKey) as string;

    public string? Phone => Entry(Constants.PhoneKey) as string;
}

public class QueryRoleInfoResult : ResultBase, IQueryRoleInfoResult
{
    /// <summary>
    /// The list is JSON text inside the JSON reply, so it is parsed a second time. A missing entry,
    /// or one that is no text, becomes "null" and so a null list, not an empty one; malformed text
    /// throws.
    /// </summary>
    public QueryRoleInfoResult(ResultContainer result) : base(result) =>
        RoleInfoList = JsonConvert.DeserializeObject<List<GSRoleInfo>>(Entry(Constants.RoleInfoListKey) as string ?? "null");

    public List<GSRoleInfo>? RoleInfoList { get; }
}

/// <summary>The device account of somebody who has signed in with an outside provider.</summary>
public class ChannelAccountResult(ResultContainer result) : ResultBase(result), IChannelAccountResult
{
    public string? MobileAccount => TextOf(Constants.MobileUserKey);

    public string? MobilePassword => TextOf(Constants.MobilePasswordKey);

    /// <summary>
    /// JSON numbers arrive as long. A missing entry gives 0, the text "12" gives 12, and a number
    /// beyond int throws.
    /// </summary>
    public int MobileAccountId => Convert.ToInt32(Entry(Constants.MobileUserIdKey), CultureInfo.InvariantCulture);

    /// <summary>
    /// An absent key gives null, a key with a JSON null the empty text, and the number 123 the text
    /// "123".
    /// </summary>
    string? TextOf(string key) => Has(key) ? Convert.ToString(Entry(key), CultureInfo.InvariantCulture) : null;
}

public class ApplyNewUniqueIdentifierResult(string result) : YHResult(result), IApplyNewIdentifier
{
    /// <summary>Empty if the reply holds none.</summary>
    public string Uid { get; } = IdentifierReply.Decode(result);
}
