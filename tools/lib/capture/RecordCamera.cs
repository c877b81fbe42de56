namespace GameTool;

/// <summary>Records pictures at a fixed rate. Its owner calls <see cref="Update"/> each frame.</summary>
public class RecordCamera
{
    public enum RecordStatus { Idle, Running }

    readonly List<Picture> m_RecordFrameList = [];
    RenderTexture? m_CaptureTexture;
    Camera? m_CaptureCamera;
    bool m_bKeepAlpha;
    RecordStatus m_Status;

    /// <param name="targetCamera">Stops drawing to the screen, and is destroyed with the recorder. Without one it makes its own.</param>
    public void Init(int width, int height, bool isKeepAlpha, Camera? targetCamera = null)
    {
        if (m_CaptureTexture == null) m_CaptureTexture = HiddenCamera.NewTarget(width, height);
        m_CaptureCamera = targetCamera.Living() ?? HiddenCamera.Make("RecordCamera_Camera", m_CaptureTexture);
        (m_CaptureCamera.Target, m_bKeepAlpha, m_Status) = (m_CaptureTexture, isKeepAlpha, RecordStatus.Idle);
    }

    public void AttachRecordCamera(Transform root) => m_CaptureCamera!.Transform.SetParent(root, keepPlace: false);

    public void SetClearFlag(ClearFlags clearFlag, Color bgColor)
    {
        if (m_CaptureCamera != null) (m_CaptureCamera.Clear, m_CaptureCamera.Background) = (clearFlag, bgColor);
    }

    /// <summary>It does not join a recording.</summary>
    public Picture TakeOneCapture() => DoTakeCapture();

    Picture DoTakeCapture()
    {
        m_CaptureCamera!.RenderNow();
        return m_CaptureTexture!.Take(m_bKeepAlpha);
    }

    // Seconds: between two pictures and in all; then what has passed of both
    float m_fTakeCaptureFrameTime, m_fTotalDuringTime, m_fCurrentDuringTime, m_fCurrentTotalDuringTime;
    Action<List<Picture>>? m_OnTadkDoneCallback;

    /// <param name="onTaskDone">Gets the recorder's own list, which the next recording empties.</param>
    public void StartRecordTask(int fps, float duringTime, Action<List<Picture>>? onTaskDone)
    {
        if (m_Status == RecordStatus.Running)
        {
            EngineLog.LogError("system busy");
            return;
        }
        (m_fTakeCaptureFrameTime, m_fTotalDuringTime, m_fCurrentDuringTime, m_fCurrentTotalDuringTime) = (1f / fps, duringTime, 0, 0);
        m_OnTadkDoneCallback = onTaskDone;
        m_RecordFrameList.Clear();
        m_Status = RecordStatus.Running;
    }

    /// <summary>Takes one picture at most. A recording ends with a picture.</summary>
    public void Update()
    {
        if (m_Status != RecordStatus.Running) return;

        m_fCurrentDuringTime += Clock.Delta;
        m_fCurrentTotalDuringTime += Clock.Delta;
        if (m_fCurrentDuringTime < m_fTakeCaptureFrameTime) return;

        m_fCurrentDuringTime -= m_fTakeCaptureFrameTime;
        m_RecordFrameList.Add(DoTakeCapture());
        if (m_fCurrentTotalDuringTime < m_fTotalDuringTime) return;

        m_Status = RecordStatus.Idle;
        EngineLog.Log("record done");
        m_OnTadkDoneCallback?.Invoke(m_RecordFrameList);
    }

    public RecordStatus GetCurrentRecordStatus() => m_Status;

    /// <summary>A running recording ends, and nobody is told.</summary>
    public void Destroy()
    {
        m_Status = RecordStatus.Idle;
        HiddenCamera.Remove(ref m_CaptureCamera, ref m_CaptureTexture);
    }
}
