/*
 * Plays the phone's positioning for the game. A start checks permission and track, then runs Walk,
 * which steps through the stored places and reports them until it is stopped or, for a single
 * position, has told one. Results and failures alike leave as JSON messages to one receiver.
 */
using System.Collections;
using System.Text.Json;
using Engine;

namespace StandIns;

public sealed record Place(float Longitude, float Latitude);

/// <summary>com.vantor.lbs.VTLocationManager: the owner walks along the track of the phone's state, a place a second, and stays at its end.</summary>
public static class LocationManager
{
    const string Receiver = "LBSHelper";
    const int NoPermission = 1, SwitchedOff = 2;
    const double MetresADegree = 111_320;

    static SceneTask? _updates;

    public static void requestGPSPermission() =>
        Permissions.Request(Permissions.Location, grant => Tell("AndroidAuthorCallback", new { author_code = grant == Grant.Granted ? 1 : 0 }));

    public static bool isGPSEnabled() => PhoneState.Current.Track.Length > 0;

    /// <param name="type">0 for one position, else they go on.</param>
    public static void startUpdateLocations(int type, int accuracyType, float distanceFilter, float minTime, bool googleLocation)
    {
        stopUpdateLocations();
        // Permission is checked first, so where both are missing the game hears 1, not 2.
        int error = Permissions.Of(Permissions.Location) != Grant.Granted ? NoPermission : !isGPSEnabled() ? SwitchedOff : 0;
        // Walk uses the seconds as its index step too, so they are whole and at least 1: 0.2
        // becomes 1, 2.5 becomes 3.
        if (error != 0) TellPlace(new Place(0, 0), error);
        else _updates = Phone.Run(Walk(type == 0, distanceFilter, Math.Max(1, (int)MathF.Ceiling(minTime))));
    }

    public static void stopUpdateLocations() => Phone.Stop(_updates);

    static IEnumerator Walk(bool once, float leastMetres, int seconds)
    {
        var pause = new WaitSeconds(seconds, realTime: true);
        Place[] track = PhoneState.Current.Track;
        Place? told = null;
        // Three places at 2 seconds give the indexes 0, 2, 2 and so on.
        for (int step = 0; ; step = Math.Min(step + seconds, track.Length - 1))
        {
            // Measured from the last place told, not the last passed, so short steps add up.
            if (told == null || Metres(told, track[step]) >= leastMetres) TellPlace(told = track[step], 0);
            if (once) yield break;

            yield return pause;
        }
    }

    /// <summary>
    /// A degree of longitude shrinks with the cosine of the latitude: 0.0002 degrees at 23.108
    /// north are about 20 metres.
    /// </summary>
    static double Metres(Place from, Place to) =>
        MetresADegree * double.Hypot(to.Latitude - from.Latitude, (to.Longitude - from.Longitude) * Math.Cos(double.DegreesToRadians(from.Latitude)));

    static void TellPlace(Place place, int error) =>
        Tell("AndroidUpdateCallback", new { ret = error == 0 ? 1 : 0, latitude = place.Latitude, longitude = place.Longitude, timeToNow = 0, errType = error });

    static void Tell(string method, object values) => Phone.Answer(() => App.Send(Receiver, method, JsonSerializer.Serialize(values)));
}
