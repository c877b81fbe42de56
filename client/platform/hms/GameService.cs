using Client;
using Engine;

namespace VTPublic.HMS;

/// <summary>The game services of the phone's maker.</summary>
public static class GameService
{
    public delegate void SignInSuccessHandler(string? playerId, string? playerLevel, string? playerSign, string? signTs);

    public static void LaunchGame() => Java.Class("com.vantor.hms.GameService.GameLaunching").Call("Init", AndroidActivity.Current);

    public static void CheckAppUpdate(bool forceUpdate) => Java.Class("com.vantor.hms.GameService.AppUpdateChecking").Call("CheckAppUpdate", forceUpdate);

    /// <summary>A sign-in that fails is never answered. A later request takes the answer of an earlier one.</summary>
    public static void SignIn(SignInSuccessHandler? onSignInSuccess)
    {
        GameServiceCallbackManager.Instance.SetSignInSuccessCallback(onSignInSuccess);
        Java.Class("com.vantor.hms.GameService.GameSigningIn").Call("SignIn");
    }
}

public static class AnalyticsKit
{
    public static void Init() => Java.Class("com.vantor.hms.AnalyticsKit.Analytics").Call("Init", AndroidActivity.Current);
}
