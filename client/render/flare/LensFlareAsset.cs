using Engine;

/// <summary>The look of a flare: pieces of one picture, in a row from the light through the middle of the screen.</summary>
public class LensFlareAsset : DataAsset
{
    public Texture? texture;

    /// <summary>For each piece of the picture its size, then its lower left corner, from 0 to 1.</summary>
    public Vec4Array? tillingOffsets;

    public Color tint = Color.white;
    public float intensity = 1;
    public float scale = 1;
    public float aspectRatio = 1;
    public float fadeTime;      // seconds
    public LensFlareElement[] elements = [];

    public Vector4 GetElementTillingOffset(int textureId)
    {
        if (tillingOffsets != null && (uint)textureId < tillingOffsets.innerArray.Length) return tillingOffsets.innerArray[textureId];

        EngineLog.LogWarningFormat("asset element id {0} out of range.", textureId);
        return new Vector4(1, 1, 0, 0);
    }
}

[Stored]
public class LensFlareElement
{
    public int textureId;

    /// <summary>0 at the light, 1 in the middle of the screen, 2 across from the light.</summary>
    public float distance = 1;

    public float intensity = 1;

    /// <summary>Half its height, 100 units before the camera.</summary>
    public float size = 1;

    public float aspectRatio = 1;
    public bool rotateTowardsLensCenter;
    public Color tint = Color.white;
}

[Stored]
public class Vec4Array
{
    public Vector4[] innerArray = [];
}
