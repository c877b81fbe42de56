using Engine;

namespace LogicGame;

/// <summary>How the match logic writes a vector into its commands.</summary>
public static unsafe class CLangEnv
{
    static readonly byte[] m_cmdBuff = new byte[200];

    /// <returns>Empty if the logic cannot do it.</returns>
    public static byte[] PackVec3(Vector3 v)
    {
        fixed (byte* start = m_cmdBuff)
            return m_cmdBuff[..((delegate* unmanaged<float, float, float, byte*, int>)NativeTable.Find(PyEnv.LOGICDLL, "PackVec3"))(v.x, v.y, v.z, start)];
    }

    public static Vector3 UnpackVec3(byte[] buffer)
    {
        float x, y, z;
        fixed (byte* start = buffer)
            ((delegate* unmanaged<float*, float*, float*, byte*, int, void>)NativeTable.Find(PyEnv.LOGICDLL, "UnpackVec3"))(&x, &y, &z, start, buffer.Length);
        return new Vector3(x, y, z);
    }

    /// <summary>The library is loaded with its first call: there is nothing to do beforehand.</summary>
    public static bool TryLoadDLL() => false;

    public static void UnloadDLL() { }
}
