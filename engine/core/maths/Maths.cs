namespace Engine;

/// <summary>What the vectors share.</summary>
static class Maths
{
    internal const float Degrees = 180 / MathF.PI;

    /// <summary>Vectors nearer to each other than this are equal, and shorter ones have no direction.</summary>
    internal const float Tiny = 1e-5f;

    internal const float TinySquare = Tiny * Tiny;

    internal static float Angle(float dot, float squareA, float squareB)
    {
        double lengths = Math.Sqrt((double)squareA * squareB);
        return lengths < 1e-15 ? 0 : (float)Math.Acos(Math.Clamp(dot / lengths, -1, 1)) * Degrees;
    }

    /// <summary>Radians as degrees from 0 up to 360.</summary>
    internal static float FullTurn(float radians)
    {
        float degrees = radians * Degrees;
        return degrees < -0.0001f ? degrees + 360 : MathF.Max(degrees, 0);
    }
}
