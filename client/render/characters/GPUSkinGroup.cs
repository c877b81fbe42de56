using Engine;

/// <summary>The animations of a crowd's material, each baked into a texture that its shader reads.</summary>
[Stored]
public class GPUSkinGroup
{
    [Stored]
    public class AnimationUnit
    {
        public string name = "";
        public Texture? animationTex;
        public float lenght = 1;
    }

    const string m_TexID = "_AnimaMap";

    public Material targetMat = null!;
    public List<AnimationUnit> animationUnits = [];

    /// <summary>Its length in seconds; 0, and nothing changes, if there is none of that name.</summary>
    public float SetAnimation(string name)
    {
        if (animationUnits.Find(unit => unit.name == name) is not { } found) return 0;

        targetMat.Values.Set(m_TexID, found.animationTex);
        return found.lenght;
    }

    public float SetNormalAnimation() => SetAnimation("normal");
}

public class GPUSkinLink : Component
{
    public List<GPUSkinGroup> units = [];
}
