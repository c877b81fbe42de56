using Engine;

namespace Utility;

/// <summary>Three numbers and nothing else, for files.</summary>
[Stored]
public struct SimpleVector3
{
    public float x, y, z;

    public static implicit operator SimpleVector3(Vector3 v) => new() { x = v.x, y = v.y, z = v.z };
    public static implicit operator Vector3(SimpleVector3 v) => new(v.x, v.y, v.z);
}
