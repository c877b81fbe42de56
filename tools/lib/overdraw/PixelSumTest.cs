/*
 * Runs one sum when the component is created, logging each pass, then writes the working texture
 * as a PNG and logs the sum's raw channels and its decoded value.
 */
namespace GameTool;

/// <summary>For developers: sums a picture, and leaves what the passes have made of it as a PNG.</summary>
public class PixelSumTest : Component
{
    public ComputeProgram computeShader = null!, computeShaderCopy = null!;
    public Texture sourceTexture = null!;

    RenderTexture? targetTexture;
    Picture? resultTexture;

    protected override void OnCreated()
    {
        var calculator = new PixelSumCalculator();
        calculator.Init(sourceTexture.Width, sourceTexture.Height, computeShader, computeShaderCopy);
        // This is the calculator's own texture; OnDestroyed releases it in place of the
        // calculator's Destroy.
        targetTexture = calculator.Sums;
        calculator.Sum(sourceTexture, size => EngineLog.Log($"size {size} space {size / 2}"));

        resultTexture = targetTexture.Take(keepAlpha: true);
        FileUtils.WriteByteFile(ToolFolders.InData("s2/PixelTest/tmp.png"), resultTexture.EncodePng());
        // The same pixel that GetPixSum reads, here taken from the full picture.
        Color sum = resultTexture.GetPixel(0, resultTexture.Height - 1);
        EngineLog.Log($"{sum.r}  {sum.g} {sum.b} {sum.a}");
        EngineLog.Log(calculator.DecodeFloatRGBA(sum));
    }

    protected override void OnDestroyed() => DestroyNow(targetTexture);
}
