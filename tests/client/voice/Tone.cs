namespace EngineTests;

/// <summary>A hummed tone, and how to find it among other sounds.</summary>
static class Tone
{
    internal const int SpeakerRate = 48000;

    /// <summary>The level below which it counts as gone.</summary>
    internal const float Faint = 0.15f;

    const float Height = 0.3f;

    internal static short[] Make(int hertz, int rate, int samples) =>
        [.. Enumerable.Range(0, samples).Select(i => (short)(Height * short.MaxValue * Math.Sin(Math.Tau * hertz * i / rate)))];

    /// <summary>One for each 10 ms of the speaker's pairs; 1 is as loud as it was made.</summary>
    internal static float[] Levels(float[] pairs, int hertz)
    {
        const int Step = SpeakerRate / 100, Window = 2 * Step;

        System.Numerics.Complex[] turns = [.. Enumerable.Range(0, Window).Select(i => System.Numerics.Complex.FromPolarCoordinates(1, Math.Tau * hertz * i / SpeakerRate))];
        float[] levels = new float[pairs.Length / 2 / Step - 1];
        for (int at = 0; at < levels.Length; at++)
        {
            System.Numerics.Complex sum = 0;
            for (int i = 0; i < Window; i++) sum += pairs[2 * (at * Step + i)] * turns[i];
            levels[at] = (float)(sum.Magnitude * 2 / Window / Height);
        }
        return levels;
    }

    /// <summary>Milliseconds.</summary>
    internal static int LongestGap(float[] levels)
    {
        int longest = 0, gap = 0;
        foreach (float level in levels) longest = Math.Max(longest, gap = level < Faint ? gap + 10 : 0);
        return longest;
    }
}
