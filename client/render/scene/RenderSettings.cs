using Engine;

/// <summary>Holds the material of a skinned model in one queue, whatever else sets it.</summary>
public class SetRenderQueue : Component
{
    public int m_renderQueue = 3001;

    Material? mat;

    protected override void OnStarted()
    {
        mat = Owner.GetComponent<SkinnedMeshRenderer>()?.Materials.FirstOrDefault();
    }

    protected override void OnFrame()
    {
        if (mat != null) mat.Queue = m_renderQueue;
    }
}

/// <summary>How the flat shadows of a scene look.</summary>
public class ShadowSetting : Component
{
    public float Shadow_Alpha = 0.5f;
    public float Shadow_Height = 0.02f;
    public Color Shadow_Color = new(84 / 255f, 26 / 255f, 96 / 255f);

    /// <summary>In place of the sun's: towards the light, in degrees down from the zenith and round from x to z.</summary>
    public bool Use_Custom_Shadow_Dir;
    public float Shadow_Dir_Theta, Shadow_Dir_Phi;

    // A scene that opens within a frame is drawn before it starts
    protected override void OnCreated() => Apply();

    protected override void OnStarted() => Apply();

    void Apply()
    {
        const float Radians = 0.017453292f;
        Vector3 way = SphericalToRecTangular(Shadow_Dir_Theta * Radians, Shadow_Dir_Phi * Radians, 1);
        ShaderValues global = ShaderValues.Global;
        global.Set("_Alpha", Shadow_Alpha);
        global.Set("_ShadowHeight", Shadow_Height);
        global.Set("_ShadowColor", Shadow_Color);
        global.Set("_ShadowDirection", new Vector4(way.x, way.y, way.z, Use_Custom_Shadow_Dir ? 1 : 0));
    }

    public static Vector3 SphericalToRecTangular(float theta, float phi, float r) =>
        new Vector3(MathF.Sin(theta) * MathF.Cos(phi), MathF.Cos(theta), MathF.Sin(theta) * MathF.Sin(phi)) * r;
}

/// <summary>Whether a scene's opaque objects are drawn shader by shader.</summary>
public class SrpBatcher : Component
{
    public bool enableBatcher = true;

    protected override void OnStarted() => Rendering.Batches = enableBatcher;
}

/// <summary>Turns a light when the game runs, so that the scene's file may keep another direction.</summary>
public class LightDirection : Component
{
    public Vector3 LightDirRuntime;
    public float ShadowStrengthRuntime = 1;

    // Also for the first picture, as with the shadows
    protected override void OnCreated() => Apply();

    protected override void OnStarted() => Apply();

    void Apply()
    {
        Transform.LocalEulerAngles = LightDirRuntime;
        Owner.GetComponent<Light>()?.ShadowStrength = ShadowStrengthRuntime;
    }
}
