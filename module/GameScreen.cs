using Engine;
using Q7B3.Res;
using Q7B3.UI;

namespace Q7B3;

/// <summary>A screen of the game: it lives on a copy of its template, until the next screen takes its place.</summary>
public abstract class GameScreen : GameComponent
{
    static SceneObject? s_canvas;
    static SceneObject? s_open;

    /// <summary>The template's links to its parts.</summary>
    protected UILink Parts => Owner.GetComponent<UILink>()!;

    protected static void Show<T>(string template) where T : GameScreen
    {
        if (s_canvas == null)
        {
            s_canvas = Copy("UI/Prefabs/Game/GUI_Canvas", null);
            s_canvas.KeepOverLoads = true;
        }
        EngineObject.Destroy(s_open);
        s_open = Copy(template, s_canvas.Transform);
        s_open.AddComponent<T>();
    }

    static SceneObject Copy(string template, Transform? parent) => EngineObject.Copy(ResManager.Instance.Load<SceneObject>(template)!, parent);
}
