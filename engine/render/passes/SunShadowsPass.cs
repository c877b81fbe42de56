namespace Engine;

/// <summary>Draws from the sun's side what throws shadows near the camera.</summary>
public sealed class SunShadowsPass : RenderPass
{
    const int Side = 1024;
    const float Distance = 30;      // units from the camera within which there are shadows
    const float Behind = 100;       // units towards the sun from which things still throw some

    readonly VisibleObjects _casters = new();
    Target _map;

    /// <summary>False if nothing throws shadows; then there is no need to queue it.</summary>
    public bool Setup(Target map, CameraFrame frame)
    {
        _map = map;
        return frame.SunShadows;
    }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        var sun = Light.Sun;
        if (sun == null) return;

        var (center, radius) = Seen(frame.Camera);
        Matrix view = Look(sun.Transform.Rotation, center, radius);
        Matrix projection = Parallel(radius);
        using var cmd = CommandList.Take("Sun shadows");
        cmd.Allocate(_map, new TargetFormat { Width = Side, Height = Side, Format = PixelFormat.Depth24 });
        cmd.SetTarget(_map, _map, keep: false);
        cmd.Clear(color: false, depth: true);
        cmd.SetView(view, projection);
        _casters.Collect(view, projection);
        _casters.Draw(new DrawFilter { ShaderPass = VisibleObjects.DepthPass, ToQueue = OpaquePass.LastQueue }, projection * view);
        cmd.SetView(frame.Camera.View, frame.Camera.Projection);
        cmd.SetGlobal("_SunShadows", _map);
        ShaderValues.Global.Set("_ToSunShadows", projection * view);
        ShaderValues.Global.Set("_SunShadowStrength", sun.ShadowStrength);
        ShaderValues.Global.Set("_SunShadowPixel", 2 * radius / Side);
        ShaderValues.Global.SetKeyword("_SUN_SHADOWS", true);
    }

    /// <summary>A ball around the part of the view that has shadows. Its size does not change when the camera turns.</summary>
    static (Vector3 Center, float Radius) Seen(Camera camera)
    {
        Matrix toWorld = (camera.Projection * camera.View).Inverse();
        Vector3 eye = camera.Transform.Position, forward = camera.Transform.Forward;
        Vector3 corner = toWorld.Point(new Vector3(1, 1, 1)) - toWorld.Point(new Vector3(1, 1, -1));
        float depth = Vector3.Dot(corner, forward), length = MathF.Min(Distance, camera.Far);
        float side = (corner * (length / depth) - forward * length).magnitude;
        return (eye + forward * (length / 2), MathF.Sqrt(length * length / 4 + side * side));
    }

    static Matrix Look(Quaternion rotation, Vector3 center, float radius)
    {
        // Whole pixels, or the edges of shadows crawl when the camera moves
        float pixel = 2 * radius / Side;
        Vector3 place = Quaternion.Inverse(rotation) * center;
        place.x = MathF.Round(place.x / pixel) * pixel;
        place.y = MathF.Round(place.y / pixel) * pixel;
        place.z -= radius + Behind;
        return Matrix.Place(rotation * place, rotation, Vector3.one).Inverse();
    }

    static Matrix Parallel(float radius)
    {
        float depth = 2 * radius + Behind;
        var m = new Matrix();
        m[0, 0] = m[1, 1] = 1 / radius;
        m[2, 2] = 2 / depth;
        m[2, 3] = -1;
        m[3, 3] = 1;
        return m;
    }

    public override void CleanUp(CommandList cmd) => ShaderValues.Global.SetKeyword("_SUN_SHADOWS", false);
}
