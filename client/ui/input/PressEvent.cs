namespace VTPublic.UI;

/// <summary>IsPressed comes in each frame that a key is down, also in the first one, behind WasPressed.</summary>
public enum PressEvent { WasPressed, IsPressed, WasReleased }
