/*
 * Holds one entry of the list that QueryRoleInfoResult reads from JSON. Json.NET builds it through
 * the only constructor, matching JSON names to parameters regardless of case; a name that the JSON
 * lacks leaves null or 0.
 */
namespace VTPublic.YhSdk;

/// <summary>A role that a role query has found.</summary>
public class GSRoleInfo(string openId, int numberId, int areaId, int serverId, int playerId, string name, long createTime, int state, string appUid)
{
    public string OpenId { get; set; } = openId;
    public int NumberId { get; set; } = numberId;
    public int AreaId { get; set; } = areaId;
    public int ServerId { get; set; } = serverId;
    public int PlayerId { get; set; } = playerId;
    public string Name { get; set; } = name;
    public long CreateTime { get; set; } = createTime;
    public int State { get; set; } = state;
    public string AppUid { get; set; } = appUid;

    /// <summary>
    /// Without a base text the result begins with a line break, before the class name.
    /// </summary>
    public override string ToString() => Utilities.FormatToString(null, nameof(GSRoleInfo), new Dictionary<string, string?>
    {
        ["OpenId"] = OpenId,
        ["NumberId"] = $"{NumberId}",
        ["AreaId"] = $"{AreaId}",
        ["ServerId"] = $"{ServerId}",
        ["PlayerId"] = $"{PlayerId}",
        ["Name"] = Name,
        ["CreateTime"] = $"{CreateTime}",
        ["State"] = $"{State}",
        ["AppUid"] = AppUid,
    });
}
