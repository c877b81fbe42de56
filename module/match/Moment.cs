using Engine;

namespace Q7B3;

public enum Pose { Ready, Lunge, Overhead, Smash }

/// <summary>Where everything is at one time of a match. Metres from the ground below the middle of the net; the own side has z below 0.</summary>
public class Moment
{
    public int Milliseconds { get; private set; }

    // At first the own player is about to serve
    public Vector3 Shuttle { get; private set; } = new(0.3f, 1.1f, -3.6f);
    public Vector3 Own { get; private set; } = new(0, 0, -4);
    public Vector3 Guest { get; private set; } = new(0, 0, 4);

    public Pose OwnPose { get; private set; }
    public Pose GuestPose { get; private set; }

    public void Read(BinaryReader reader)
    {
        Milliseconds = reader.ReadInt32();
        Shuttle = ReadPlace(reader);
        (Own, OwnPose) = (ReadPlace(reader), (Pose)reader.ReadByte());
        (Guest, GuestPose) = (ReadPlace(reader), (Pose)reader.ReadByte());
    }

    static Vector3 ReadPlace(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
}
