namespace Q7B3;

/// <summary>Who plays.</summary>
public static class Player
{
    /// <summary>The role that was chosen last.</summary>
    public static Role Role { get; set; } = new(0, "");

    /// <summary>The role has entered the game and not left it.</summary>
    public static bool Plays { get; set; }
}
