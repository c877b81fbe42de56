using Engine;

/// <summary>Spreads what is bright: down a pyramid of ever smaller pictures and up again. Shaders read the result as _BloomTex.</summary>
public abstract class BloomPyramid : RenderPass
{
    public const int k_MaxPyramidSize = 16;
    public const string k_CustomBloomTag = "Custom Bloom Pass";

    protected const string propBloom = "_BloomTex";
    const string _BloommipDownTag = "_BloommipDown", _BloommipUpTag = "_BloommipUp";
    const int Prefilter = 0, Downsample = 2, Upsample = 4;      // passes of the shader; the fast one of each is the next

    static readonly Target[] bloomMips = Levels(_BloommipDownTag), bloomMips2 = Levels(_BloommipUpTag);

    static Target[] Levels(string tag) => [.. Enumerable.Range(0, k_MaxPyramidSize).Select(level => new Target(tag + level))];

    /// <summary>The result lives until the camera is done.</summary>
    protected static void Build(CommandList cmd, Target source, TargetFormat descriptor, int levels, Material material, bool fast)
    {
        int variant = fast ? 1 : 0;
        TargetFormat size = descriptor with { DepthBits = 0, Samples = 1 };
        for (int i = 0; i < levels; i++)
        {
            (size.Width, size.Height) = (Math.Max(1, size.Width / 2), Math.Max(1, size.Height / 2));
            cmd.Allocate(bloomMips[i], size);
            if (i < levels - 1) cmd.Allocate(bloomMips2[i], size);
            cmd.Blit(i == 0 ? source : bloomMips[i - 1], bloomMips[i], material, (i == 0 ? Prefilter : Downsample) + variant);
        }

        Target bloomTex = bloomMips[levels - 1];
        for (int i = levels - 2; i >= 0; i--)
        {
            cmd.SetGlobal(propBloom, bloomMips[i]);
            cmd.Blit(bloomTex, bloomMips2[i], material, Upsample + variant);
            cmd.Release(bloomTex);
            cmd.Release(bloomMips[i]);
            bloomTex = bloomMips2[i];
        }
        cmd.SetGlobal(propBloom, bloomTex);
    }
}

/// <summary>The pyramid of both setups. A camera with a partial viewport gets no bloom.</summary>
public class Bloom : BloomPyramid
{
    const string renderViewportScaleFactor = "_RenderViewportScaleFactor";

    TargetFormat m_Descriptor;
    Target m_ColorHandle;
    Material m_UberMaterial = null!, m_Material = null!;
    bool m_FastMode;
    float m_Diffusion, m_Intensity;

    public void Setup(TargetFormat descriptor, Target color, Material uberMaterial, Material material, bool fastMode, float diffusion, float intensity)
    {
        (m_Descriptor, m_ColorHandle, m_UberMaterial, m_Material) = (descriptor, color, uberMaterial, material);
        (m_FastMode, m_Diffusion, m_Intensity) = (fastMode, diffusion, intensity);
    }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        if (!frame.FullViewport) return;

        // What is left over of a level widens the filter, so that the spread grows evenly with the picture
        float depth = MathF.Log2(Math.Max(1, Math.Max(m_Descriptor.Width, m_Descriptor.Height) >> 1)) + MathF.Min(m_Diffusion, 10) - 10;
        float sampleScale = 0.5f + depth - MathF.Floor(depth);
        m_Material.Values.Set("_SampleScale", sampleScale);
        m_UberMaterial.Values.Set("_Bloom_Settings", new Vector4(sampleScale, MathF.Pow(2, m_Intensity / 10) - 1));

        using var cmd = CommandList.Take(k_CustomBloomTag);
        Build(cmd, m_ColorHandle, m_Descriptor, Math.Clamp((int)MathF.Floor(depth), 1, k_MaxPyramidSize), m_Material, m_FastMode);
        ShaderValues.Global.Set(renderViewportScaleFactor, 1);
    }
}

/// <summary>A pyramid that goes as deep as the picture allows, up to a limit.</summary>
public class CustomBloomPass(Material material, int maxLevel) : BloomPyramid
{
    static readonly Target Copy = new("_CameraToBloomTexture");

    TargetFormat _descriptor;
    Target _color;

    public void Setup(TargetFormat descriptor, Target color) => (_descriptor, _color) = (descriptor, color);

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        int levels = (int)MathF.Floor(MathF.Log2(Math.Max(1, Math.Max(_descriptor.Width, _descriptor.Height) / 2)) - 1);
        using var cmd = CommandList.Take(k_CustomBloomTag);
        cmd.Allocate(Copy, _descriptor with { DepthBits = 0, Samples = 1 });
        cmd.Blit(_color, Copy);
        Build(cmd, Copy, _descriptor, Math.Clamp(levels, 1, Math.Clamp(maxLevel, 1, k_MaxPyramidSize)), material, fast: false);
        cmd.Release(Copy);
    }
}
