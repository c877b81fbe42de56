namespace Engine;

/// <summary>The sound side of a frame. The mixing itself runs on the device's thread.</summary>
static class AudioFrame
{
    internal static void Start(AppOptions options) { }

    internal static void Update() { }

    internal static void Stop() { }
}
