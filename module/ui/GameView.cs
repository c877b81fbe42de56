using Engine;
using Q7B3.Res;
using Q7B3.UI;

namespace Q7B3;

/// <summary>Logic that lives on a copy of a template: a screen, a dialog, or a part of one.</summary>
public abstract class GameView : GameComponent
{
    /// <summary>The template's links to its parts.</summary>
    protected UILink Parts => Owner.GetComponent<UILink>()!;

    protected void OnClick(string button, Action call) => Parts.Get<B3Button>(button)!.Clicked.Add(call);

    internal static SceneObject Copy(string template, Transform? parent) => EngineObject.Copy(ResManager.Instance.Load<SceneObject>(template)!, parent);
}
