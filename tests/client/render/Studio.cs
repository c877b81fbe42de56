using System.Reflection;
using Engine;
using EngineTests;
using Utility;

namespace ClientTests;

/// <summary>A camera at the origin that looks along z at a grey ground, boxes to put before it, and ways to look at the picture.</summary>
public abstract class Studio : RunningClient
{
    protected static readonly Color Ground = new(0.4f, 0.4f, 0.4f);

    protected Camera Eye { get; private set; } = null!;

    protected Studio() => Open(320, 180);

    /// <summary>Begins anew.</summary>
    protected void Open(int width, int height)
    {
        Start(options => (options.PackagedFolder, options.Video, options.Width, options.Height, options.BatchMode) = (PackagedContent.Folder, Video.Offscreen, width, height, true));
        Eye = new SceneObject("Camera").AddComponent<Camera>();
        (Eye.Clear, Eye.Background) = (ClearFlags.Color, Ground);
    }

    protected static Material MaterialOf(string shader) => new(Bundle.BuiltIn.Load<Shader>(shader)!);

    /// <param name="light">Linear, so it may be brighter than white.</param>
    protected static MeshRenderer Box(Vector3 at, Vector3 size, Vector4 light, string shader = "Shader/Unlit")
    {
        Vector3[] corners = [.. Enumerable.Range(0, 8).Select(i => new Vector3((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f))];
        int[][] sides = [[0, 2, 3, 1], [5, 7, 6, 4], [4, 6, 2, 0], [1, 3, 7, 5], [2, 6, 7, 3], [4, 0, 1, 5]];
        var box = new SceneObject("Box").AddComponent<MeshRenderer>();
        box.Mesh = new Mesh { Vertices = corners, Normals = corners, Triangles = [[.. sides.SelectMany(s => new[] { s[0], s[1], s[2], s[0], s[2], s[3] })]] };
        box.SharedMaterials = [MaterialOf(shader)];
        box.SharedMaterials[0]!.Values.Set("_Color", light);
        (box.Transform.Position, box.Transform.LocalScale) = (at, size);
        return box;
    }

    protected static Picture Shoot()
    {
        Step();
        return App.TakePicture();
    }

    /// <summary>The pixel at which the camera sees a place.</summary>
    protected Color Seen(Picture picture, Vector3 place)
    {
        Vector3 at = Eye.WorldToScreen(place);
        return picture.GetPixel((int)at.x, (int)at.y);
    }

    protected static bool Near(Color a, Color b, float steps = 3) => Vector4.Distance(a with { a = 1 }, b with { a = 1 }) <= steps / 255;

    protected static int Changed(Picture one, Picture other, float steps = 3) =>
        Enumerable.Range(0, one.Width * one.Height).Count(i => !Near(one.GetPixel(i % one.Width, i / one.Width), other.GetPixel(i % one.Width, i / one.Width), steps));

    /// <summary>The commands of one frame.</summary>
    protected static List<string> Trace()
    {
        List<string> trace = Rendering.Trace = [];
        Step();
        Rendering.Trace = null;
        return trace;
    }

    /// <summary>The values of a material that a setup keeps to itself.</summary>
    protected static ShaderValues ValuesOf(EffectsSetup setup, string material) =>
        ((Material)setup.GetType().GetField(material, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(setup)!).Values;

    protected static void Close(Vector4 wanted, Vector4 found) => Assert.True(Vector4.Distance(wanted, found) < 0.0002f, $"{found.x}, {found.y}, {found.z}, {found.w}");

    /// <summary>No shader may have failed on the way.</summary>
    public override void Dispose()
    {
        DeviceLevelTool.SetDeviceLevel(DeviceLevel.None);
        string[] errors = [.. Logged.Where(line => !line.StartsWith("Log", StringComparison.Ordinal) && !line.StartsWith("Warning", StringComparison.Ordinal))];
        base.Dispose();
        GC.SuppressFinalize(this);
        Assert.Empty(errors);
    }
}
