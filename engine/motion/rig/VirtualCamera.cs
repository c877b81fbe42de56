namespace Engine;

public enum CameraStage { Body, Aim }

/// <summary>What a virtual camera has worked out so far.</summary>
public struct CameraState
{
    public Vector3 Position;
    public Quaternion RawOrientation, OrientationCorrection;
    public float FieldOfView;

    public readonly Quaternion FinalOrientation => RawOrientation * OrientationCorrection;
}

/// <summary>Sits beside a virtual camera and may change what each stage has worked out.</summary>
public abstract class CameraExtension : Component
{
    /// <summary>Only while it is switched on.</summary>
    protected internal abstract void PostPipelineStage(VirtualCamera camera, CameraStage stage, ref CameraState state);
}

/// <summary>A view that a <see cref="CameraRig"/> can take. Without targets it is the place of its object.</summary>
public sealed class VirtualCamera : Component
{
    internal static readonly List<VirtualCamera> All = [];

    readonly List<CameraExtension> _extensions = [];

    /// <summary>The highest is shown; among equals the one that was switched on last.</summary>
    public int Priority = 10;

    public Transform? Follow, LookAt;

    /// <summary>From the targets, along the world's axes.</summary>
    public Vector3 FollowOffset, LookOffset;

    public float FieldOfView = 40;

    protected internal override void OnEnabled() => All.Add(this);

    protected internal override void OnDisabled() => All.Remove(this);

    public CameraState Evaluate()
    {
        _extensions.Clear();
        Owner.GetComponents(_extensions);
        var state = new CameraState { RawOrientation = Transform.Rotation, OrientationCorrection = Quaternion.identity, FieldOfView = FieldOfView };
        state.Position = Follow.Living()?.Position + FollowOffset ?? Transform.Position;
        Extend(CameraStage.Body, ref state);

        if (LookAt != null) state.RawOrientation = Quaternion.LookRotation(LookAt.Position + LookOffset - state.Position);
        Extend(CameraStage.Aim, ref state);
        return state;
    }

    void Extend(CameraStage stage, ref CameraState state)
    {
        foreach (CameraExtension extension in _extensions)
            if (extension.Enabled) extension.PostPipelineStage(this, stage, ref state);
    }
}
