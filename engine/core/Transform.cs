namespace Engine;

public sealed class Transform : Component
{
    public Transform? Parent { get; } = default!;
    public Transform Root { get; } = default!;
    public int Count { get; } = default!;
    public Transform this[int child] { get => throw new NotImplementedException(); }
    // among siblings: taken out, then put in; clamped
    public int Index { get; set; } = default!;
    public void SetParent(Transform? parent, bool keepPlace = true) => throw new NotImplementedException();
    public void DetachChildren() => throw new NotImplementedException();
    public bool IsBelow(Transform other) => throw new NotImplementedException();
    public Transform? Find(string path) => throw new NotImplementedException();
    // "A/B/C", inactive ones too; Child throws and names what is missing
    public T Child<T>(string path) where T : class => throw new NotImplementedException();
    public Vector3 Position { get; set; } = default!;
    public Vector3 LocalPosition { get; set; } = default!;
    public Vector3 EulerAngles { get; set; } = default!;
    public Vector3 LocalEulerAngles { get; set; } = default!;
    public Vector3 LocalScale { get; set; } = default!;
    public Quaternion Rotation { get; set; } = default!;
    public Quaternion LocalRotation { get; set; } = default!;
    public Vector3 WorldScale { get; } = default!;
    public Vector3 Forward { get; } = default!;
    public Vector3 Up { get; } = default!;
    public Vector3 Right { get; } = default!;
    public Matrix ToWorld { get; } = default!;
    public Vector3 PointToWorld(Vector3 local) => throw new NotImplementedException();
    public Vector3 PointToLocal(Vector3 world) => throw new NotImplementedException();
    public Vector3 DirectionToWorld(Vector3 local) => throw new NotImplementedException();
    public Vector3 DirectionToLocal(Vector3 world) => throw new NotImplementedException();
    public Vector2 AnchorMin { get; set; } = default!;
    public Vector2 AnchorMax { get; set; } = default!;
    public Vector2 Pivot { get; set; } = default!;
    public Vector2 AnchoredPosition { get; set; } = default!;
    public Vector2 SizeDelta { get; set; } = default!;
    public Vector2 OffsetMin { get; set; } = default!;
    public Vector2 OffsetMax { get; set; } = default!;
    // right from the first hook on
    public Rect Rect { get; } = default!;
    public void SetSize(int axis, float size) => throw new NotImplementedException();
    // axis 0 is x; corners in the world
    public void GetCorners(Vector3[] four) => throw new NotImplementedException();
    public bool ScreenToLocal(Vector2 screen, Camera? camera, out Vector2 local) => throw new NotImplementedException();
    public bool ScreenToWorld(Vector2 screen, Camera? camera, out Vector3 world) => throw new NotImplementedException();
}
