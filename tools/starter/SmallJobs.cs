/*
 * Holds three jobs that need no second process: each puts one component into the engine and lets
 * it do the work. PrepareJob and OverDrawJob step frames for that, while PixelSumJob only
 * activates its object. The two that sum get their compute programs through Program, which throws
 * if one is missing or can't run.
 */
using GameTool;
using ResourceTool.AutoChecker;
using static GameTool.OverDrawRenderCamera;

namespace Starter;

sealed class PrepareJob : Job
{
    protected override bool Draws => false;

    protected override int Work()
    {
        new SceneObject("manager").AddComponent<PrepareMgr>();
        Step();
        return 0;
    }
}

/// <summary>One that uses the two programs which sum a picture.</summary>
abstract class SummingJob : Job
{
    protected static ComputeProgram Program(string name) =>
        FindProgram(name) is var program && program != null && Rendering.Compute ? program : throw new CheckException($"This needs {name} and OpenGL 4.3");
}

sealed class OverDrawJob(string asset) : SummingJob
{
    protected override int Work()
    {
        EngineObject.Copy(Need(asset));
        OverDrawTestMgr manager = new SceneObject("manager").AddComponent<OverDrawTestMgr>();
        (manager.PixelSumCalculator, manager.CopyTexture) = (Program(PixelSumCalculatorShaderName), Program(CopyTextureShaderName));
        // The manager has had a frame before the button goes down, and the second frame then
        // handles the press.
        Step();
        App.Push(RawInput.Button(PointerButton.Left, true));
        Step();
        return 0;
    }
}

sealed class PixelSumJob(string file) : SummingJob
{
    protected override int Work()
    {
        if (!File.Exists(file) || DecodedPicture.From(File.ReadAllBytes(file)) is not { } pixels) throw new CheckException($"{file} is no picture");

        var picture = new Picture(1, 1, PixelFormat.Rgba8);     // its values are summed as they are stored
        picture.Replace(pixels);
        // Inactive until its three fields are set, as the work begins when it is activated; no
        // frame follows.
        PixelSumTest test = new SceneObject("test") { Active = false }.AddComponent<PixelSumTest>();
        (test.computeShader, test.computeShaderCopy, test.sourceTexture) = (Program(PixelSumCalculatorShaderName), Program(CopyTextureShaderName), picture);
        test.Owner.Active = true;
        return 0;
    }
}
