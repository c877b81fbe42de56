namespace Engine;

public enum ClearFlags { Skybox, Color, Depth, Nothing }

public sealed class Camera : Component
{
    public ClearFlags Clear { get; set; } = default!;
    public Color Background { get; set; } = default!;
    public float Near { get; set; } = default!;
    public float Far { get; set; } = default!;
    public float FieldOfView { get; set; } = default!;
    public float FlatSize { get; set; } = default!;
    public float Aspect { get; set; } = default!;
    public float Depth { get; set; } = default!;
    public bool Flat { get; set; } = default!;
    public bool Hdr { get; set; } = default!;
    public int Layers { get; set; } = default!;
    public Rect Viewport { get; set; } = default!;
    public RenderTexture? Target { get; set; } = default!;
    public Matrix View { get; set; } = default!;
    public Matrix Projection { get; set; } = default!;
    public void ResetMatrices() => throw new NotImplementedException();
    public void RenderNow(Shader? replacement = null) => throw new NotImplementedException();
    public static event Action<Camera>? BeforeRender;
    public Vector3 WorldToViewport(Vector3 p) => throw new NotImplementedException();
    public Vector3 WorldToScreen(Vector3 p) => throw new NotImplementedException();
    public Ray ScreenToRay(Vector2 screen) => throw new NotImplementedException();
}

public interface IBeforeDraw
{
    void OnBeforeDraw(Camera camera);
}
