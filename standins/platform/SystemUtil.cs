using Engine;

namespace StandIns;

/// <summary>com.vantor.systemutil.Util: what the phone has to spare.</summary>
public sealed class SystemUtil
{
    public static void init(Activity activity) { }

    /// <summary>In units of 1024 bytes.</summary>
    public static long getAvailableInternalMemorySize() => new DriveInfo(App.Options.PersistentFolder).AvailableFreeSpace / 1024;
}
