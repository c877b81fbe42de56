using Engine;

namespace Q7B3;

/// <summary>A screen of the game: it lasts until the next one takes its place.</summary>
public abstract class GameScreen : GameView
{
    static SceneObject? _canvas, _camera;

    /// <summary>The screen that the player sees.</summary>
    public static GameScreen? Current { get; private set; }

    protected static T Show<T>(string template) where T : GameScreen
    {
        if (_canvas == null)
        {
            _canvas = Copy("UI/Prefabs/Game/GUI_Canvas", null);
            _camera = Copy("UI/Prefabs/Game/GUI_Camera", null);
            _canvas.KeepOverLoads = _camera.KeepOverLoads = true;
            _canvas.GetComponent<Canvas>()!.Camera = _camera.GetComponent<Camera>();
            GameConsole.ShowButton();
        }
        if (Current != null) EngineObject.Destroy(Current.Owner);
        Stage.Close();
        T screen = Copy(template, _canvas.Transform).AddComponent<T>();
        Current = screen;
        return screen;
    }

    /// <summary>Ends all that the player sees, at once: none of its components hears of another frame.</summary>
    public static void CloseAll()
    {
        Stage.Close();
        EngineObject.DestroyNow(_canvas);
        EngineObject.DestroyNow(_camera);
    }

    /// <summary>Runs some 30 times a second, whatever the frame rate: the rules of the game belong here.</summary>
    public virtual void OnTick() { }
}
