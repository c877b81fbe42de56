using Engine;

namespace VTPublic.LBS.Wrap;

/// <summary>The phone's location plugin.</summary>
public static class LBSWrap
{
    static Java Plugin => Java.Class("com.vantor.lbs.VTLocationManager");

    public static void RequestGPSPermission() => Plugin.Call("requestGPSPermission");

    public static bool IsGPSEnabled() => Plugin.Call<bool>("isGPSEnabled");

    public static void StartUpdateLocations(int type, int accuracyType, float distanceFilter, float minTime, bool googleLocation) =>
        Plugin.Call("startUpdateLocations", type, accuracyType, distanceFilter, minTime, googleLocation);

    public static void StopUpdateLocations() => Plugin.Call("stopUpdateLocations");
}
