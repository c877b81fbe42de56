using Engine;

/// <summary>Tells the game logic when a foot touches the ground.</summary>
public class FootStep : Component
{
    public enum FootType
    {
        Left,
        Right,
    }

    public enum TimeType
    {
        Enter,
        Exit,
    }
}
