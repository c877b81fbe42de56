using Engine;

namespace VTPublic;

/// <summary>Of several games with one data folder, one patches at a time. The system ends the turn of one that is killed.</summary>
sealed class PatchTurn : IDisposable
{
    const int HeldOnLinux = 11, HeldOnWindows = unchecked((int)0x80070020);

    FileStream? _held;

    /// <summary>False while another game has it.</summary>
    internal bool TryTake()
    {
        try
        {
            _held = new FileStream(Path.Combine(App.Options.PersistentFolder, "patch.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.HResult is not (HeldOnLinux or HeldOnWindows);    // a folder that takes no files is told of when one has to be stored
        }
    }

    public void Dispose() => _held?.Dispose();
}
