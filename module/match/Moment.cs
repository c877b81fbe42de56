using Engine;

namespace Q7B3;

/// <summary>Named as their clips are.</summary>
public enum Pose { Ready, Serve, Clear, Drop, Smash, Lunge, Cheer, Idle }

/// <summary>One player at one time.</summary>
public class Stance(float z)
{
    public Vector3 Place { get; private set; } = new(0, 0, z);
    public Pose Pose { get; private set; }

    /// <summary>When his stroke meets the shuttle, in milliseconds of the match.</summary>
    public int Contact { get; private set; }

    public bool HoldsShuttle { get; private set; } = z < 0;

    public void Read(BinaryReader reader)
    {
        Place = Moment.ReadPlace(reader);
        Pose = (Pose)reader.ReadByte();
        Contact = reader.ReadInt32();
        HoldsShuttle = reader.ReadBoolean();
    }
}

/// <summary>Where everything is at one time of a match. Metres from the ground below the middle of the net; the own side has z below 0.</summary>
public class Moment
{
    public int Milliseconds { get; private set; }
    public Vector3 Shuttle { get; private set; }
    public Stance Own { get; } = new(-4);
    public Stance Guest { get; } = new(4);

    public void Read(BinaryReader reader)
    {
        Milliseconds = reader.ReadInt32();
        Shuttle = ReadPlace(reader);
        Own.Read(reader);
        Guest.Read(reader);
    }

    internal static Vector3 ReadPlace(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
}
