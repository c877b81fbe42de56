using Engine;
using VTPublic.XQ.International;
using VTPublic.YhAuthSdk;

namespace VTPublic.YhSdk.UI;

/// <summary>The platform's own app as the dialogs offer it.</summary>
static class AuthApp
{
    internal static bool IsThere()
    {
        if (!YHConfig.EnableYHAuth)
        {
            YunheLogger.Log("YHAPP not enable");
            return false;
        }
        bool installed = YHAuthSDK.IsYHAppInstalled(), supported = YHAuthSDK.IsYHAppSupported();
        YunheLogger.Log("YHAPP install？ +" + installed);
        YunheLogger.Log("YHAPP support？ +" + supported);
        return installed && supported;
    }

    /// <summary>Lets the system ask before the game is left for the app.</summary>
    internal static void Offer(Action<string, string> enter) =>
        Device.ShowMessage(Misc.GetPubLan("“{0}”想要打开“云禾”").Replace("{0}", YHConfig.GameName), "", [Misc.GetPubLan("取消"), Misc.GetPubLan("打开")], chosen =>
        {
            if (chosen == 1) Open(enter);
        });

    /// <param name="enter">Gets the device account and its password, if the player allows it.</param>
    internal static void Open(Action<string, string> enter) => YHAuthSDK.BeginLoginYH((result, user, password) =>
    {
        if (result == LoginResultType.ERR_AUTH_DENIED) YHDialogBehavior.PopMsg("你取消了云禾授权登录");
        if (result != LoginResultType.ERR_SUCCESS) return;

        enter(user, password);
        YHDialogBehavior.PopMsg("云禾授权成功");
    });
}
