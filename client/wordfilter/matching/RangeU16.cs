namespace VTPublic.WordsCheck;

/// <summary>Places in a text, or characters; both ends belong to it.</summary>
public record struct RangeU16(ushort Begin, ushort End);
