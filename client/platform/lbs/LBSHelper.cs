using Client;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VTPublic.LBS.Wrap;

namespace VTPublic.LBS;

/// <summary>Where the device is, by its satellites. Answers go to the callback that was given last.</summary>
public class LBSHelper : Component
{
    [JsonObject(ItemRequired = Required.Always)]
    public class LocationData
    {
        /// <summary>1 with a position, else 0.</summary>
        public int ret;

        public float latitude, longitude;

        /// <summary>The position's age in seconds.</summary>
        public float timeToNow;

        /// <summary>1 without the permission, 2 while positioning is off.</summary>
        public int errType;
    }

    internal static readonly PubLog logger = new("lbs");

    static LBSHelper? lbsHelper;
    static Action<int>? AuthorCallback;
    static Action<int, float, float, float, int>? UpdateCallback;

    /// <summary>Makes the object to which the plugin answers.</summary>
    public static void AfterSceneLoad()
    {
        if (lbsHelper != null) return;

        logger.Info("Create LBS GO");
        lbsHelper = Receiver<LBSHelper>.On("LBSHelper");
    }

    /// <param name="callback">Gets 1 if it is granted, else 0.</param>
    /// <param name="bAuthorAlways">For the other platform.</param>
    public static void RequestGPSPermission(Action<int>? callback, bool bAuthorAlways = false)
    {
        AuthorCallback = callback;
        LBSWrap.RequestGPSPermission();
    }

    public static bool IsGPSEnabled() => LBSWrap.IsGPSEnabled();

    /// <param name="type">0 for one position, 1 for one after the other.</param>
    /// <param name="callback">Gets the members of a <see cref="LocationData"/>, in their order.</param>
    /// <param name="distanceFilter">Metres between two positions, at least.</param>
    /// <param name="minTime">Seconds between them, at least.</param>
    public static void StartUpdateLocations(int type, Action<int, float, float, float, int>? callback, int accuracyType, float distanceFilter, float minTime, bool googleLocation)
    {
        UpdateCallback = callback;
        LBSWrap.StartUpdateLocations(type, accuracyType, distanceFilter, minTime, googleLocation);
    }

    public static void StopUpdateLocations() => LBSWrap.StopUpdateLocations();

    public static void handler_AuthorCallback(int authorCode) => AuthorCallback?.Invoke(authorCode);

    public static void handler_UpdateCallback(int ret, float latitude, float longitude, float timeToNow, int errType) =>
        UpdateCallback?.Invoke(ret, latitude, longitude, timeToNow, errType);

    // The plugin's messages

    public void AndroidAuthorCallback(string jsonData) => handler_AuthorCallback((int)JObject.Parse(jsonData)["author_code"]!);

    public void AndroidUpdateCallback(string jsonData)
    {
        LocationData data = JsonConvert.DeserializeObject<LocationData>(jsonData)!;
        handler_UpdateCallback(data.ret, data.latitude, data.longitude, data.timeToNow, data.errType);
    }

    public void AndroidLog(string log) => logger.Info("[Android]{0}", log);
}
