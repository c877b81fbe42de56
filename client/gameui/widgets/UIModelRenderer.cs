using Engine;

/// <summary>Shows a model in the raw image of its object. The model and its camera stand far from the scene, in a place of their own.</summary>
public class UIModelRenderer : Component
{
    const int FirstSlot = 11;
    const float SlotDistance = 20;

    static readonly HashSet<int> _taken = [];

    /// <summary>Each read takes the first place that is free.</summary>
    public static int posIndex
    {
        get
        {
            int slot = FirstSlot;
            while (!_taken.Add(slot)) slot++;
            return slot;
        }
    }

    /// <summary>Of the model from its camera.</summary>
    public Vector3 posOffset = new(0, 0, 1);

    /// <summary>The camera sees only the layer of the model's top object.</summary>
    public SceneObject? modelPrefab, cameraPrefab;

    int _slot;
    RenderTexture? _texture;
    Camera? _camera;

    /// <summary>From the first frame on.</summary>
    public SceneObject? Model { get; private set; }

    protected override void OnStarted()
    {
        if (modelPrefab == null || cameraPrefab == null)
        {
            Enabled = false;
            return;
        }
        _slot = posIndex;
        _camera = Copy(cameraPrefab).GetComponent<Camera>()!;
        _camera.Owner.KeepOverLoads = true;
        _camera.Transform.Position = Vector3.one * SlotDistance * _slot;
        Model = Copy(modelPrefab, _camera.Transform);
        Model.Transform.LocalPosition = posOffset;

        Rect size = Transform.Rect;
        _texture = RenderTexture.Borrow(new() { Width = Math.Max(1, (int)size.width), Height = Math.Max(1, (int)size.height), DepthBits = 16, Samples = 4, Format = PixelFormat.Rgba8 });
        (_camera.Target, _camera.Layers) = (_texture, 1 << Model.Layer);
        Owner.GetComponent<RawImage>()!.Texture = _texture;
    }

    protected override void OnDestroyed()
    {
        if (Owner.GetComponent<RawImage>() is { } image) image.Texture = null;
        if (_camera != null) DestroyNow(_camera.Owner);     // it must not draw into a texture that is another's by then
        if (_texture != null) _texture.GiveBack();
        _taken.Remove(_slot);
    }
}
