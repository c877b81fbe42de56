namespace Engine;

public enum GraphicsInterface { None, OpenGLCore, OpenGLES3, Other }

/// <summary>What holds for all cameras, and what the graphics card can do.</summary>
public static class Rendering
{
    public static bool Fog { get; set; }
    public static Color FogColor { get; set; }

    /// <summary>Units from the camera at which fog begins and at which it hides everything.</summary>
    public static float FogStart { get; set; }
    public static float FogEnd { get; set; }

    /// <summary>Light that comes from everywhere.</summary>
    public static Color Ambient { get; set; }

    /// <summary>
    /// Works out the sun's shadows once for each pixel, which is quicker where many opaque objects lie one behind the other.
    /// </summary>
    public static bool ResolvesShadows { get; set; }

    /// <summary>A mirror turns all faces round.</summary>
    public static bool InvertCulling { get; set; }

    /// <summary>Draws opaque objects of one shader in a row, in place of the nearest first.</summary>
    public static bool Batches { get; set; }

    public static Material? Skybox { get; set; }

    /// <summary>Gets a line for each command of a pass, without OpenGL too.</summary>
    public static List<string>? Trace { get; set; }

    /// <summary>What the last finished frame has drawn.</summary>
    public static RenderCounters Counters => Counting.Last;

    /// <summary>Tests may answer otherwise than the graphics card.</summary>
    public static Func<PixelFormat, bool> CanDrawTo { get; set; } = null!;

    public static bool Compute { get; set; }
    public static bool DrawsTo3D { get; set; }
    public static bool CopiesTextures { get; set; }
    public static GraphicsInterface Interface { get; set; }

    /// <summary>The processor draws, for want of a graphics card.</summary>
    public static bool InSoftware { get; private set; }

    static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "software", "Basic Render"];

    internal static void Start()
    {
        (Fog, FogColor, FogStart, FogEnd) = (false, Color.grey, 10, 100);
        (Ambient, Skybox) = (new Color(0.5f, 0.5f, 0.5f), null);
        (ResolvesShadows, InvertCulling, Trace) = (false, false, null);
        CanDrawTo = format => Window.Draws && Framebuffers.Takes(format);
        (Batches, DrawsTo3D, CopiesTextures) = (false, Window.Draws, Window.Draws);
        Interface = Window.Draws ? GraphicsInterface.OpenGLCore : GraphicsInterface.None;
        InSoftware = Array.Exists(SoftwareDrivers, name => Device.Facts.Graphics.Contains(name, StringComparison.OrdinalIgnoreCase));
        Compute = Window.Draws && Gpu.HasCompute;
    }
}
