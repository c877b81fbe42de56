namespace Engine;

/// <summary>A part of a skeleton, by the names of its bones.</summary>
public sealed class AvatarMask : DataAsset
{
    public List<string> Bones = [];
}
