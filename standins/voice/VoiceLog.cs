using Engine;

namespace StandIns;

/// <summary>The plugin's own log, a file for each day. For any thread.</summary>
static class VoiceLog
{
    static string? _folder;

    internal static void Open(string folder) => _folder = Path.Combine(folder, "audiolib", "log");

    internal static void Write(string line)
    {
        if (_folder is not { } folder) return;

        DateTimeOffset now = Clock.Wall.GetLocalNow();
        Disk.Later(() =>
        {
            try
            {
                File.AppendAllText(Path.Combine(Directory.CreateDirectory(folder).FullName, $"voice_{now:yyyyMMdd}.log"), $"{now:HH:mm:ss.fff} {line}\n");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // a call goes on without its log
            }
        });
    }
}
