/*
 * Sets up an over-draw camera from the two programs when the component starts, measures in each
 * frame in which the left button goes down, and calls the camera's Destroy with its own end.
 */
namespace GameTool;

/// <summary>For developers: each click logs the over-draw of the scene.</summary>
public class OverDrawTestMgr : Component
{
    public ComputeProgram PixelSumCalculator = null!, CopyTexture = null!;

    readonly OverDrawRenderCamera m_TestManager = new();

    protected override void OnStarted() => m_TestManager.Init(PixelSumCalculator, CopyTexture);

    protected override void OnFrame()
    {
        if (Input.WentDown(PointerButton.Left)) EngineLog.Log("pixPercent : " + m_TestManager.DoCaculate());
    }

    protected override void OnDestroyed() => m_TestManager.Destroy();
}
