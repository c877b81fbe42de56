using Engine;

/// <summary>Lets the picture fade to a colour towards its corners.</summary>
[Stored]
public class Vignette
{
    public Color color;
    public Vector2 center = new(0.5f, 0.5f);
    public float intensity;
    public float smoothness = 0.2f;

    /// <summary>A circle; else it has the picture's shape.</summary>
    public bool rounded;

    public bool IsActive() => intensity > 0;

    public bool IsTileCompatible() => true;

    internal void WriteTo(ShaderValues uber, bool on, float aspect)
    {
        uber.Set("_Vignette_Params1", new Vector4(color.r, color.g, color.b, rounded ? aspect : 1));
        uber.Set("_Vignette_Params2", new Vector4(center.x, center.y, on ? intensity * 3 : 0, smoothness * 5));
    }
}
