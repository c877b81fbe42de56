/*
 * Write and Read are mirror images: loop, contact, number of tracks, then each track's name and
 * three arrays. A change to one needs the same change in the other. Moved numbers and events are
 * not stored.
 */
namespace Engine;

/// <summary>A clip of bones as the packer stores it.</summary>
static class MotionFile
{
    internal const string Ending = ".motion";

    internal static byte[] Write(AnimationClip clip) => PackedArrays.Write(file =>
    {
        file.Write(clip.Loop);
        // An array of one or none stands for a contact that may be missing.
        file.WriteArray<ClipContact>(clip.Contact is { } contact ? [contact] : []);
        file.Write(clip.Bones.Count);
        foreach (BoneTrack track in clip.Bones)
        {
            file.Write(track.Bone);
            file.WriteArray(track.Times);
            file.WriteArray(track.Rotations);
            file.WriteArray(track.Positions);
        }
    });

    internal static AnimationClip Read(AssetFile asset)
    {
        using var file = new BinaryReader(new MemoryStream(asset.Bytes));
        var clip = new AnimationClip { Loop = file.ReadBoolean(), Contact = file.ReadArray<ClipContact>() is [var contact] ? contact : null };
        // Arguments are evaluated from left to right, which keeps the reads in the order of the
        // writes.
        for (int tracks = file.ReadInt32(); tracks > 0; tracks--)
            clip.Bones.Add(new BoneTrack(file.ReadString(), file.ReadArray<float>(), file.ReadArray<Quaternion>(), file.ReadArray<Vector3>()));
        return clip;
    }
}
