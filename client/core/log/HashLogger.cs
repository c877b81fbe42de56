using System.Text;
using VTPublic.XLog;

namespace HashLog;

/// <summary>
/// Short log lines: a code for the text, and the texts that belong into it. Code 42 with "ab" and 7 is written as
/// 0042 02 002ab 0017, without the blanks: code, count, then each text behind its length.
/// </summary>
public static class Logger
{
    const int PrefixLength = 34;    // "[E][2021-11-12 +8.0 12:28:39.332] "

    public static string LogPath { get; set; } = "";

    public static void WriteXlog(LogLevel level, ushort hashCode, params object?[] args)
    {
        var texts = new StringBuilder();
        foreach (object? arg in args)
        {
            string text = arg?.ToString() ?? "";
            texts.Append($"{text.Length:D3}{text}");
        }
        VTPublic.XLog.Logger.Log(level, $"{hashCode:D4}{args.Length:D2}{texts}");
    }

    /// <summary>Writes the coded lines of an unpacked log file in full to a file beside it, ".log".</summary>
    public static void ReadXlog(string path)
    {
        var records = new StringBuilder();
        foreach (string line in File.ReadLines(path))
        {
            // a code above 9999 has a fifth digit: only the right width makes the texts end with the line
            if (line.Length > PrefixLength) records.Append(Expand(line, 4) ?? Expand(line, 5));
        }
        File.AppendAllText(path + ".log", records.ToString());
    }

    static string? Expand(string line, int codeWidth)
    {
        ReadOnlySpan<char> rest = line.AsSpan(PrefixLength);
        if (!Take(ref rest, codeWidth, out int code) || !Take(ref rest, 2, out int count)) return null;

        var texts = new StringBuilder();
        for (; count > 0; count--)
        {
            if (!Take(ref rest, 3, out int length) || length > rest.Length) return null;

            texts.Append(rest[..length]).Append(',');
            rest = rest[length..];
        }
        return rest.IsEmpty ? $"time:{line[..PrefixLength]},hashCode:{code},msg:{texts}" : null;
    }

    static bool Take(ref ReadOnlySpan<char> rest, int width, out int number)
    {
        number = 0;
        if (rest.Length < width || !int.TryParse(rest[..width], out number)) return false;

        rest = rest[width..];
        return true;
    }
}
