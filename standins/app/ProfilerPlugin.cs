using System.Globalization;

namespace StandIns;

/// <summary>com.vantor.androidprofiler.AndroidProfiler: this process's memory in megabytes, sorted by its mappings as a phone does it.</summary>
public static class ProfilerPlugin
{
    const string Mappings = "/proc/self/smaps";

    enum Use { Heap, Code, Stack, Graphics, Other }

    // Kilobytes
    static readonly long[] s_private = new long[Enum.GetValues<Use>().Length];
    static long s_managed, s_total, s_swap;

    public static void TakeSample()
    {
        Array.Clear(s_private);
        s_total = s_swap = 0;
        if (File.Exists(Mappings)) ReadMappings();
        else s_private[(int)Use.Heap] = s_total = Environment.WorkingSet / 1024;    // other systems tell only the whole

        s_managed = Math.Min(GC.GetTotalMemory(forceFullCollection: false) / 1024, s_private[(int)Use.Heap]);
    }

    static void ReadMappings()
    {
        Use use = Use.Other;
        foreach (string line in File.ReadLines(Mappings))
        {
            if (!char.IsAsciiLetterUpper(line[0])) use = UseOf(line.Split(' ', 6, StringSplitOptions.RemoveEmptyEntries).ElementAtOrDefault(5) ?? "");
            else if (line.StartsWith("Private_", StringComparison.Ordinal)) s_private[(int)use] += FigureOf(line);
            else if (line.StartsWith("Pss:", StringComparison.Ordinal)) s_total += FigureOf(line);
            else if (line.StartsWith("SwapPss:", StringComparison.Ordinal)) s_swap += FigureOf(line);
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

    public static int GetJavaHeap() => Megabytes(s_managed);
    public static int GetNativeHeap() => Megabytes(s_private[(int)Use.Heap] - s_managed);
    public static int GetCode() => Megabytes(s_private[(int)Use.Code]);
    public static int GetStack() => Megabytes(s_private[(int)Use.Stack]);
    public static int GetGraphics() => Megabytes(s_private[(int)Use.Graphics]);
    public static int GetPrivateOther() => Megabytes(s_private[(int)Use.Other]);

    /// <summary>Its part of what it shares with other processes.</summary>
    public static int GetSystem() => Megabytes(s_total - s_private.Sum());

    public static int GetTotalPSS() => Megabytes(s_total);
    public static int GetTotalSwap() => Megabytes(s_swap);
}
