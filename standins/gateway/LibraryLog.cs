using System.Globalization;
using Engine;

namespace StandIns;

/// <summary>A native library's own log file. Any thread may write; nobody waits for the disk.</summary>
/// <param name="file">A relative one lies in the persistent data folder.</param>
sealed class LibraryLog(string file)
{
    const int Largest = 1 << 18;

    readonly string _file = Path.Combine(App.Options.PersistentFolder, file);

    public void Write(string text)
    {
        string line = string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss.fff} {text}\n");
        Disk.Later(() => Append(line));
    }

    void Append(string line)
    {
        try
        {
            var known = new FileInfo(_file);
            known.Directory!.Create();
            if (known.Exists && known.Length > Largest) File.Move(_file, _file + ".old", overwrite: true);
            File.AppendAllText(_file, line);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // there is no other place to tell it
        }
    }
}
