using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>
/// A dialog over the present screen, from a template that is made of the block "GameDialog". It ends with its close button,
/// Escape, a gamepad's B, or with the screen. However it ends, OnDisabled runs: detach there what OnEnabled has attached.
/// </summary>
public abstract class GameDialog : GameView
{
    protected static T Show<T>(string template) where T : GameDialog
    {
        T dialog = Copy(template, GameScreen.Current!.Transform).AddComponent<T>();
        dialog.Rise();
        return dialog;
    }

    void Rise()
    {
        Transform.Child<B3Button>("Plate/Close").Clicked.Add(Close);
        Parts.PlayAnimation(AnimationLogic.Show, null, false);
    }

    public void Close()
    {
        if (!ActiveAndEnabled) return;

        Enabled = false;
        Owner.GetComponent<CanvasGroup>()!.BlocksRays = false;      // what lies below need not wait while it fades
        Parts.PlayAnimation(AnimationLogic.Hide, () => EngineObject.Destroy(Owner), true);
    }
}
