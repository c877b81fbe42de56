using System.Text;
using VTPublic.WebUtil;
using static VTPublic.GamePlatform.BigDataBase;

namespace VTPublic.GamePlatform;

// The query of a report to the attribution service.
public partial class BigdataCommon
{
    /// <summary>By the alphabet, but for the last.</summary>
    static readonly string[] SignedOrder =
    [
        "action", "ad_tracking_enabled", "app_tracking_enabled", "build", "channel", "gaadid", "gate", "idfa", "imei", "lang", "locale",
        "mac", "minutes", "net", "number", "os", "platform", "sysos", "udid", "userid", "version", "brand",
    ];

    /// <param name="secretKey">Signs the query, and is not sent.</param>
    public void AdvLog(string action, string secretKey, string downloadChannel, int minutesIn, HttpClient.HttpCallBack? callback)
    {
        InitParam();
        var values = new OrderedDictionary<string, string?>
        {
            ["action"] = action,
            ["gate"] = m_gate,
            ["number"] = m_uid,
            ["userid"] = m_role_id,
            ["os"] = GetDeviceType(),
            ["sysos"] = GetSysVersion(),
            ["version"] = m_client_version,
            ["platform"] = GetPlatform(),
            ["mac"] = GetMAC(),
            ["udid"] = GetAndroidID(),
            ["idfa"] = GetIdentifierForAdvertising(),
            ["imei"] = GetImei(),
            ["channel"] = downloadChannel,
            ["lang"] = Game?.GetLanguage()?.ToLowerInvariant(),
            ["net"] = GetNetTypeEnumStr(),
            ["minutes"] = minutesIn > 0 ? Decimal(minutesIn) : "",
            ["gaadid"] = GoogleAdvId,
            ["ad_tracking_enabled"] = GetAdvertisingTrackingEnabled(),
            ["app_tracking_enabled"] = "1",
            ["locale"] = GetLocale(),
            ["build"] = GetBuild(),
            ["brand"] = GetBrand(),
        };

        var signed = new StringBuilder(secretKey);
        foreach (string key in SignedOrder) AppendAdvSign(signed, key, values[key]);
        values["signature"] = PlatformUtil.GetMD5(signed.Append(secretKey).ToString());

        var query = new StringBuilder();
        foreach (var (key, value) in values) AppendAdvValue(query, key, value);
        BigDataStatistics.Instance.SendAdvData(query.ToString(), callback);
    }

    /// <summary>The service knows values as they are, so only what would break the query is escaped.</summary>
    public void AppendAdvValue(StringBuilder builder, string key, string? value)
    {
        if (string.IsNullOrEmpty(value)) return;

        builder.Append(builder.Length == 0 ? '?' : '&').Append(key).Append('=');
        foreach (char character in value)
        {
            if (character is '&' or '#' or '+' or '%' or <= ' ') builder.Append(Uri.HexEscape(character));
            else builder.Append(character);
        }
    }

    public void AppendAdvSign(StringBuilder builder, string key, string? value)
    {
        if (!string.IsNullOrEmpty(value)) builder.Append(key).Append(value);
    }
}
