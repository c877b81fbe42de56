using System.Collections.Concurrent;
using System.Text.Json;
using Engine;

namespace StandIns;

/// <summary>
/// The plugin's way back to the game, for any thread. The game fetches a message's arrays only when it gets the message,
/// a frame later, so they wait here in the order of their messages.
/// </summary>
public sealed class VoiceEvents
{
    internal static readonly VoiceEvents Arrays = new();

    readonly ConcurrentQueue<int[]> _speakers = [];
    readonly ConcurrentQueue<float[]> _levels = [];
    readonly ConcurrentQueue<byte[]> _recorded = [];

    public int[] getSpeakingLevelStatusUid() => Next(_speakers);
    public float[] getSpeakingLevelStatusLevel() => Next(_levels);
    public byte[] getRecordDataByte() => Next(_recorded);

    /// <summary>Our relay carries nothing but sound.</summary>
    public byte[] getUserDataByte() => [];

    static T[] Next<T>(ConcurrentQueue<T[]> waiting) => waiting.TryDequeue(out T[]? array) ? array : [];

    internal static void Tell(string method, object values) => Tell(method, JsonSerializer.Serialize(values));

    internal static void Tell(string method, string text) => App.Send("VTCallManager", method, text);

    public static void TellLevels(int channelId, int[] speakers, float[] levels)
    {
        lock (Arrays)
        {
            Arrays._speakers.Enqueue(speakers);
            Arrays._levels.Enqueue(levels);
            Tell("SpeakingLevelStatusCB", new { channelId, num = speakers.Length });
        }
    }

    internal static void TellRecorded(byte[] sound, int sampleRate)
    {
        Arrays._recorded.Enqueue(sound);
        Tell("RecordCallCB", new { channelId = 0, len = sound.Length, sampleRate });
    }
}
