namespace Engine;

// None: no GL; layout, text sizes and input still work
public enum Video { Window, Offscreen, None }

public sealed class AppOptions
{
    public Video Video { get; set; } = default!;
    public int Width { get; set; } = default!;
    public int Height { get; set; } = default!;
    public string Title { get; set; } = default!;
    public string FirstScene { get; set; } = default!;
    public string Version { get; set; } = default!;
    public string Identifier { get; set; } = default!;
    public bool BatchMode { get; set; } = default!;
    public PlatformKind Platform { get; set; } = default!;
    public string PackagedFolder { get; set; } = default!;
    public string PersistentFolder { get; set; } = default!;
    public string DataFolder { get; set; } = default!;
}

public static class App
{
    public static AppOptions Options { get; } = default!;
    public static bool Running { get; } = default!;
    public static string EngineVersion { get; } = default!;
    public static void Start(AppOptions options) => throw new NotImplementedException();
    public static int Run() => throw new NotImplementedException();
    public static void Step(float seconds) => throw new NotImplementedException();
    public static void Stop() => throw new NotImplementedException();
    public static void Quit() => throw new NotImplementedException();
    public static void Post(Action call) => throw new NotImplementedException();
    // to each component there with that method
    public static void Send(string objectName, string method, string text) => throw new NotImplementedException();
    public static void Push(RawInput input) => throw new NotImplementedException();
    public static void SetFocus(bool focused) => throw new NotImplementedException();
    public static void SetPause(bool paused) => throw new NotImplementedException();
    public static Picture TakePicture() => throw new NotImplementedException();
    public static Random Random { get; set; } = default!;
    public static event Action? LowMemory;
}
