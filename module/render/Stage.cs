using Engine;
using Q7B3.Res;
using VTPublic;

namespace Q7B3;

/// <summary>The scene in space behind a screen. There is one at a time, and it goes with its screen.</summary>
public static class Stage
{
    static SceneObject? _open;

    [Living] public static Transform? Current => _open.Living()?.Transform;

    /// <summary>Where the player's athlete stands, on the court or in the hall; zero where he is not shown.</summary>
    public static Vector3 OwnPlace
    {
        get
        {
            Transform? athlete = Current?.Find("Own") ?? Current?.Find("Athlete");
            return athlete.Living()?.Position ?? Vector3.zero;
        }
    }

    /// <param name="template">It has a "Camera" with one of the game's renderer setups.</param>
    public static Transform Open(string template)
    {
        Close();

        // Static, as hall and match follow each other all the time
        _open = EngineObject.Copy(ResManager.Instance.Load<SceneObject>(template, true)!);
        _open.KeepOverLoads = true;
        Camera camera = _open.Transform.Child<Camera>("Camera");
        camera.Owner.AddComponent<PictureQuality>();
        KeepGrey();
        return _open.Transform;
    }

    public static void Close()
    {
        if (_open == null) return;

        _open.Active = false;
        EngineObject.Destroy(_open);
        _open = null;
        KeepGrey();
    }

    /// <summary>A day of mourning lasts through all scenes.</summary>
    public static void KeepGrey()
    {
        GreyScreenMgr.SceneCamera = _open == null ? Scene.FindComponent<Camera>() : _open.Transform.Child<Camera>("Camera");
        GreyScreenMgr.Instance.SetGreyScreen();
    }
}
