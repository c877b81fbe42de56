namespace Engine;

/// <summary>The sun shines along its object's forward direction, other lights from their place on all sides.</summary>
public sealed class Light : Component
{
    /// <summary>All that are switched on.</summary>
    internal static readonly List<Light> All = [];

    [Stored] Color color = Color.white;
    [Stored] float intensity = 1;
    [Stored] float range = 10;
    [Stored] float shadowStrength;
    [Stored] bool isSun;

    public Color Color { get => color; set => color = value; }
    public float Intensity { get => intensity; set => intensity = value; }

    /// <summary>Units to where the light ends. The sun has none.</summary>
    public float Range { get => range; set => range = value; }

    /// <summary>0 throws no shadow, in the shadow of 1 none of this light is left.</summary>
    public float ShadowStrength { get => shadowStrength; set => shadowStrength = value; }

    public bool IsSun { get => isSun; set => isSun = value; }

    /// <summary>The first that is switched on.</summary>
    internal static Light? Sun => All.Find(static l => l.IsSun);

    /// <summary>Shaders add light up.</summary>
    internal Vector4 LinearColor => ColorSpace.ToLinear(color) * intensity;

    protected internal override void OnEnabled() => All.Add(this);

    protected internal override void OnDisabled() => All.Remove(this);
}
