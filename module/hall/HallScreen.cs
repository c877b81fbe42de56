/*
 * Builds the hall from what features registered in Hall before it opens. OnCreated opens the
 * stage, wires the fixed buttons, copies a template for each door whose IsThere says yes, and then
 * lets the additions run on the finished screen. After that, OnTick carries each door's HasNews to
 * its red dot, and Player.RoleChanged refreshes the player's card.
 */
using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>Where the player chooses what to do. Its doors come from the features, through <see cref="Hall"/>.</summary>
public class HallScreen : GameScreen
{
    readonly List<Door> _doors = [];
    /// <summary>
    /// Runs parallel to _doors: AddDoor appends to both, and OnTick relies on equal indexes.
    /// </summary>
    readonly List<SceneObject> _redDots = [];

    public static void Open() => Show<HallScreen>("UI/Prefabs/Hall/GUI_Hall");

    protected override void OnCreated()
    {
        CheerOnClick(Stage.Open("Model/HallStage").Child<Animator>("Athlete"));
        OnClick("BtnMatch", MatchScreen.Open);
        // Without a CardDoor the card can't be pressed and shows no arrow. This is read once, so a
        // door set later appears only when the hall is next created.
        Parts.Get<B3Button>("Card")!.Enabled = Parts.GetTS("CardArrow")!.Owner.Active = Hall.CardDoor != null;
        if (Hall.CardDoor != null) OnClick("Card", Hall.CardDoor);

        foreach (Door door in Hall.Doors)
            if (door.IsThere()) AddDoor(door);
        foreach (Action<HallScreen> add in Hall.Additions) add(this);
    }

    static void CheerOnClick(Animator athlete) => athlete.Owner.GetComponent<SceneObjectOnClick>()!.onClick = () =>
    {
        // Only from Idle, so presses during a cheer don't start it over.
        if (athlete.IsIn("Idle")) athlete.CrossFade("Cheer", 0.2f);
    };

    void AddDoor(Door door)
    {
        Transform template = Parts.GetTS("Door")!;
        SceneObject button = EngineObject.Copy(template.Owner, template.Parent);
        button.Name = door.Name;
        button.Active = true;
        button.GetComponent<B3Button>()!.Clicked.Add(door.Open);
        button.Transform.Child<B3Image>("Icon").SetPath(door.Icon);
        _doors.Add(door);
        _redDots.Add(button.Transform.Find("RedDot")!.Owner);
    }

    /// <summary>Puts a copy of the template into the hall, below its dialogs.</summary>
    public SceneObject Add(string template) => Copy(template, Parts.GetTS("Additions"));

    protected override void OnEnabled()
    {
        Player.RoleChanged += ShowRole;
        ShowRole();
    }

    /// <summary>
    /// The event belongs to Player and outlives the screen; still subscribed, a closed hall would
    /// go on being called.
    /// </summary>
    protected override void OnDisabled() => Player.RoleChanged -= ShowRole;

    void ShowRole()
    {
        Parts.Get<B3Image>("Avatar")!.SetPath(Role.AvatarOf(Player.Role.Id));
        Parts.Get<Label>("PlayerName")!.Text = Player.Role.Name;
        Parts.Get<Label>("PlayerDetail")!.Text = $"ID {Player.Role.Id}";
    }

    public override void OnTick()
    {
        for (int i = 0; i < _doors.Count; i++) _redDots[i].Active = _doors[i].HasNews;
    }
}
