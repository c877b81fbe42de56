namespace Q7B3.UI;

/// <summary>Marks the game's buttons, the only ones that a focus group selects again by itself.</summary>
public interface IB3Button;
