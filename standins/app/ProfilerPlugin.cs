using System.Globalization;

namespace StandIns;

/// <summary>com.vantor.androidprofiler.AndroidProfiler: this process's memory in megabytes, sorted by its mappings as a phone does it.</summary>
public static class ProfilerPlugin
{
    const string Mappings = "/proc/self/smaps";

    enum Use { Heap, Code, Stack, Graphics, Other }

    // Kilobytes
    static readonly long[] _private = new long[Enum.GetValues<Use>().Length];
    static long _managed, _total, _swap;

    public static void TakeSample()
    {
        Array.Clear(_private);
        _total = _swap = 0;
        if (File.Exists(Mappings)) ReadMappings();
        else _private[(int)Use.Heap] = _total = Environment.WorkingSet / 1024;    // other systems tell only the whole

        _managed = Math.Min(GC.GetTotalMemory(forceFullCollection: false) / 1024, _private[(int)Use.Heap]);
    }

    static void ReadMappings()
    {
        Use use = Use.Other;
        foreach (string line in File.ReadLines(Mappings))
        {
            if (!char.IsAsciiLetterUpper(line[0])) use = UseOf(line.Split(' ', 6, StringSplitOptions.RemoveEmptyEntries).ElementAtOrDefault(5) ?? "");
            else if (line.StartsWith("Private_", StringComparison.Ordinal)) _private[(int)use] += FigureOf(line);
            else if (line.StartsWith("Pss:", StringComparison.Ordinal)) _total += FigureOf(line);
            else if (line.StartsWith("SwapPss:", StringComparison.Ordinal)) _swap += FigureOf(line);
        }
    }

    static Use UseOf(string mapped) =>
        mapped is "" or "[heap]" ? Use.Heap
        : mapped == "[stack]" ? Use.Stack
        : mapped.StartsWith("/dev/dri", StringComparison.Ordinal) ? Use.Graphics
        : mapped.EndsWith(".dll", StringComparison.Ordinal) || mapped.Contains(".so", StringComparison.Ordinal) || mapped.Contains("doublemapper", StringComparison.Ordinal) ? Use.Code
        : Use.Other;

    /// <param name="line">"Pss:    12 kB".</param>
    static long FigureOf(string line) => long.Parse(line.AsSpan()[(line.IndexOf(':') + 1)..^2], CultureInfo.InvariantCulture);

    static int Megabytes(long kilobytes) => (int)(Math.Max(0, kilobytes) / 1024);

    public static int GetJavaHeap() => Megabytes(_managed);
    public static int GetNativeHeap() => Megabytes(_private[(int)Use.Heap] - _managed);
    public static int GetCode() => Megabytes(_private[(int)Use.Code]);
    public static int GetStack() => Megabytes(_private[(int)Use.Stack]);
    public static int GetGraphics() => Megabytes(_private[(int)Use.Graphics]);
    public static int GetPrivateOther() => Megabytes(_private[(int)Use.Other]);

    /// <summary>Its part of what it shares with other processes.</summary>
    public static int GetSystem() => Megabytes(_total - _private.Sum());

    public static int GetTotalPSS() => Megabytes(_total);
    public static int GetTotalSwap() => Megabytes(_swap);
}
