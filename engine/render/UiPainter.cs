namespace Engine;

/// <summary>Vertices of canvas graphics on the graphics card, four to a quad.</summary>
sealed class UiBuffer : IDisposable
{
    internal void Upload(ReadOnlySpan<UiVertex> corners) => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}

enum UiStencil { Test, Push, Pop }

/// <summary>A run of quads that are drawn in one call.</summary>
struct UiRun
{
    internal Material Material;
    internal Texture? Texture;
    internal int FirstQuad, QuadCount;
    internal Rect? Clip;            // in pixels of the target, from the lower left
    internal int Depth;             // how many masks are around it
    internal UiStencil Stencil;     // Push and Pop draw a mask's shape into the stencil
}

static class UiPainter
{
    /// <summary>Draws into the bound target; blends the stored sRGB values as they are.</summary>
    internal static void Draw(UiBuffer buffer, ReadOnlySpan<UiRun> runs, Matrix toClip) => throw new NotImplementedException();

    /// <summary>The stock materials of pictures and of texts.</summary>
    internal static Material ImageMaterial => throw new NotImplementedException();

    internal static Material TextMaterial => throw new NotImplementedException();
}
