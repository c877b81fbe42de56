using Engine;

namespace Q7B3;

/// <summary>A screen of the game: it lasts until the next one takes its place.</summary>
public abstract class GameScreen : GameView
{
    static SceneObject? s_canvas, s_camera;

    /// <summary>The screen that the player sees.</summary>
    public static GameScreen? Current { get; private set; }

    protected static T Show<T>(string template) where T : GameScreen
    {
        if (s_canvas == null)
        {
            s_canvas = Copy("UI/Prefabs/Game/GUI_Canvas", null);
            s_camera = Copy("UI/Prefabs/Game/GUI_Camera", null);
            s_canvas.KeepOverLoads = s_camera.KeepOverLoads = true;
            s_canvas.GetComponent<Canvas>()!.Camera = s_camera.GetComponent<Camera>();
            GameConsole.ShowButton();
        }
        if (Current != null) EngineObject.Destroy(Current.Owner);
        Stage.Close();
        T screen = Copy(template, s_canvas.Transform).AddComponent<T>();
        Current = screen;
        return screen;
    }

    /// <summary>Ends all that the player sees, at once: none of its components hears of another frame.</summary>
    public static void CloseAll()
    {
        Stage.Close();
        EngineObject.DestroyNow(s_canvas);
        EngineObject.DestroyNow(s_camera);
    }

    /// <summary>Runs some 30 times a second, whatever the frame rate: the rules of the game belong here.</summary>
    public virtual void OnTick() { }
}
