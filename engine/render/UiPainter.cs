namespace Engine;

enum UiStencil { Test, Push, Pop }

/// <summary>A run of quads that are drawn in one call.</summary>
struct UiRun
{
    internal Material Material;
    internal Texture? Texture;
    internal int FirstQuad, QuadCount;
    internal Rect? Clip;            // in pixels of the target, from the lower left
    internal int Depth;             // how many masks are around it
    internal UiStencil Stencil;    // Push draws a mask's shape into the stencil, Pop takes it out again
}

/// <summary>Draws canvases. They blend stored sRGB values as picture editors do, whatever the target holds.</summary>
static class UiPainter
{
    static Material? _image, _text;

    /// <summary>The stock materials of pictures and of texts.</summary>
    internal static Material ImageMaterial => Stock(ref _image, "Shader/Image");

    internal static Material TextMaterial => Stock(ref _text, "Shader/Text");

    static Material Stock(ref Material? material, string shader) =>
        material ? material : material = new Material(BuiltInAssets.Load<Shader>(shader));

    /// <summary>Draws into the bound target. A camera's objects hide what of its canvases lies behind them.</summary>
    internal static void Draw(UiBuffer buffer, ReadOnlySpan<UiRun> runs, Matrix toClip)
    {
        if (!Window.Draws) return;

        uint target = Gpu.TargetStoresSrgb ? 0 : ShaderPass.LinearTarget;
        Gpu.StoreLinear(false);
        foreach (ref readonly var run in runs)
        {
            var pass = run.Material.Shader.Passes[0];
            bool shape = run.Stencil != UiStencil.Test;
            uint from = run.Texture != null && !IsStored(run.Texture) ? ShaderPass.LinearPicture : 0;
            var program = pass.Program(run.Material.Keywords | target | from | (shape ? ShaderPass.MaskShape : 0));
            if (!program.Works) continue;

            program.Use(run.Material.Values, run.Texture, stored: true);
            program.SetPlace(toClip, toClip);
            Gpu.SetClip(run.Clip);
            Gpu.Set(pass.State with
            {
                Depth = PassQueue.IsDrawing ? DepthUse.Test : DepthUse.Off,
                Stencil = UseOf(run),
                MaskDepth = run.Stencil == UiStencil.Pop ? run.Depth + 1 : run.Depth,
                HidesColor = shape,
            });
            buffer.Draw(run.FirstQuad, run.QuadCount);
        }
        Gpu.SetClip(null);
    }

    static StencilUse UseOf(in UiRun run) => run.Stencil switch
    {
        UiStencil.Push => StencilUse.Push,
        UiStencil.Pop => StencilUse.Pop,
        _ => run.Depth == 0 ? StencilUse.Off : StencilUse.Test,
    };

    static bool IsStored(Texture texture) => Gpu.ReadsStored && texture.OnGpu.Format == PixelFormat.Srgb8;
}
