namespace Engine;

/// <summary>Draws what throws shadows as each of the near lights sees it, to all six sides.</summary>
public sealed class FurtherShadowsPass : RenderPass
{
    const int Side = 256;           // pixels of one picture; each light has a row of six
    const float Nearest = 0.05f;    // units from a light; shaders know it too

    readonly VisibleObjects _casters = new();
    readonly float[] _strengths = new float[NearLights.Most];
    Target _map;

    /// <summary>False if nothing throws shadows; then there is no need to queue it.</summary>
    public bool Setup(Target map, CameraFrame frame)
    {
        _map = map;
        return frame.FurtherShadows;
    }

    public override void Execute(PassQueue renderer, CameraFrame frame)
    {
        int rows = 0;
        for (int i = 0; i < _strengths.Length; i++)
        {
            _strengths[i] = i < frame.Lights.Count ? frame.Lights[i].ShadowStrength : 0;
            if (_strengths[i] > 0) rows = i + 1;
        }
        if (rows == 0) return;

        using var cmd = CommandList.Take("Further shadows");
        cmd.Allocate(_map, new TargetFormat { Width = 6 * Side, Height = rows * Side, Format = PixelFormat.Depth24 });
        cmd.SetTarget(_map, _map, keep: false);
        cmd.Clear(color: false, depth: true);
        for (int row = 0; row < rows; row++)
            for (int side = 0; side < 6 && _strengths[row] > 0; side++)
            {
                cmd.SetViewport(new Rect(side * Side, row * Side, Side, Side));
                Draw(cmd, frame.Lights[row], side);
            }
        cmd.SetView(frame.Camera.View, frame.Camera.Projection);
        cmd.SetGlobal("_LightShadows", _map);
        ShaderValues.Global.Set("_LightShadowStrengths", _strengths);
        ShaderValues.Global.SetKeyword("_LIGHT_SHADOWS", true);
    }

    void Draw(CommandList cmd, Light light, int side)
    {
        Matrix view = Look(light.Transform.Position, side / 2, side % 2 == 0 ? 1 : -1), projection = Square(light.Range);
        cmd.SetView(view, projection);
        _casters.Collect(view, projection);
        _casters.Draw(new DrawFilter { ShaderPass = VisibleObjects.DepthPass, ToQueue = OpaquePass.LastQueue }, projection * view);
    }

    /// <summary>Along an axis or against it, with the next axis to the right and the one after it upwards.</summary>
    static Matrix Look(Vector3 from, int axis, int direction)
    {
        var m = new Matrix();
        m[0, (axis + 1) % 3] = direction;       // or it would be a mirror
        m[1, (axis + 2) % 3] = 1;
        m[2, axis] = direction;
        m[3, 3] = 1;
        Vector3 moved = m.Direction(from);
        (m[0, 3], m[1, 3], m[2, 3]) = (-moved.x, -moved.y, -moved.z);
        return m;
    }

    static Matrix Square(float range)
    {
        var m = new Matrix();
        m[0, 0] = m[1, 1] = m[3, 2] = 1;
        m[2, 2] = (range + Nearest) / (range - Nearest);
        m[2, 3] = -2 * range * Nearest / (range - Nearest);
        return m;
    }

    public override void CleanUp(CommandList cmd) => ShaderValues.Global.SetKeyword("_LIGHT_SHADOWS", false);
}
