using Engine;

namespace VTPublic.ConfirmPanel;

/// <summary>For a scene in which overlays are tried out. Each list has a member for each overlay.</summary>
public class ConfirmPanelTest : Component
{
    public List<SceneObject> groups = [];
    public List<Button> showButtons = [], hideButtons = [];

    /// <summary>Their captions count the presses that get through to them.</summary>
    public List<Button> captionButtons = [];

    protected override void OnStarted()
    {
        foreach ((Button button, SceneObject group) in showButtons.Zip(groups)) button.Clicked.Add(() => group.Active = true);
        foreach ((Button button, SceneObject group) in hideButtons.Zip(groups)) button.Clicked.Add(() => group.Active = false);
        foreach (Button button in captionButtons)
        {
            int presses = 0;
            button.Clicked.Add(() => button.Owner.FindBelow<Label>()!.Text = $"{++presses}");
        }
    }
}
