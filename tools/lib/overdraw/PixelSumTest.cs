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
        targetTexture = calculator.Sums;
        calculator.Sum(sourceTexture, size => EngineLog.Log($"size {size} space {size / 2}"));

        resultTexture = targetTexture.Take(keepAlpha: true);
        FileUtils.WriteByteFile(ToolFolders.InData("s2/PixelTest/tmp.png"), resultTexture.EncodePng());
        Color first = resultTexture.GetPixel(0, 0);
        EngineLog.Log($"{first.r}  {first.g} {first.b} {first.a}");
        EngineLog.Log(calculator.DecodeFloatRGBA(first));
    }

    protected override void OnDestroyed() => DestroyNow(targetTexture);
}
