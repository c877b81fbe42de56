namespace Engine;

/// <summary>Without a window the picture is drawn all the same; with None there is no OpenGL, but layout, text sizes and input work.</summary>
public enum Video { Window, Offscreen, None }

/// <summary>Folders have no slash at their end.</summary>
public sealed class AppOptions
{
    public Video Video { get; set; }
    public int Width { get; set; } = 1334;
    public int Height { get; set; } = 750;
    public string Title { get; set; } = "";
    /// <summary>Opened by the start; without one the scene is empty.</summary>
    public string FirstScene { get; set; } = "";
    public string Version { get; set; } = "";
    public string Identifier { get; set; } = "";
    public bool BatchMode { get; set; }
    public PlatformKind Platform { get; set; }
    /// <summary>Files that came with the program.</summary>
    public string PackagedFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "packaged");
    /// <summary>Files that stay, such as settings and updates.</summary>
    public string PersistentFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "persistent");
    public string DataFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "data");
}
