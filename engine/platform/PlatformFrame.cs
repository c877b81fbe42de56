namespace Engine;

/// <summary>Preferences, device facts and running web requests over the life of the engine.</summary>
static class PlatformFrame
{
    internal static void Start(AppOptions options) { }

    internal static void Stop() { }
}
