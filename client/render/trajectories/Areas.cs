/*
 * Holds plain values for landing zones, ground rectangles and flight speeds, and checks none of
 * them: a minimum above its maximum stays as given.
 */
using Engine;

namespace Utility;

/// <summary>Where a flight may land.</summary>
[Stored]
public class CurveDropData
{
    public int id;
    public string name = "";
    public float leftStandard, rightStandard, farStandard, nearStandard, leftOffset, rightOffset, farOffset, nearOffset;
}

/// <summary>A rectangle on the ground.</summary>
[Stored]
public struct AreaRange
{
    public float xMin, xMax, zMin, zMax;

    /// <summary>
    /// Invariant, so that the decimal point does not change with the player's culture.
    /// </summary>
    public override readonly string ToString() => FormattableString.Invariant($"(xMin={xMin}, xMax={xMax}, zMin={zMin}, zMax={zMax})");
}

[Stored]
public struct NormalCurveData
{
    public float distance, velocity;
}
