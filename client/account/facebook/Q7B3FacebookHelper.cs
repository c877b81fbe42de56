namespace VTPublic.FbSdk;

/// <summary>An entry point of the overseas edition; in this one it does nothing.</summary>
public static class Q7B3FacebookHelper
{
    public static void Init(int iGSID, string clientToken, bool cookie, bool logging, bool status, bool xfbml, bool frictionlessRequests,
        string authResponse, string javascriptSDKLocale, Action<bool>? onVisibilityChanged, Action? onInitComplete)
    {
    }
}
