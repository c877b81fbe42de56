using System.Text.Unicode;

namespace StandIns;

/// <summary>What the match logic has for its host, item by item.</summary>
sealed class Outbox
{
    const int LongestCommand = 1048576, LongestLine = 20479;
    const byte Error = 4;

    internal Queue<byte[]> ForClient { get; } = new();
    internal Queue<byte[]> ForServer { get; } = new();
    readonly Queue<(byte Type, string Text)> _lines = new();

    internal void Send(Queue<byte[]> queue, byte[] command)
    {
        if (command.Length is 0 or > LongestCommand) throw new ArgumentException($"A command has 1 to {LongestCommand} bytes, not {command.Length}");

        queue.Enqueue(command);
    }

    internal static unsafe int Take(Queue<byte[]> queue, byte* into)
    {
        if (!queue.TryDequeue(out byte[]? command)) return 0;

        command.CopyTo(new Span<byte>(into, LongestCommand));
        return command.Length;
    }

    /// <param name="type">1 debug, 2 information, 3 warning, 4 error.</param>
    internal void Log(int type, string text)
    {
        if (text != "") _lines.Enqueue(((byte)type, text));     // an empty line would read as the end of the log
    }

    internal void LogError(string text) => Log(Error, text);

    /// <summary>The type goes first. What is too long loses its end.</summary>
    internal unsafe int TakeLine(byte* into)
    {
        if (!_lines.TryDequeue(out (byte Type, string Text) line)) return 0;

        into[0] = line.Type;
        Utf8.FromUtf16(line.Text, new Span<byte>(into + 1, LongestLine), out _, out int length);
        return length;
    }
}
