namespace Engine;

/// <summary>What lies over the game and gets keys, text and pad buttons in its place; see <see cref="Input.Taker"/>.</summary>
public interface IKeyTaker
{
    /// <summary>A key went down, or repeats. Shift and the like don't come here: <see cref="Input.IsDown"/> tells of them.</summary>
    void TakeKey(Key key);

    void TakeText(string text);

    void TakeButton(PadButton button);
}
