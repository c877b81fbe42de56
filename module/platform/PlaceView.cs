/*
 * Adds a map with the player's marker to each opened profile. Locate starts a search by satellites
 * or by net address, and both end in OnFound, the satellite way through OnPosition. OnFound opens
 * the map, hangs it into the view, places the marker and asks for the district's name, which
 * OnNamed shows. The answers come later, so OnFound and OnNamed first check that the view is still
 * shown.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Q7B3.UI;
using VTPublic;
using VTPublic.LBS;
using VTPublic.Permission;

namespace Q7B3;

public class Places : Feature
{
    public override void Init() => Profile.Opened += profile => profile.Add("Middle", "UI/Prefabs/Profile/GUI_Place").AddComponent<PlaceView>();
}

/// <summary>
/// The profile's map with the player's marker, and the button that shares the profile. His place is that of his address in the net
/// until he asks for the phone's own.
/// </summary>
public class PlaceView : GameView
{
    internal const string MapTemplate = "MapPanel";

    static bool HasSatellites => PubCore.Instance.IsAndroid() && LBSHelper.IsGPSEnabled();

    /// <summary>
    /// Tells late answers that the view is gone; without it they would open a map for a closed
    /// profile.
    /// </summary>
    bool _shown;

    protected override void OnStarted()
    {
        _shown = true;
        OnClick("BtnShare", Sharing.ShareScreen);
        OnClick("BtnLocate", () => Locate(HasSatellites));
        // Satellites are used at the start only if permission was given before, so opening a
        // profile never asks for it. The button may ask.
        Locate(HasSatellites && Permission.Instance.CheckPermission(new LocationServicesPermission()));
    }

    void Locate(bool bySatellites)
    {
        Say("Place_Seeking");
        if (!bySatellites) IPLocation.StartRequest(OnFound);
        else LBSHelper.RequestGPSPermission(_ => LBSHelper.StartUpdateLocations(0, OnPosition, 0, 0, 0, false));
    }

    /// <summary>Also comes after a refusal, without a position.</summary>
    void OnPosition(int ret, float latitude, float longitude, float age, int error)
    {
        // The library reports latitude first, while OnFound and the map take longitude first.
        // Without a position the net address serves instead.
        if (ret == 1) OnFound(true, longitude, latitude);
        else IPLocation.StartRequest(OnFound);
    }

    void OnFound(bool found, float longitude, float latitude)
    {
        if (!_shown) return;
        if (!found)
        {
            Say("Place_Unknown");
            return;
        }

        var place = new Vector2(longitude, latitude);
        MapTileMgr map = MapTileMgr.Instance;
        // The map object exists only after opening, so moving it under the view has to follow.
        map.OpenMap(place, null, MapTemplate);
        map.IsShowCloseBtn(false);
        map.GeMapTileObj()!.Transform.SetParent(Transform.Find("Map"), false);

        // A copy is placed, so the template stays for a later search.
        SceneObject marker = EngineObject.Copy(Transform.Find("Marker")!.Owner);
        map.AddAnnotation(new Dictionary<int, AnnoClass> { [Player.Role.Id] = new() { pos = place, annoObj = marker } });
        marker.Active = true;
        IPLocation.RequestRegeo(place, OnNamed);
    }

    void OnNamed(string reply)
    {
        if (!_shown) return;

        if (DistrictIn(reply) is { } district) Parts.Get<B3Text>("Place")!.Text = district;
        else Say("Place_Unknown");
    }

    /// <summary>
    /// {"address_component":{"district":"Tianhe"}} gives "Tianhe"; a missing field or a broken
    /// reply gives null, which shows as an unknown place.
    /// </summary>
    static string? DistrictIn(string reply)
    {
        try
        {
            return (string?)JObject.Parse(reply).SelectToken("address_component.district");
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return null;
        }
    }

    void Say(string key) => Parts.Get<B3Text>("Place")!.SetKey(key);

    /// <summary>The map goes with the profile, and is made anew next time.</summary>
    protected override void OnDisabled()
    {
        _shown = false;
        MapDefine.annoDict.Clear();
    }
}
