using Engine;
using Q7B3.Res;
using Q7B3.UI;

namespace Q7B3;

/// <summary>
/// A screen of the game: it lives on a copy of its template until the next one takes its place. Each feature has a folder
/// with its screens, and a button in the hall that opens them.
/// </summary>
public abstract class GameScreen : GameComponent
{
    static SceneObject? s_canvas;

    /// <summary>The screen that the player sees.</summary>
    public static GameScreen? Current { get; private set; }

    /// <summary>The template's links to its parts.</summary>
    protected UILink Parts => Owner.GetComponent<UILink>()!;

    protected static T Show<T>(string template) where T : GameScreen
    {
        if (s_canvas == null)
        {
            s_canvas = Copy("UI/Prefabs/Game/GUI_Canvas", null);
            s_canvas.KeepOverLoads = true;
        }
        if (Current != null) EngineObject.Destroy(Current.Owner);
        Stage.Close();
        T screen = Copy(template, s_canvas.Transform).AddComponent<T>();
        Current = screen;
        return screen;
    }

    static SceneObject Copy(string template, Transform? parent) => EngineObject.Copy(ResManager.Instance.Load<SceneObject>(template)!, parent);

    /// <summary>Ends all that the player sees.</summary>
    public static void CloseAll()
    {
        Stage.Close();
        EngineObject.Destroy(s_canvas);
    }

    protected void OnClick(string button, Action call) => Parts.Get<B3Button>(button)!.Clicked.Add(call);

    /// <summary>Runs some 30 times a second, whatever the frame rate: the rules of the game belong here.</summary>
    public virtual void OnTick() { }
}
