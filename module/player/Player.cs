/*
 * Holds the player's name for the whole game, empty until set.
 */
namespace Q7B3;

/// <summary>Who plays.</summary>
public static class Player
{
    public static string Name { get; set; } = "";
}
