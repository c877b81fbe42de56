using System.Globalization;
using Engine;
using static VTPublic.GamePlatform.BigDataStatistics;

namespace VTPublic.GamePlatform;

/// <summary>Reports a player's first steps to the attribution service, which credits them to an advertising channel.</summary>
public class AdvSendMng : Singleton<AdvSendMng>
{
    readonly List<AdvMsg> m_listNotFinish = [];
    readonly List<AdvMsg> m_listWaitGAId = [];

    /// <summary>Asks for the advertising identifier first, unless that is known.</summary>
    public void AdvLog(string action, string secretKey, string downloadChannal, int minutesIn)
    {
        var msg = new AdvMsg(action, secretKey, downloadChannal, minutesIn, OnSendFinish);
        if (!BigDataBase.IsGoogleAdvIdGetted && AskForIdentifier() && !BigDataBase.IsGoogleAdvIdGetted) m_listWaitGAId.Add(msg);
        else Send(msg);
    }

    bool AskForIdentifier()
    {
        bool supported = Device.RequestAdvertisingId(OnAdvertisingIdentifierCb);
        Logger.Info("RequestAdvertisingIdentifierAsync={0}", supported);
        return supported;
    }

    public void OnAdvertisingIdentifierCb(string advertisingId, bool trackingEnabled, string errorMsg)
    {
        Logger.Info("advertisingId={0}trackingEnabled={1}errorMsg={2}", advertisingId, trackingEnabled, errorMsg);
        if (string.IsNullOrEmpty(advertisingId)) Logger.Warning("AdvertisingIdentifier errorMsg={0}", errorMsg);
        else (BigDataBase.GoogleAdvId, BigDataBase.IsGoogleAdvIdGetted) = (advertisingId, true);

        m_listWaitGAId.ForEach(Send);
        m_listWaitGAId.Clear();
    }

    public void Send(AdvMsg msg)
    {
        if (m_listNotFinish.Contains(msg))
        {
            Logger.Error("m_listNotFinish mutisend");
            return;
        }
        m_listNotFinish.Add(msg);
        msg.SendAdv();
    }

    public void OnSendFinish(AdvMsg msg) => m_listNotFinish.Remove(msg);

    // Each role reports its first, third and fifth minute online, once, however many runs of the game they take.

    const int Tick = 30, LastReport = 300;    // seconds

    string m_action = "", m_secretKey = "", m_downloadChannal = "";
    PubTimer? AdvSendTimer;

    /// <param name="action">"reg" and "createchar" are reported at once; any other counts the time online.</param>
    public void StartUserLoginTimer(string action, string secretKey, string downloadChannal)
    {
        Logger.Info("action:{0}", action);
        if (action is "reg" or "createchar")
        {
            AdvLog(action, secretKey, downloadChannal, 0);
            return;
        }
        (m_action, m_secretKey, m_downloadChannal) = (action, secretKey, downloadChannal);
        TimerManager.Instance.RemoveTimer(AdvSendTimer);
        AdvSendTimer = TimerManager.Instance.AddTimer(Tick, true, UserLoginTimer);
    }

    void UserLoginTimer()
    {
        if (Role == 0) return;    // he has left the game

        int seconds = UserLoginLoad();
        if (seconds > LastReport) TimerManager.Instance.RemoveTimer(AdvSendTimer);
        if (seconds is 60 or 180 or LastReport)
        {
            Logger.Info("case {0}", seconds / 60);
            AdvLog(m_action, m_secretKey, m_downloadChannal, seconds / 60);
        }
        UserLoginSave(seconds + Tick);
    }

    static int Role => PubInterfaceMgr.Instance.GetPubInterface()?.GetRoleID() ?? 0;

    static string Record => "record_online_" + Role.ToString(CultureInfo.InvariantCulture);

    /// <summary>The role's seconds online at the next tick.</summary>
    public int UserLoginLoad() => int.TryParse(Keychain.Keychain.LoadUserData(Record), CultureInfo.InvariantCulture, out int seconds) ? seconds : Tick;

    public void UserLoginSave(int iSec) => Keychain.Keychain.SaveIfPossible(Record, iSec.ToString(CultureInfo.InvariantCulture));
}

/// <summary>One report and its tries. Each is made afresh.</summary>
public class AdvMsg(string actionValue, string secretKey, string downloadChannal, int minutes, Action<AdvMsg>? m_actFinish)
{
    /// <summary>Seconds.</summary>
    public const int SEND_INTERVAL = 180;

    /// <summary>Tries.</summary>
    public const int MAX_TIME = 10;

    int m_curTime;

    public void SendAdv()
    {
        BigdataCommon.Instance.AdvLog(actionValue, secretKey, downloadChannal, minutes, SendAdvRet);
        m_curTime++;
    }

    public void SendAdvRet(WebRequest request)
    {
        bool delivered = request is { NetworkError: false, Status: 200, Diverted: false };
        if (delivered) Logger.Info("SendAdvRet responseValue={0}", request.Text);
        else if (request.NetworkError) Logger.Warning("SendAdvRet isNetworkError error={0}", request.Error);
        else Logger.Warning("SendAdvRet responseCode={0}", request.Status);

        if (delivered || m_curTime >= MAX_TIME) m_actFinish?.Invoke(this);
        else TimerManager.Instance.AddTimer(SEND_INTERVAL, false, SendAdv);
    }
}
