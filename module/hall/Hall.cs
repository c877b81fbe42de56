namespace Q7B3;

/// <summary>What features put into the hall. Each does so in its Init, and only where it works.</summary>
public static class Hall
{
    internal static readonly List<Door> Doors = [];
    internal static readonly List<Action<HallScreen>> Additions = [];

    /// <summary>What a press on the player's card opens.</summary>
    public static Action? CardDoor { get; set; }

    public static Door Add(Door door)
    {
        Doors.Add(door);
        return door;
    }

    /// <param name="add">Runs each time the hall opens, say to <see cref="HallScreen.Add"/> a bar of one's own.</param>
    public static void OnOpen(Action<HallScreen> add) => Additions.Add(add);
}
