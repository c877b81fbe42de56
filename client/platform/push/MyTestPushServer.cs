using Engine;
using VTPublic.PushService;
using VTPublic.XQ.PushService;

/// <summary>For trying push: binds when it is created, and tells the game server each token once.</summary>
public class MyTestPushServer : Component
{
    protected override void OnCreated()
    {
        PushService.Instance.OnAppStart(OnBound, null, null, null, new PushParam());
        NetXQPushToken.CreateInstance();
    }

    static void OnBound(string deviceId)
    {
        EngineLog.Log($"deviceId    :{deviceId.Length} characters");
        PushService.Instance.PushToken.SendToken(deviceId, PushService.Language);
        PushService.Instance.PushToken.SaveToken(deviceId);
    }
}
