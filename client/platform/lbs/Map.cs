using Engine;

namespace VTPublic.LBS;

/// <summary>Lets the player drag the map's content. Places count in units of what lies around it, so the canvas may have any scale.</summary>
public class Map : Component, IDragBegin, IDrag, IDragEnd
{
    Vector2 _initPos, _mousePos;

    /// <summary>Where the content stands when the middle tile is in the middle.</summary>
    Vector2 _centerPos;

    /// <summary>Whole tiles that the middle has moved.</summary>
    Vector2 _offPos;

    Vector2 _goPos
    {
        get => Transform.LocalPosition;
        set => Transform.LocalPosition = value;
    }

    protected override void OnStarted()
    {
        _initPos = _centerPos = _goPos;
        MapTileMgr.Instance.SetRefreshCb(() => (_goPos, _centerPos, _offPos) = (_initPos, _initPos, Vector2.zero));
    }

    public void OnDragBegin(PointerEvent? e)
    {
        if (e == null) return;

        _mousePos = Inside(e.PressPosition, e);
        MapTileMgr.Instance.startDragCallback?.Invoke();
    }

    public void OnDrag(PointerEvent? e)
    {
        if (e == null || e.ClickCount != 1) return;

        Vector2 pointer = Inside(e.Position, e);
        _goPos += pointer - _mousePos;
        _mousePos = pointer;
    }

    Vector2 Inside(Vector2 screen, PointerEvent e) => Transform.Parent!.ScreenToLocal(screen, e.PressCamera, out Vector2 local) ? local : _mousePos;

    public void OnDragEnd(PointerEvent? e)
    {
        Vector2 dragged = _centerPos - _goPos, tiles = new(WholeTiles(dragged.x), WholeTiles(dragged.y));
        _offPos += tiles;
        _centerPos -= tiles * MapDefine.tileSize;
        MapTileMgr.Instance.endDragCallback?.Invoke();
        MapTileMgr.Instance.ResetCenterTile(_offPos);
    }

    static int WholeTiles(float distance) => Math.Abs(distance) > MapDefine.tileSize ? (int)distance / MapDefine.tileSize : 0;
}
