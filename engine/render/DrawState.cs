using Silk.NET.OpenGL;

namespace Engine;

enum Blend { Off, Alpha, Premultiplied, Add, Multiply }

enum Cull { Off, Back, Front }

enum DepthUse { Off, Test, Write }

/// <summary>What a mask on a canvas does with the stencil. Once lets a flat shadow darken each pixel a single time.</summary>
enum StencilUse { Off, Test, Push, Pop, Once }

/// <summary>How a draw call meets what is there already. The default is what OpenGL starts with.</summary>
readonly record struct DrawState(Blend Blend = Blend.Off, Cull Cull = Cull.Off, DepthUse Depth = DepthUse.Off,
    StencilUse Stencil = StencilUse.Off, int MaskDepth = 0, bool HidesColor = false)
{
    internal void Apply(GL gl, in DrawState before)
    {
        if (Blend != before.Blend) ApplyBlend(gl, before.Blend);
        if (Cull != before.Cull) ApplyCull(gl, before.Cull);
        if (Depth != before.Depth) ApplyDepth(gl, before.Depth);
        if (Stencil != before.Stencil || MaskDepth != before.MaskDepth) ApplyStencil(gl, before.Stencil);
        if (HidesColor != before.HidesColor) gl.ColorMask(!HidesColor, !HidesColor, !HidesColor, !HidesColor);
    }

    void ApplyBlend(GL gl, Blend before)
    {
        if (Blend == Blend.Off) { gl.Disable(EnableCap.Blend); return; }
        if (before == Blend.Off) gl.Enable(EnableCap.Blend);

        var (from, onto) = Blend switch
        {
            Blend.Alpha => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
            Blend.Premultiplied => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
            Blend.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            _ => (BlendingFactor.DstColor, BlendingFactor.Zero),
        };
        // Only what covers makes a target less transparent.
        bool covers = Blend is Blend.Alpha or Blend.Premultiplied;
        gl.BlendFuncSeparate(from, onto, covers ? BlendingFactor.One : BlendingFactor.Zero, covers ? BlendingFactor.OneMinusSrcAlpha : BlendingFactor.One);
    }

    void ApplyCull(GL gl, Cull before)
    {
        if (Cull == Cull.Off) { gl.Disable(EnableCap.CullFace); return; }
        if (before == Cull.Off) gl.Enable(EnableCap.CullFace);

        gl.CullFace(Cull == Cull.Back ? TriangleFace.Back : TriangleFace.Front);
    }

    void ApplyDepth(GL gl, DepthUse before)
    {
        gl.DepthMask(Depth != DepthUse.Test);       // off as well, since clearing asks it too
        if (Depth == DepthUse.Off) { gl.Disable(EnableCap.DepthTest); return; }
        if (before != DepthUse.Off) return;

        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);         // a second pass draws over the first
    }

    // A mask adds one where it is and where all masks around it are; its content draws where the sum is reached.
    void ApplyStencil(GL gl, StencilUse before)
    {
        if (Stencil == StencilUse.Off) { gl.Disable(EnableCap.StencilTest); return; }
        if (before == StencilUse.Off) gl.Enable(EnableCap.StencilTest);

        const int Drawn = 0x80;     // masks count in the bits below
        if (Stencil == StencilUse.Once) gl.StencilFunc(StencilFunction.Notequal, Drawn, Drawn);
        else gl.StencilFunc(StencilFunction.Equal, MaskDepth, Drawn - 1);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, Stencil switch
        {
            StencilUse.Push => StencilOp.Incr,
            StencilUse.Pop => StencilOp.Decr,
            StencilUse.Once => StencilOp.Replace,
            _ => StencilOp.Keep,
        });
    }
}
