/*
 * Looks up the two keys around a time and blends between them; Show puts the result on a
 * transform. The lookup needs Times in rising order.
 */
namespace Engine;

/// <summary>How one bone moves in a clip: its local rotation and place at a row of times. Either may be left out.</summary>
public sealed record BoneTrack(string Bone, float[] Times, Quaternion[] Rotations, Vector3[] Positions)
{
    public Quaternion RotationAt(float time)
    {
        (int before, int after, float part) = Around(time);
        return Quaternion.Lerp(Rotations[before], Rotations[after], part);
    }

    public Vector3 PositionAt(float time)
    {
        (int before, int after, float part) = Around(time);
        return Vector3.Lerp(Positions[before], Positions[after], part);
    }

    (int Before, int After, float Part) Around(float time)
    {
        // Without an exact hit the complement is the index of the first later time. Times 0, 1, 2
        // at 1.5 give after 2 and part 0.5.
        int found = Times.AsSpan().BinarySearch(time), after = found >= 0 ? found : ~found;
        // Before the first key and past the last, the nearest one holds.
        if (after == 0 || after == Times.Length) return (Math.Max(0, after - 1), Math.Max(0, after - 1), 0);

        return (after - 1, after, (time - Times[after - 1]) / (Times[after] - Times[after - 1]));
    }

    /// <summary>
    /// A share below 1 starts from the pose the bone has now, so the order of calls counts.
    /// </summary>
    internal void Show(Transform bone, float time, float share)
    {
        if (Rotations.Length > 0) bone.LocalRotation = share < 1 ? Quaternion.Lerp(bone.LocalRotation, RotationAt(time), share) : RotationAt(time);
        if (Positions.Length > 0) bone.LocalPosition = share < 1 ? Vector3.Lerp(bone.LocalPosition, PositionAt(time), share) : PositionAt(time);
    }
}
