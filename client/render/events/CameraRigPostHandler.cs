using Engine;

/// <summary>Lets the game logic say how far a virtual camera is turned about the upright axis.</summary>
public class CameraRigPostHandler : CameraExtension
{
    /// <summary>Degrees. The last handler's answer counts.</summary>
    public event Func<float>? OnAimRotYPostEvent;

    protected override void PostPipelineStage(VirtualCamera camera, CameraStage stage, ref CameraState state)
    {
        if (stage != CameraStage.Aim || OnAimRotYPostEvent is not { } yaw) return;

        Vector3 angles = state.FinalOrientation.eulerAngles;
        state.RawOrientation = Quaternion.Euler(angles.x, yaw(), angles.z);
    }
}
