namespace Q7B3;

/// <summary>What the client can ask about the player. The points are those of his match, or of his last one.</summary>
public enum PlayerProperty { Gems = 1, Points }

/// <summary>Who plays.</summary>
public static class Player
{
    static Role _role = new(0, "");
    static bool _plays;

    /// <summary>The device account that is logging in or has done so; else empty.</summary>
    public static string Account { get; set; } = "";

    /// <summary>The role that was chosen last.</summary>
    public static Role Role
    {
        get => _role;
        set
        {
            _role = value;
            RoleChanged?.Invoke();
        }
    }

    /// <summary>It is another one, or has another name.</summary>
    public static event Action? RoleChanged;

    public static int ValueOf(PlayerProperty property) => property switch
    {
        PlayerProperty.Gems => Shop.Gems,
        PlayerProperty.Points => Rally.OwnPoints,
        _ => 0,
    };

    /// <summary>The role has entered the game and not left it. The features hear of each change.</summary>
    public static bool Plays
    {
        get => _plays;
        set
        {
            if (_plays == value) return;

            _plays = value;
            if (value) Features.OnEntered();
            else Features.OnLeft();
        }
    }
}
