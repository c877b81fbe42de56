namespace Desktop;

/// <summary>A game has its data folder to itself, since two would overwrite each other's files. However it ends, the system gives the folder free.</summary>
static class DataFolder
{
    const int HeldOnLinux = 11, HeldOnWindows = unchecked((int)0x80070020);

    /// <summary>For a game that is just ending.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    static FileStream? _held;

    /// <summary>False while another game has it.</summary>
    internal static bool TryTake(string folder)
    {
        for (long start = Environment.TickCount64; ; Thread.Sleep(50))
        {
            try
            {
                _held = new FileStream(Path.Combine(folder, "game.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (error.HResult is not (HeldOnLinux or HeldOnWindows)) return true;    // a folder that takes no files is told of when one has to be stored
                if (Environment.TickCount64 - start > Patience.TotalMilliseconds) return false;
            }
        }
    }
}
