namespace Engine;

/// <summary>Adds up all voices, 10 ms at a time, on the device's thread or the main one.</summary>
static class Mixer
{
    internal const int Rate = 48000;
    internal const int BlockLength = Rate / 100;

    static readonly List<Voice> Voices = [];
    static readonly float[] Block = new float[2 * BlockLength];

    internal static void Add(Voice voice)
    {
        lock (Voices) Voices.Add(voice);
    }

    internal static void Remove(Voice voice)
    {
        lock (Voices) Voices.Remove(voice);
        voice.Dispose();
    }

    /// <summary>The next block; the array is used again.</summary>
    internal static float[] Mix()
    {
        Array.Clear(Block);
        lock (Voices)
            foreach (Voice voice in Voices)
                if (!voice.Loop || AudioOutput.IsHeard) Mix(voice);    // the others must still come to their end
        try
        {
            AudioFeed.MixAll(Block);
            AudioOutput.RaiseMixed(Block);
        }
        catch (Exception error)
        {
            EngineLog.LogException(error);    // above is native code, which would end the program
        }
        return Block;
    }

    static void Mix(Voice voice)
    {
        try
        {
            voice.Mix(Block);
        }
        catch (Exception error)
        {
            voice.Ended = true;    // a damaged file, met in the middle
            EngineLog.LogException(error);
        }
    }
}
