using Engine;
using VTPublic.UI;

namespace VTPublic.LBS;

/// <summary>What the game logic does with the map. What concerns the panel needs it to have been opened.</summary>
public class MapTileMgr : Singleton<MapTileMgr>
{
    public MapTile? map;
    public Action? startDragCallback, endDragCallback;
    public float mapMultiple = 1;

    MapTile Panel => map.Living() ?? throw new InvalidOperationException("The map has not been opened");

    /// <summary>The template of the first opening stays.</summary>
    /// <param name="extraPath">The game's package with the template; null for the library's.</param>
    public void OpenMap(Vector2 gps, string? extraPath, string assetName)
    {
        CloseMap();
        map = PanelManger.Instance.OpenPanel<MapTile>(assetName, extraPath ?? "com.vantor.lbs", extraPath != null);
        if (map != null) map.Init(gps, MapDefine.zoomCurLevel, MapDefine.requsetSize);
    }

    public void CloseMap() => PanelManger.Instance.ClosePanel<MapTile>();

    public MapTile? GeMapTileObj() => map;

    /// <summary>For the next opening.</summary>
    public void SetZoomLevel(int zoom) => MapDefine.zoomCurLevel = zoom;

    public void SetZoomRange(int maxZoom, int minZoom) => (MapDefine.maxZoomLevel, MapDefine.minZoomLevel) = (maxZoom, minZoom);

    public void SetFilePath(string filePath) => MapDefine.filePath = filePath;

    public void SetDownloadPermit(bool downloadPermit) => MapDefine.downloadPermit = downloadPermit;

    /// <summary>Draws the same tiles larger or smaller.</summary>
    public void SetMapMultiple(float multiple)
    {
        mapMultiple = multiple;
        MapDefine.tileSize = (int)(MapDefine.PictureWidth * multiple);
        MapDefine.TileOffList = MapDefine.PosOffList.ConvertAll(offset => new Vector2(offset.x, -offset.y) * multiple);
    }

    /// <summary>They are placed when tiles are drawn next.</summary>
    public void SetAnnotation(Dictionary<int, AnnoClass> annoDict) => MapDefine.annoDict = annoDict;

    public void AddAnnotation(Dictionary<int, AnnoClass> annoDict) => Panel.AddAnnotation(annoDict);

    public void DelAnnotation(int roleID) => Panel.DelAnnotation(roleID);

    public Vector2 GetMapCenterGPS() => Panel.GetMapCenterGPS();

    public void ResetMapCenter(Vector2 pos) => Panel.ResetMapCenter(pos);

    public void IsShowZoomBtn(bool isShow) => Panel.IsShowZoomBtn(isShow);

    public void IsShowCloseBtn(bool isShow) => Panel.IsShowCloseBtn(isShow);

    public void SetStartDragCb(Action? startDragCb) => startDragCallback = startDragCb;

    public void SetEndDragCb(Action? endDragCb) => endDragCallback = endDragCb;

    public void SetRefreshCb(Action refreshInfoCb) => Panel.SetRefreshCb(refreshInfoCb);

    public void ResetCenterTile(Vector2 offVector2) => Panel.ResetCenterTile(offVector2);
}
