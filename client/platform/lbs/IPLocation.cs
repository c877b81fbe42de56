using System.Globalization;
using Client;
using Engine;
using Newtonsoft.Json;
using VTPublic.WebUtil;
using static VTPublic.LBS.LBSHelper;

namespace VTPublic.LBS;

/// <summary>
/// A web service that tells roughly where the device's public address is, and what a position is called. In a position x is
/// the longitude and y the latitude. Answers go to the callback that was given last.
/// </summary>
public static class IPLocation
{
    public class LocationData
    {
        /// <summary>"1" for success.</summary>
        public string? status;

        /// <summary>Two corners: "x,y;x,y".</summary>
        public string? rectangle;
    }

    /// <summary>What the text of <see cref="RequestRegeo"/> holds.</summary>
    public class RegeoCode
    {
        public AddressComponent? address_component;
    }

    public class AddressComponent
    {
        public string? ad_code, district;
    }

    static string _url => BuildSettings.Text("addresses.location") + "/v3/ip?output=json&key={0}";
    static string _regeoUrl => BuildSettings.Text("addresses.location") + "/v3/geocode/regeo?output=json&location={0}&key={1}";

    static List<string>? _keys;

    /// <summary>Each request takes one of them by chance.</summary>
    public static void SetKey(List<string> keys) => _keys = keys.Count > 0 ? keys : throw new ArgumentException("There must be a key", nameof(keys));

    static string AnyKey()
    {
        List<string> keys = _keys ?? BuildSettings.Read<List<string>>("keys.location");
        return Uri.EscapeDataString(keys[App.Random.Next(keys.Count)]);
    }

    static Action<bool, float, float>? _locationCallback;

    /// <param name="locationCallback">Gets whether it is known, and the middle of the area.</param>
    public static void StartRequest(Action<bool, float, float>? locationCallback)
    {
        _locationCallback = locationCallback;
        HttpClient.Get(string.Format(null, _url, AnyKey()), reply =>
        {
            Vector2? middle = Succeeded(reply, "get gps fail: {0}") ? MiddleOf(reply.Text) : null;
            _locationCallback?.Invoke(middle != null, middle?.x ?? 0, middle?.y ?? 0);
        }, 0);
    }

    static Vector2? MiddleOf(string body)
    {
        logger.Info("UrlCallBack success: {0}", body);
        logger.Info("downloadText:{0}", body);
        try
        {
            LocationData? data = JsonConvert.DeserializeObject<LocationData>(body);
            if (data != null && data.status != "1") return null;

            if (data?.rectangle?.Split(';', ',') is [var left, var bottom, var right, var top])
                return new Vector2(Number(left) + Number(right), Number(bottom) + Number(top)) / 2;
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            // logged below, like a rectangle without its corners
        }
        logger.Info("IP 定位失败:{0}", body);
        return null;
    }

    static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    static Action<string>? _regeoCallback;

    /// <param name="regeoCallback">Gets the service's JSON, or an empty text.</param>
    public static void RequestRegeo(Vector2 gps, Action<string>? regeoCallback)
    {
        _regeoCallback = regeoCallback;
        HttpClient.Get(string.Format(null, _regeoUrl, TextOf(gps), AnyKey()), reply =>
        {
            string text = Succeeded(reply, "get regeo fail: {0}") ? reply.Text : "";
            _regeoCallback?.Invoke(text);
        }, 0);
    }

    internal static string TextOf(Vector2 gps) => FormattableString.Invariant($"{gps.x},{gps.y}");

    static bool Succeeded(WebRequest reply, string complaint)
    {
        if (reply is { NetworkError: false, Status: 200 }) return true;

        logger.Info(complaint, reply.NetworkError ? reply.Error : reply.Status);
        return false;
    }
}
