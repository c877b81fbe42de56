/*
 * Blurs the distance in a picture: Setup stores the targets, material and settings, and Execute,
 * which needs them, records the work. With the effect off, Execute only copies source to
 * destination, so the destination is filled either way. Otherwise it allocates four temporary
 * targets, lets Blur run the shader's passes from the full-size confusion map through the
 * half-size blur to the composite, and then releases them.
 */
using Engine;

[Stored]
public class DepthOfField
{
    public bool enableDOF;

    /// <summary>Units from the camera at which the blur begins, and at which it is full.</summary>
    public float gaussianStart = 10;
    public float gaussianEnd = 30;

    /// <summary>For a picture whose half is 1080 pixels wide.</summary>
    public float gaussianMaxRadius = 1;

    public bool highQualitySampling;
}

/// <summary>Blurs what is far away, at half the resolution. It needs _CameraDepthTexture.</summary>
public class CustomDepthOfField : RenderPass
{
    public const string k_CustomDOFTag = "Custom DepthOfField Pass", HighQualitySampling = "_HIGH_QUALITY_SAMPLING";

    const int Confusion = 0, Halve = 1, BlurAcross = 2, BlurUp = 3, Composite = 4;      // passes of the shader

    static readonly Target FullCoC = new("_FullCoCTexture"), HalfCoC = new("_HalfCoCTexture"), Ping = new("_PingTexture"), Pong = new("_PongTexture");

    TargetFormat m_Descriptor;
    Target m_Source, m_Dest;
    Material m_Material = null!;
    DepthOfField m_DepthOfField = null!;
    /// <summary>
    /// Null until the first blurred frame picks them by what the device can draw to; this instance
    /// keeps them from then on.
    /// </summary>
    PixelFormat? m_DefaultHDRFormat, m_GaussianCoCFormat;

    public void Setup(TargetFormat descriptor, Target source, Target destination, Material material, DepthOfField settings)
    {
        m_Descriptor = descriptor;
        m_Source = source;
        m_Dest = destination;
        m_Material = material;
        m_DepthOfField = settings;
    }

    public TargetFormat GetCompatibleDescriptor(int width, int height, PixelFormat format, int depthBits = 0) =>
        m_Descriptor with { Width = width, Height = height, Format = format, DepthBits = depthBits, Samples = 1 };

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        using var cmd = CommandList.Take(k_CustomDOFTag);
        ShaderValues.Global.Set("_FullscreenProjMat", Matrix.Identity);
        if (!m_DepthOfField.enableDOF)
        {
            cmd.Blit(m_Source, m_Dest);
            return;
        }

        // At least 1, as a picture one pixel wide would halve to 0.
        int halfWidth = Math.Max(1, m_Descriptor.Width / 2), halfHeight = Math.Max(1, m_Descriptor.Height / 2);
        // The radius follows the width, so the blur spans a like share of the picture: with a
        // maximum of 1, a width of 1080 halves to 540 and gives 0.5. It is capped at 2.
        float start = m_DepthOfField.gaussianStart, radius = MathF.Min(halfWidth / 1080f * m_DepthOfField.gaussianMaxRadius, 2);
        m_Material.Values.SetKeyword(HighQualitySampling, m_DepthOfField.highQualitySampling);
        // An end that lies before the start is raised to it: 10 and 5 become 10 and 10.
        m_Material.Values.Set("_CoCParams", new Vector4(start, MathF.Max(start, m_DepthOfField.gaussianEnd), radius));

        PixelFormat color = m_DefaultHDRFormat ??= Rendering.CanDrawTo(PixelFormat.Rg11B10F) ? PixelFormat.Rg11B10F : PixelFormat.Srgb8;
        PixelFormat confusion = m_GaussianCoCFormat ??= Rendering.CanDrawTo(PixelFormat.R16) ? PixelFormat.R16 : PixelFormat.R8;
        cmd.Allocate(FullCoC, GetCompatibleDescriptor(m_Descriptor.Width, m_Descriptor.Height, confusion));
        cmd.Allocate(HalfCoC, GetCompatibleDescriptor(halfWidth, halfHeight, confusion));
        cmd.Allocate(Ping, GetCompatibleDescriptor(halfWidth, halfHeight, color));
        cmd.Allocate(Pong, GetCompatibleDescriptor(halfWidth, halfHeight, color));
        Blur(cmd);
        cmd.Release(FullCoC);
        cmd.Release(HalfCoC);
        cmd.Release(Ping);
        cmd.Release(Pong);
    }

    void Blur(CommandList cmd)
    {
        cmd.Blit(m_Source, FullCoC, m_Material, Confusion);

        // Two targets are bound at once, so that the one draw below can write to both.
        cmd.SetTarget(HalfCoC, default, keep: false, second: Ping);
        cmd.SetGlobal("_ColorTexture", m_Source);
        cmd.SetGlobal("_FullCoCTexture", FullCoC);
        cmd.DrawFullScreen(m_Material, Halve);

        cmd.SetGlobal("_HalfCoCTexture", HalfCoC);
        cmd.Blit(Ping, Pong, m_Material, BlurAcross);
        // The second blur ends in Ping, which the composite then reads as _ColorTexture in place
        // of the source.
        cmd.Blit(Pong, Ping, m_Material, BlurUp);

        cmd.SetGlobal("_ColorTexture", Ping);
        cmd.Blit(m_Source, m_Dest, m_Material, Composite);
    }
}
