namespace GameTool;

/// <summary>Takes single pictures of the scene from any place.</summary>
public class CameraCapturer(int width, int height)
{
    RenderTexture? m_CaptureTexture;
    Camera? m_CaptureCamera;

    /// <summary>Makes what is missing, also after <see cref="Destroy"/>.</summary>
    public void CheckInit()
    {
        if (m_CaptureTexture == null) m_CaptureTexture = HiddenCamera.NewTarget(width, height);
        if (m_CaptureCamera == null) m_CaptureCamera = HiddenCamera.Make("ScreenCapture_Camera", m_CaptureTexture);
    }

    Camera Ready
    {
        get
        {
            CheckInit();
            return m_CaptureCamera!;
        }
    }

    /// <returns>The caller's own, without alpha.</returns>
    public Picture TakeCapture(Vector3 position, Vector3 rotation)
    {
        (Ready.Transform.Position, Ready.Transform.EulerAngles) = (position, rotation);
        Ready.RenderNow();
        return m_CaptureTexture!.Take(keepAlpha: false);
    }

    public void ResetCaptureBGColor(Color bgColor) => (Ready.Clear, Ready.Background) = (ClearFlags.Color, bgColor);

    /// <summary>Back to the sky.</summary>
    public void ResetCaptureBGColor() => Ready.Clear = ClearFlags.Skybox;

    public void Destroy() => HiddenCamera.Remove(ref m_CaptureCamera, ref m_CaptureTexture);
}
