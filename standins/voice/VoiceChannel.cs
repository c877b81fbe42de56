/*
 * Holds one channel's settings and derives from them how loud each player is and whether the
 * microphone runs. Settings, speakers and _line are changed inside Change, which then adjusts the
 * speakers' volumes and the capture, all under _gate. Sound goes out from the capture's frames to
 * _line, and comes in through Take, which passes each packet to the Speaker of its sender.
 */
using Concentus;
using Wire;

namespace StandIns;

/// <summary>The player in one channel: what he lets in and out stays as it is while lines to the relay come and go.</summary>
sealed partial class VoiceChannel(int id) : IDisposable
{
    /// <summary>In place of a player.</summary>
    const int Everybody = 0;

    readonly Lock _gate = new();
    readonly Dictionary<int, Speaker> _speakers = [];
    readonly Dictionary<int, float> _volumes = [];
    readonly HashSet<int> _unheard = [];
    bool _talks;
    float _microphoneVolume = 1;
    Capture? _capture;

    internal void Talk(bool on) => Change(() => _talks = on);

    internal void SetMicrophoneVolume(float volume) => Change(() => _microphoneVolume = volume);

    internal void Hear(int player, bool on) => Change(() => _ = on ? _unheard.Remove(player) : _unheard.Add(player));

    internal void SetVolume(int player, float volume) => Change(() => _volumes[player] = volume);

    /// <summary>After <see cref="Capture.Paused"/> has changed.</summary>
    internal void Refresh() => Change(() => { });

    void Change(Action change)
    {
        lock (_gate)
        {
            change();
            // The two factors multiply: 0.5 for everybody and 0.8 for a player give 0.4, and
            // muting either gives 0.
            foreach ((int player, Speaker speaker) in _speakers) speaker.Volume = Capture.Paused ? 0 : VolumeOf(Everybody) * VolumeOf(player);

            // The microphone is open only while the player talks and a line stands, so a lost line
            // closes it and a new one opens it again without another call to Talk.
            if (_talks && _line != null) (_capture ??= StartCapture()).Volume = _microphoneVolume;
            else
            {
                _capture?.Dispose();
                _capture = null;
            }
        }
    }

    float VolumeOf(int player) => _unheard.Contains(player) ? 0 : _volumes.GetValueOrDefault(player, 1);

    // From anywhere, so that listeners don't take a player who has come back for his own echo.
    readonly int _firstNumber = Random.Shared.Next();
    int _sent, _received, _bytes;

    Capture StartCapture()
    {
        IOpusEncoder? encoder = null;
        return new Capture(VoiceCodec.ChannelRate, id, _microphoneVolume, frame =>
        {
            byte[] packet = (encoder ??= VoiceCodec.ChannelEncoder()).Pack(frame);
            Interlocked.Add(ref _bytes, packet.Length);
            _line?.Send(new VoiceDatagram(id, _ticket.User, _firstNumber + Interlocked.Increment(ref _sent), packet));
        });
    }

    void Take(VoiceDatagram datagram)
    {
        // Heartbeats count as a sign of life too, so this comes before they are dropped.
        _silentTicks = 0;
        if (datagram.IsHeartbeat) return;

        if (_received++ == 0) VoiceEvents.Tell("AudioPacketRxStatusCB", new { channelId = id, status = 1 });
        Interlocked.Add(ref _bytes, datagram.Sound.Length);
        SpeakerOf(datagram.User)?.Add(datagram.Number, datagram.Sound);
    }

    Speaker? SpeakerOf(int player)
    {
        lock (_gate)
            if (_speakers.TryGetValue(player, out Speaker? known)) return known;

        var speaker = new Speaker();
        Change(() =>
        {
            // The line may have gone since the lookup; then the new speaker is neither kept nor
            // started, and its packet goes unheard.
            if (_line != null && _speakers.TryAdd(player, speaker)) speaker.Start();
        });
        return speaker;
    }

    public void Dispose() => Change(() =>
    {
        // Leaves _line null, so Change closes the microphone afterwards and SpeakerOf starts
        // nobody any more.
        Hang();
        foreach (Speaker speaker in _speakers.Values) speaker.Stop();
    });
}
