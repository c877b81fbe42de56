using Engine;
using VTPublic.PushService;

namespace VTHFPublic.PushServiceHF
{
    public class PushParam(bool fcm, bool mix, bool debug)
    {
        internal void Bind() => PushServiceAndroidWrap.Instance.CallStatic(fcm, false, false, "", "", "", "", "", "", mix, debug, false);
    }

    /// <summary>The module's own push logic, which <see cref="PushServiceInvoke"/> calls.</summary>
    public class PushService
    {
        static readonly PushService s_instance = new();

        internal static Action<string>? Bound { get; private set; }

        public static PushService GetInstance() => s_instance;

        public static void PushInvoke(Action<string>? onBindSuccess, PushParam param)
        {
            Bound = onBindSuccess;
            if (PushServiceAndroidWrap.Instance.IsNotificationEnable()) param.Bind();
        }

        public int RegisterLocalNotification(string title, string message, DateTime time, bool useSound, int interval) =>
            PushServiceAndroid.Instance.AddLocalNotification(title, message, PushServiceHelper.GetOffsetSecond(time), useSound, (LocalRepeatType)interval, "");
    }

    public class PushToken
    {
        static Action<string, string>? _send;

        public static void SetNetSendToken(Action<string, string> send) => _send = send;

        /// <summary>Not under the library's key, which would keep it from telling the token for another role.</summary>
        public static void SaveToken(string token) => Preferences.Set("HotFixPushToken", token);

        public void SendToken(string token) => _send?.Invoke(token, "zh_cn");
    }
}

namespace VTPublic.PushServiceHF
{
    /// <summary>The name under which the plugin's wrapper knows the module's push logic.</summary>
    public static class PushService
    {
        public static void InvokeAndroidPushToken(string token) => VTHFPublic.PushServiceHF.PushService.Bound?.Invoke(token);
    }
}
