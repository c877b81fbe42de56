using Client;
using Engine;

namespace VTPublic.LBS;

/// <summary>The map's settings. In a position x is the longitude and y the latitude.</summary>
public static class MapDefine
{
    /// <summary>The service draws a tile this wide, with its own marks in the rows above and below.</summary>
    internal const int PictureWidth = 512, PictureHeight = 580;

    /// <summary>The pictures' folder below the persistent one.</summary>
    public static string filePath = "lbs/maps";

    public static bool downloadPermit = true;

    /// <summary>Units of the canvas.</summary>
    public static int tileSize = PictureWidth;

    public static string requsetSize = "512*580";
    public static int zoomCurLevel = 12, maxZoomLevel = 15, minZoomLevel = 10;

    /// <summary>The markers, by role.</summary>
    public static Dictionary<int, AnnoClass> annoDict = [];

    /// <summary>A tile and its neighbours, where y grows southward.</summary>
    public static List<Vector2> TileOffList = [new(-1, -1), new(0, -1), new(1, -1), new(-1, 0), new(0, 0), new(1, 0), new(-1, 1), new(0, 1), new(1, 1)];

    /// <summary>The same on the screen, where y grows upward.</summary>
    public static List<Vector2> PosOffList = [new(-1, 1), new(0, 1), new(1, 1), new(-1, 0), new(0, 0), new(1, 0), new(-1, -1), new(0, -1), new(1, -1)];

    internal static IPubInterface Game => PubInterfaceMgr.Instance.GetPubInterface()!;

    public static string mapUrl => BuildSettings.Text(Game.IsOutTest() ? "addresses.map.test" : "addresses.map.public")
        + "static_map?account={0}&role={1}&serverid={2}&product={3}&location={4}&zoom={5}&size={6}";
}

/// <summary>A marker.</summary>
public class AnnoClass
{
    public Vector2 pos;

    /// <summary>The map takes it over.</summary>
    public SceneObject? annoObj;

    /// <summary>It stands on the map as that is drawn now.</summary>
    public bool flag;
}

public class MapTileItem
{
    /// <summary>Its middle, in tiles of the world.</summary>
    public Vector2 tTile;

    /// <summary>The same in tiles from the content's origin.</summary>
    public Vector2 tOffset;

    /// <summary>Its picture has been asked for.</summary>
    public bool bFlag;

    /// <summary>From its arrival until it is drawn.</summary>
    internal DecodedPicture? Picture;
}
