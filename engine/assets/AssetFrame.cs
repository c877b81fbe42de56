namespace Engine;

/// <summary>The built-in bundle and all open ones over the life of the engine.</summary>
static class AssetFrame
{
    internal static void Start(AppOptions options) { }

    internal static void Stop() { }
}
