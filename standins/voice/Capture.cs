using Engine;
using Wire;

namespace StandIns;

/// <summary>Takes frames of 20 ms from the microphone until it is disposed, on a thread of its own: encoding is too dear for the main one.</summary>
sealed class Capture : IDisposable
{
    const int Working = 2, NoMicrophone = 5, NotAllowed = 6, BuiltInMicrophone = 6;

    /// <summary>While either holds, no microphone is open. The game asks for the first; the system tells the second.</summary>
    internal static volatile bool Paused, InBackground;

    readonly int _rate, _channel;
    readonly Action<short[]> _take;
    volatile bool _ended;

    /// <param name="channel">The game is told how opening went for a channel; 0 for none.</param>
    /// <param name="take">Gets the same array each time.</param>
    internal Capture(int rate, int channel, float volume, Action<short[]> take)
    {
        (_rate, _channel, Volume, _take) = (rate, channel, volume, take);
        new Thread(Run) { Name = "microphone", IsBackground = true }.Start();
    }

    internal float Volume { get; set; }

    /// <summary>Of the last frame, from 0 to 1.</summary>
    internal float Level { get; private set; }

    bool IsWanted => !_ended && !Paused && !InBackground;

    void Run()
    {
        while (!_ended)
        {
            if (!IsWanted) Thread.Sleep(10);
            else if (!Listen()) return;
        }
    }

    bool Listen()
    {
        bool allowed = Permissions.Of(Permissions.Microphone) == Grant.Granted;
        using Microphone? microphone = allowed ? Microphone.Open(_rate) : null;
        int status = !allowed ? NotAllowed : microphone == null ? NoMicrophone : Working;
        if (_channel != 0) VoiceEvents.Tell("DeviceResultCB", new { channelId = _channel, status, type = BuiltInMicrophone, name = "microphone" });
        if (microphone == null) return false;

        short[] frame = new short[_rate / VoiceCodec.FramesASecond];
        while (IsWanted)
        {
            if (microphone.TryRead(frame)) _take(Amplify(frame));
            else Thread.Sleep(3);
        }
        Level = 0;
        return true;
    }

    short[] Amplify(short[] frame)
    {
        Span<float> sound = stackalloc float[frame.Length];
        for (int i = 0; i < frame.Length; i++)
        {
            frame[i] = (short)Math.Clamp(frame[i] * Volume, short.MinValue, short.MaxValue);
            sound[i] = frame[i] / 32768f;
        }
        Level = VoiceCodec.Level(sound);
        return frame;
    }

    public void Dispose() => _ended = true;
}
