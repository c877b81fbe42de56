using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Client;
using Engine;
using VTPublic.Cryptography;
using static VTPublic.GamePlatform.BigDataBase;

namespace VTPublic.GamePlatform;

/// <summary>The records for the analytics collector: lines of fields with a tab between them.</summary>
public partial class BigdataCommon : Singleton<BigdataCommon>
{
    public const string BDVersionString = "_5.2";

    static readonly PubLog m_Logger = new("bigdata");

    static IPubInterface? Game => PubInterfaceMgr.Instance.GetPubInterface();

    IBigDataBuilder builder = null!;

    public override void Init() => builder = new BigDataBuilder();

    public void SetBuilder(IBigDataBuilder bd) => builder = bd;

    string? m_server, m_role_id, m_client_ID, m_client_version, m_gate;

    static string m_uid => Decimal(Game?.GetAccountID() ?? 0);

    /// <summary>Asks the game afresh; each record does.</summary>
    public void InitParam()
    {
        if (Game is not { } game)
        {
            m_Logger.Error("IPubInterface not init yet");
            return;
        }
        m_server = UnlessZero(game.GetGSID());
        m_role_id = UnlessZero(game.GetRoleID());
        m_client_ID = game.GetUID();
        m_client_version = game.GetAppVersion();
        m_gate = game.GetGameGate();
    }

    static string Decimal(int number) => number.ToString(CultureInfo.InvariantCulture);

    static string UnlessZero(int number) => number == 0 ? "" : Decimal(number);

    string Record(string prefix, params ReadOnlySpan<string?> fields)
    {
        builder.Clear();
        builder.PushData(GetCurTime());
        builder.PushData(m_server);
        builder.PushData(prefix + m_gate + BDVersionString);
        foreach (string? field in fields) builder.PushData(field);
        return builder.String();
    }

    public void CustomizeLog(string event_type, string envent_id, string event_label, string context, string stats_col)
    {
        InitParam();
        BigDataStatistics.Instance.SendBigData(Record("c_event_", event_type, envent_id, m_client_version, GetSysVersion(), m_uid, m_role_id, event_label,
            GetPlatformEnum(), GetIP(), GetDeviceType(), m_client_ID, context, GetConvertInfo() + stats_col));
    }

    public void CommonLog(string title, string info_version, string count_dimension, string count_value, string logName)
    {
        InitParam();
        BigDataStatistics.Instance.SendBigData(Record(logName, title, info_version, m_client_ID, "", m_uid, m_role_id, count_dimension, count_value));
    }

    string DeviceRecord(string prefix, string title, string channel, string identifiers)
    {
        InitParam();
        return Record(prefix, title, m_client_version, m_uid, m_role_id, m_client_ID, GetSysVersion(), GetIP(), GetDeviceType(), GetNetTypeEnumStr(), channel, identifiers);
    }

    /// <summary>A device has an account only once its player has accepted the privacy clause.</summary>
    public bool IsAgreeClause()
    {
        if (Game == null) m_Logger.Info("IPubInterface not init yet");
        return !string.IsNullOrEmpty(Game?.GetDeviceAccount());
    }

    string Identifiers() => IsAgreeClause() ? $"mac:{GetMAC()},idfa:,imei:{GetImei()}" : "mac:,idfa:,imei:";

    // The weekly record

    const string LastWeekly = "WeekFirstLoginTime";
    const int DaysBetweenWeekly = 6;

    public void WeekFirstLoginLog(string title, string download_channel)
    {
        if (IsWeekFirst()) BigDataStatistics.Instance.SendBigData(DeviceRecord("a_applist_", title, download_channel, Identifiers()));
    }

    /// <summary>Who gets true has used this week's turn.</summary>
    public bool IsWeekFirst()
    {
        DateTime now = Clock.Wall.GetUtcNow().LocalDateTime;
        if (Preferences.Has(LastWeekly) && (now - PlatformUtil.TimeFromGreenwich(Preferences.GetInt(LastWeekly))).Days < DaysBetweenWeekly) return false;

        Preferences.Set(LastWeekly, PlatformUtil.TimeToGreenwich(now));
        return true;
    }

    // The start record. Before consent it waits in one of ten slots, which are used round and round.

    const string LastSlot = "StartGameLogItems", Slot = "StartGameLogs";
    const int Slots = 10;

    static string SaveKey => BuildSettings.Text("keys.startRecords");

    public void StartGameLog(string title, string download_channel)
    {
        string record = DeviceRecord("a_start_", title, download_channel, GetConvertInfo() + Identifiers() + ",app:");
        if (IsAgreeClause())
        {
            BigDataStatistics.Instance.SendBigData(record);
            m_Logger.Info("上传启动埋点事件日志信息");
            return;
        }

        int slot = Preferences.GetInt(LastSlot, -1) is > 0 and < Slots and int last ? last + 1 : 1;
        Preferences.Set(LastSlot, slot);
        Preferences.Set(Slot + slot, DesText.Encrypt(record, SaveKey, Encoding.UTF8));
        m_Logger.Info("缓存启动埋点事件日志信息");
    }

    bool _uploading;

    /// <summary>Sends those that have waited for consent, the oldest first, with the identifiers that they had to leave out.</summary>
    public void UploadStartGameLogs()
    {
        if (_uploading || !IsAgreeClause() || !Preferences.Has(LastSlot)) return;

        int last = Preferences.GetInt(LastSlot);
        string[] waiting = [.. Enumerable.Range(last, Slots).Select(place => Slot + (place % Slots + 1)).Where(slot => Preferences.GetText(slot) != "")];
        if (waiting.Length == 0) m_Logger.Info("当前没有已缓存的启动埋点日志");
        foreach (string slot in waiting) UploadStartGameLog(Preferences.GetText(slot));

        // The slots keep the records until those have their files in the cache.
        _uploading = true;
        Disk.Later(() => App.Post(() =>
        {
            foreach (string slot in waiting.Append(LastSlot)) Preferences.Delete(slot);
            _uploading = false;
        }));
    }

    static void UploadStartGameLog(string stored)
    {
        try
        {
            BigDataStatistics.Instance.SendBigData(DesText.Decrypt(stored, SaveKey, Encoding.UTF8).Replace("mac:,", $"mac:{GetMAC()},").Replace("imei:", "imei:" + GetImei()));
            m_Logger.Info("上传已缓存的启动埋点日志成功");
        }
        catch (Exception error) when (error is ArgumentException or FormatException or CryptographicException)
        {
            m_Logger.Warning("A start record is damaged: {0}", error.Message);
        }
    }

    // What the login has stored about playing on several platforms

    const string MultiRule = "LAST_LOGIN_MULTI_RULE", AccountPlatform = "LAST_LOGIN_ACCOUNT_PLATFORM", AccountID = "LAST_LOGIN_ACCOUNTID_KEY";
    const int ConvertingRule = 4;

    /// <summary>Whether the account comes from this platform (0), from iOS (1) or from another (2).</summary>
    public string GetConvertInfo() => Preferences.GetInt(MultiRule) != ConvertingRule ? "" : Preferences.GetInt(AccountPlatform) switch
    {
        1 => $"if_convert:1,converted_uid:{Decimal(Preferences.GetInt(AccountID))},",
        2 => "if_convert:0,",
        3 => "if_convert:2,",
        _ => "",
    };
}
