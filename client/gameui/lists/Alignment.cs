namespace Q7B3.UI;

/// <summary>Where in its view a list puts an item.</summary>
public enum Alignment { Upper, Middle, Lower }

static class Alignments
{
    internal static float Part(this Alignment alignment) => alignment switch { Alignment.Upper => 0, Alignment.Lower => 1, _ => 0.5f };
}
