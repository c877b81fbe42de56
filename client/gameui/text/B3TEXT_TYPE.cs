namespace Q7B3.UI;

public enum B3TEXT_TYPE
{
    NONE = 0,
    /// <summary>Has a text for each way to control the game.</summary>
    GUIDE = 1,
}
