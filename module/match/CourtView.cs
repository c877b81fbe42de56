using Engine;

namespace Q7B3;

/// <summary>The eye through which the picture of the court was drawn.</summary>
public static class CourtView
{
    const float Height = 4.6f, Behind = 11.6f;      // metres above the ground and from the net
    const float Focus = 375 / 0.4578f;              // half the picture's height, and half the view of 49.2 degrees as a tangent
    const float Sin = 0.3486f, Cos = 0.9373f;       // 20.4 degrees down

    /// <summary>Where a place on the court is seen, from the picture's middle, with the length of a metre there as z.</summary>
    public static Vector3 See(Vector3 place)
    {
        float up = place.y - Height, ahead = place.z + Behind;
        float metre = Focus / (ahead * Cos - up * Sin);
        return new Vector3(place.x * metre, (up * Cos + ahead * Sin) * metre, metre);
    }
}
