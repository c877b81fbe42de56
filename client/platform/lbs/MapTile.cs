using Engine;
using VTPublic.UI;
using static VTPublic.LBS.LBSHelper;
using static VTPublic.LBS.MapDefine;

namespace VTPublic.LBS;

/// <summary>
/// The map panel: square pictures around a centre, with markers on them. All lie in the content's own space, whose origin is
/// the centre of the opening or the last zoom, so they follow it when it is dragged.
/// </summary>
public partial class MapTile : PanelController
{
    Button _zoomInBtn = null!, _zoomOutBtn = null!, _closeBtn = null!;
    Transform _mapTileobj = null!, _imageItem = null!, _annoItem = null!;

    public override void OnInitComponent()
    {
        _mapTileobj = Transform.FindBelow("MapTile")!;
        _imageItem = new SceneObject("imageItem", _mapTileobj).Transform;
        _imageItem.Index = 0;
        _annoItem = new SceneObject("_annoItem", _mapTileobj).Transform;
        _closeBtn = OnPress("CloseBtn", PanelManger.Instance.ClosePanel<MapTile>);
        _zoomInBtn = OnPress("ZoomInBtn", () => ChangeZoom(_zoom + 1));
        _zoomOutBtn = OnPress("ZoomOutBtn", () => ChangeZoom(_zoom - 1));
    }

    Button OnPress(string name, Action pressed)
    {
        Button button = Transform.FindBelow(name)!.Owner.GetComponent<Button>()!;
        button.Clicked.Add(pressed);
        return button;
    }

    public void IsShowZoomBtn(bool isShow) => _zoomInBtn.Owner.Active = _zoomOutBtn.Owner.Active = isShow;

    public void IsShowCloseBtn(bool isShow) => _closeBtn.Owner.Active = isShow;

    int _zoom;
    string _size = "";
    Vector2 _mapInitPos;

    /// <summary>The content's origin, in tiles of the world.</summary>
    Vector2 _centerPos;

    /// <summary>The one whose neighbours are wanted.</summary>
    readonly MapTileItem _centerTile = new();

    /// <summary>By their offsets, which are whole numbers.</summary>
    readonly OrderedDictionary<Vector2, MapTileItem> _tileDic = [];

    Action? _refreshInfoCb;

    /// <summary>Adds what has to happen when the content goes back to its start.</summary>
    public void SetRefreshCb(Action refreshInfoCb) => _refreshInfoCb += refreshInfoCb;

    public void Init(Vector2 gps, int zoom, string size)
    {
        (_apiCount, _zoom, _size, _mapInitPos) = (0, zoom, size, _mapTileobj.LocalPosition);
        InitCenterTile(gps);
    }

    public void InitCenterTile(Vector2 gps)
    {
        logger.Info("初始中心坐标为:{0},{1}", gps.x, gps.y);
        _annoItem.Owner.Active = false;
        _centerPos = GPS2Tile(gps.x, gps.y, _zoom);
        (_centerTile.tTile, _centerTile.tOffset) = (_centerPos, Vector2.zero);
        RefTileDict();
    }

    /// <param name="offSet">Tiles from the origin, on the screen.</param>
    public void ResetCenterTile(Vector2 offSet)
    {
        if (offSet == _centerTile.tOffset) return;

        (_centerTile.tTile, _centerTile.tOffset) = (new Vector2(_centerPos.x + offSet.x, _centerPos.y - offSet.y), offSet);
        RefTileDict();
    }

    void RefTileDict()
    {
        foreach (var (inWorld, onScreen) in TileOffList.Zip(PosOffList))
        {
            var item = new MapTileItem { tTile = _centerTile.tTile + inWorld / MapTileMgr.Instance.mapMultiple, tOffset = _centerTile.tOffset + onScreen };
            _tileDic.TryAdd(item.tOffset, item);
        }
        GetPicByCenter();
    }

    public void ResetMapCenter(Vector2 pos) => _mapTileobj.LocalPosition = pos;

    public Vector2 GetMapCenterGPS()
    {
        Vector2 dragged = ((Vector2)_mapTileobj.LocalPosition - _mapInitPos) / tileSize;
        return Tile2GPS(_centerPos.x - dragged.x, _centerPos.y + dragged.y, _zoom);
    }

    public void ChangeZoom(int zoom)
    {
        logger.Info("当前缩放等级{0}", zoom);
        if (zoom > maxZoomLevel || zoom < minZoomLevel) return;

        Vector2 centre = GetMapCenterGPS();
        Clear();
        _zoom = zoom;
        InitCenterTile(centre);
    }

    public override void OnClose() => Clear();

    protected override void OnDestroyed() => DestroyPictures();

    void Clear()
    {
        StopTasks();
        _urlDic.Clear();
        _tileDic.Clear();
        DestroyPictures();
        ReSetAnnotation();
        _refreshInfoCb?.Invoke();
        ResetMapCenter(_mapInitPos);
    }

    // Drawing

    readonly List<(SceneObject Tile, Picture Picture)> _drawn = [];

    /// <summary>Draws what has arrived. A tile without a picture stays empty.</summary>
    void MergeTile()
    {
        logger.Info("开始合图");
        _annoItem.Owner.Active = true;
        foreach (MapTileItem item in _tileDic.Values)
        {
            if (item.Picture == null) continue;

            Draw(item.Picture, item.tOffset);
            item.Picture = null;
        }
        SetAnnotation();
    }

    void Draw(DecodedPicture decoded, Vector2 offset)
    {
        var picture = new Picture(1, 1);
        picture.Replace(decoded);

        var tile = new SceneObject($"Map_Image_{_drawn.Count}", _imageItem);
        tile.AddComponent<Image>().Transform.SizeDelta = new Vector2(tileSize, tileSize);
        tile.AddComponent<Mask>().ShowGraphic = false;
        tile.Transform.LocalPosition = offset * tileSize;

        RawImage map = new SceneObject("map", tile.Transform).AddComponent<RawImage>();
        map.Texture = picture;
        map.Transform.SizeDelta = new Vector2(tileSize, tileSize * PictureHeight / PictureWidth);
        _drawn.Add((tile, picture));
    }

    void DestroyPictures()
    {
        foreach (var (tile, picture) in _drawn)
        {
            Destroy(tile);
            Destroy(picture);
        }
        _drawn.Clear();
    }

    // Markers

    /// <summary>One of a role that has a marker takes its place.</summary>
    public void AddAnnotation(Dictionary<int, AnnoClass> annoDict)
    {
        foreach (var (role, marker) in annoDict)
        {
            if (MapDefine.annoDict.GetValueOrDefault(role) is { } old && old.annoObj != marker.annoObj) Destroy(old.annoObj);
            MapDefine.annoDict[role] = marker;
        }
        SetAnnotation();
    }

    public void DelAnnotation(int roleID)
    {
        if (annoDict.Remove(roleID, out AnnoClass? marker)) Destroy(marker.annoObj);
    }

    void SetAnnotation()
    {
        foreach (AnnoClass marker in annoDict.Values)
        {
            if (marker.flag || marker.annoObj == null) continue;

            Vector2 away = (GPS2Tile(marker.pos.x, marker.pos.y, _zoom) - _centerPos) * tileSize;
            marker.annoObj.Transform.SetParent(_annoItem, false);
            marker.annoObj.Transform.LocalPosition = new Vector2(away.x, -away.y);
            marker.flag = true;
        }
    }

    static void ReSetAnnotation()
    {
        foreach (AnnoClass marker in annoDict.Values) marker.flag = false;
    }

    // The usual projection of web maps: 2^zoom tiles along each side of the world.

    public static Vector2 GPS2Tile(double log, double lat, int zoom)
    {
        var (x, y) = Project(log, lat, zoom);
        return new Vector2((float)x, (float)y);
    }

    static (double X, double Y) Project(double log, double lat, int zoom) =>
        (Math.ScaleB((log + 180) / 360, zoom), Math.ScaleB((1 - Math.Asinh(Math.Tan(double.DegreesToRadians(lat))) / Math.PI) / 2, zoom));

    public static Vector2 Tile2GPS(double tileX, double tileY, int zoom) => new(
        (float)(Math.ScaleB(tileX, -zoom) * 360 - 180),
        (float)double.RadiansToDegrees(Math.Atan(Math.Sinh(Math.PI * (1 - 2 * Math.ScaleB(tileY, -zoom))))));

    /// <summary>The place inside its tile.</summary>
    public static Vector2 GPS2Pixel(double log, double lat, int zoom, bool center)
    {
        var (x, y) = Project(log, lat, zoom);
        int half = center ? tileSize / 2 : 0;
        return new Vector2((float)(x * tileSize % tileSize - half), (float)(y * tileSize % tileSize + half));
    }

    public static Vector2 Pixel2GPS(double pixelX, double pixelY, double tileX, double tileY, int zoom) =>
        Tile2GPS(pixelX / tileSize + tileX, pixelY / tileSize + tileY, zoom);
}
