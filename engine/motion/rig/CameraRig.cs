/*
 * After each frame this picks the winning virtual camera and writes an eased mix of a stored
 * starting view and that camera's view into its own transform and the Camera beside it. The start
 * is stored only when the winner changes, but the goal is evaluated anew in each frame, so a
 * moving goal is still reached.
 */
namespace Engine;

/// <summary>Gives the camera beside it the view of the first virtual camera, and glides there when that changes. Without one it rests.</summary>
public sealed class CameraRig : Component
{
    public float BlendSeconds = 1;

    CameraState _from;
    float _blended;

    public VirtualCamera? Live { get; private set; }

    protected internal override void OnAfterFrame()
    {
        VirtualCamera? first = null;
        foreach (VirtualCamera other in VirtualCamera.All)
            if (first == null || other.Priority >= first.Priority) first = other;
        if (first == null) return;

        Camera camera = Owner.GetComponent<Camera>()!;
        // A change in the middle of a glide starts from the view reached so far, so the picture
        // doesn't jump.
        if (first != Live) (Live, _blended, _from) = (first, 0, new() { Position = Transform.Position, RawOrientation = Transform.Rotation, FieldOfView = camera.FieldOfView });

        _blended += Clock.Delta;
        // With BlendSeconds at 0 the test fails before any division, and the view cuts over at
        // once. A part of 0.25 is eased to 0.0625 * 2.5 = 0.156.
        float part = _blended < BlendSeconds ? _blended / BlendSeconds : 1, eased = part * part * (3 - 2 * part);
        CameraState to = first.Evaluate();
        Transform.Position = Vector3.Lerp(_from.Position, to.Position, eased);
        Transform.Rotation = Quaternion.Slerp(_from.RawOrientation, to.FinalOrientation, eased);
        camera.FieldOfView = float.Lerp(_from.FieldOfView, to.FieldOfView, eased);
    }
}
