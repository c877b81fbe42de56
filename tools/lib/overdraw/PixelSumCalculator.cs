/*
 * Sums a texture in three steps: it copies the source into a working texture, runs the sum program
 * over that with a size that doubles from pass to pass, then reads one pixel and decodes it. Init
 * must come first, since it makes the working texture that Sum, GetPixSum and Destroy share. The
 * passes work on the copy, not on the source.
 */
namespace GameTool;

/// <summary>Adds up the pixels of a picture on the graphics card, so that only one has to be read back.</summary>
public class PixelSumCalculator
{
    const int GroupSide = 32;

    ComputeProgram m_PixelSumCalculatorComputeShader = null!, m_CpyComputeShader = null!;
    Picture m_ResultTexture = null!;
    RenderTexture m_CpyTempTexture = null!;
    int m_KernelID;     // the same in both programs

    /// <summary>Holds the sum in its upper left pixel.</summary>
    internal RenderTexture Sums => m_CpyTempTexture;

    public void Init(int width, int height, ComputeProgram pixelSumCalculator, ComputeProgram copyTexture)
    {
        (m_PixelSumCalculatorComputeShader, m_CpyComputeShader) = (pixelSumCalculator, copyTexture);
        m_KernelID = pixelSumCalculator.FindKernel("CSMain");
        m_ResultTexture = new Picture(1, 1, PixelFormat.Rgba8);
        m_CpyTempTexture = new RenderTexture(new TargetFormat { Width = width, Height = height, Format = PixelFormat.Rgba8 });
    }

    /// <returns>The steps of red in all pixels, times 1e-7.</returns>
    public float GetPixSum(Texture source)
    {
        Sum(source, beforePass: null);
        // Rows count from below, so the upper one is Height - 1: row 639 of 640.
        m_CpyTempTexture.ReadInto(m_ResultTexture, 0, m_CpyTempTexture.Height - 1);
        return DecodeFloatRGBA(m_ResultTexture.GetPixel(0, 0));
    }

    internal void Sum(Texture source, Action<int>? beforePass)
    {
        CopySourceToTarget(source, m_CpyTempTexture);
        m_PixelSumCalculatorComputeShader.Set(m_KernelID, "outputTexture", m_CpyTempTexture);
        for (int size = 2; size <= Math.Max(m_CpyTempTexture.Width, m_CpyTempTexture.Height); size *= 2)
        {
            beforePass?.Invoke(size);
            m_PixelSumCalculatorComputeShader.Set("size", size);
            Cover(m_CpyTempTexture, m_PixelSumCalculatorComputeShader);
        }
    }

    public void CopySourceToTarget(Texture sourceTexture, RenderTexture targetTexture)
    {
        m_CpyComputeShader.Set(m_KernelID, "inputTexture", sourceTexture);
        m_CpyComputeShader.Set(m_KernelID, "outputTexture", targetTexture);
        Cover(sourceTexture, m_CpyComputeShader);
    }

    /// <summary>
    /// Rounds up so that a rest at the edge gets a group too: 100 pixels take 4 groups, as (100 +
    /// 31) / 32 is 4.
    /// </summary>
    void Cover(Texture picture, ComputeProgram program) =>
        program.Dispatch(m_KernelID, (picture.Width + GroupSide - 1) / GroupSide, (picture.Height + GroupSide - 1) / GroupSide, 1);

    /// <summary>
    /// Each channel weighs 1/255 of the one before it, so the four act like digits to base 255.
    /// Green 0.2 alone gives 0.000784, or about 7,843 steps at 1e-7 each.
    /// </summary>
    public float DecodeFloatRGBA(Color enc) => Vector4.Dot(enc, new Vector4(1, 0.003921569f, 1.53787e-05f, 6.030863e-08f));

    public void Destroy() => EngineObject.DestroyNow(m_CpyTempTexture);
}
