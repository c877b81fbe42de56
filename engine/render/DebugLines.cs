namespace Engine;

/// <summary>A component with marks for developers, which are no part of the game's picture.</summary>
public interface IDebugDraw
{
    /// <summary>Runs each frame while the scene has <see cref="DebugLines"/>.</summary>
    void OnDebugDraw(DebugLines lines, bool selected);
}

/// <summary>Shows the marks of all components that have some.</summary>
public sealed class DebugLines : QuadRenderer
{
    const int Segments = 24;

    // Half a line's width at a distance of 1
    const float Thickness = 0.001f;

    readonly List<(Vector3 From, Vector3 To, Color Color)> _lines = [];

    /// <summary>The object that the developer looks at, which may show more.</summary>
    public SceneObject? Selected { get; set; }

    protected internal override void OnCreated() => SharedMaterials = [new Material(BuiltInAssets.Load<Shader>("Shader/Unlit"))];

    protected internal override void OnAfterFrame()
    {
        _lines.Clear();
        foreach (IDebugDraw marked in Scene.FindComponents<IDebugDraw>()) marked.OnDebugDraw(this, ((Component)marked).Owner == Selected);
    }

    public void Line(Vector3 from, Vector3 to, Color color) => _lines.Add((from, to, color));

    /// <summary>As three circles.</summary>
    public void Sphere(Vector3 middle, float radius, Color color)
    {
        Circle(Vector3.right, Vector3.up);
        Circle(Vector3.up, Vector3.forward);
        Circle(Vector3.forward, Vector3.right);

        void Circle(Vector3 a, Vector3 b)
        {
            Vector3 At(int step) => middle + (a * MathF.Cos(step * MathF.Tau / Segments) + b * MathF.Sin(step * MathF.Tau / Segments)) * radius;
            for (int i = 0; i < Segments; i++) Line(At(i), At(i + 1), color);
        }
    }

    /// <summary>What a camera at this place sees.</summary>
    public void Frustum(Transform place, float fieldOfView, float near, float far, float aspect, Color color)
    {
        float slope = MathF.Tan(fieldOfView * MathF.PI / 360);
        Vector3 At(int corner, float distance) => place.PointToWorld(new Vector3((corner % 4 < 2 ? -aspect : aspect) * slope, corner % 4 is 1 or 2 ? slope : -slope, 1) * distance);
        for (int i = 0; i < 4; i++)
        {
            Line(At(i, near), At(i + 1, near), color);
            Line(At(i, far), At(i + 1, far), color);
            Line(At(i, near), At(i, far), color);
        }
    }

    private protected override int Version => Clock.Frame;

    private protected override void Build(Vector3 eye, Vector3 right, Vector3 up)
    {
        foreach ((Vector3 from, Vector3 to, Color color) in _lines)
        {
            Vector3 start = Transform.PointToLocal(from), half = (Transform.PointToLocal(to) - start) / 2, sight = start + half - eye;
            Add(start + half, Vector3.Cross(half, sight).normalized * (sight.magnitude * Thickness), half, ColorSpace.ToLinear(color));
        }
    }
}
