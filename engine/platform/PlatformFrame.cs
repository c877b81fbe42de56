namespace Engine;

/// <summary>Preferences, work on files and the watch over the network over the life of the engine.</summary>
static class PlatformFrame
{
    internal static void Start(AppOptions options)
    {
        Directory.CreateDirectory(options.PersistentFolder);
        Preferences.Start(options.PersistentFolder);
        NetworkWatch.Start();
    }

    internal static void Stop()
    {
        NetworkWatch.Stop();
        Preferences.Save();
        Disk.Wait();
    }
}
