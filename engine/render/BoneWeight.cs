namespace Engine;

/// <summary>The bones that move a vertex, by their places in the renderer's list, the strongest first. The weights add up to 1.</summary>
public record struct BoneWeight(int Bone0, int Bone1, int Bone2, int Bone3, float Weight0, float Weight1, float Weight2, float Weight3);
