namespace Q7B3;

/// <summary>Who plays.</summary>
public static class Player
{
    /// <summary>The device account that is logging in or has done so; else empty.</summary>
    public static string Account { get; set; } = "";

    /// <summary>The role that was chosen last.</summary>
    public static Role Role { get; set; } = new(0, "");

    /// <summary>The role has entered the game and not left it.</summary>
    public static bool Plays { get; set; }
}
