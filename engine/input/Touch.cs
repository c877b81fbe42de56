namespace Engine;

public enum Phase { Began, Moved, Still, Ended }

public struct Touch
{
    public int Finger;
    public Phase Phase;
    public Vector2 Position;    // pixels from the lower left
    internal int Press;         // another number whenever a finger lands
}
