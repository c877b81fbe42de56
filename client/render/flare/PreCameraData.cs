using System.Runtime.CompilerServices;
using Engine;

/// <summary>A value for each camera, which goes when its camera does.</summary>
public class PreCameraData<T>
{
    readonly ConditionalWeakTable<Camera, StrongBox<T>> _dataPreCamera = [];

    public T Get(Camera camera) => _dataPreCamera.GetOrCreateValue(camera).Value!;

    public void Set(Camera camera, T value) => _dataPreCamera.GetOrCreateValue(camera).Value = value;
}
