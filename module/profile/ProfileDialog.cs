using Engine;

namespace Q7B3;

public class Profile : Feature
{
    /// <summary>Runs each time the profile opens, for features that add something to it.</summary>
    public static event Action<ProfileDialog>? Opened;

    public override void Init() => Hall.CardDoor = () =>
    {
        var dialog = ProfileDialog.Open();
        Opened?.Invoke(dialog);
    };
}

/// <summary>The player's name and figure. A drag turns the figure.</summary>
public class ProfileDialog : GameDialog
{
    const float DegreesForPixel = 0.6f;

    internal static ProfileDialog Open() => Show<ProfileDialog>("UI/Prefabs/Profile/GUI_Profile");

    /// <summary>Puts a copy of the template into one of the empty places.</summary>
    /// <param name="place">"NameRow" lines it up behind the name; "Middle" is 600 x 304, "Foot" 600 x 72.</param>
    public SceneObject Add(string place, string template) => Copy(template, Parts.GetTS(place));

    protected override void OnCreated()
    {
        OnClick("Rename", Naming.AskRename);
        DragHandle.Get(Parts.GetTS("Figure")!).dragEvent = Turn;
    }

    void Turn(PointerEvent e, DragType phase)
    {
        SceneObject? model = Parts.Get<UIModelRenderer>("Figure")!.Model;
        if (phase == DragType.Draging && model != null) model.Transform.LocalRotation *= Quaternion.Euler(0, -e.Delta.x * DegreesForPixel, 0);
    }

    protected override void OnEnabled()
    {
        Player.RoleChanged += ShowRole;
        ShowRole();
    }

    protected override void OnDisabled()
    {
        Player.RoleChanged -= ShowRole;
        Naming.StopAsking();
    }

    void ShowRole()
    {
        Parts.Get<Label>("Name")!.Text = Player.Role.Name;
        Parts.Get<Label>("Detail")!.Text = $"ID {Player.Role.Id}";
    }
}
