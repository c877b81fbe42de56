/*
 * Keeps a channel signed in at one of its relays. Reconnect gives up the running attempt and
 * starts Run, which tries the relays in order and stays in Hold with the first that admits the
 * player. Hold sends heartbeats, tells levels and figures, and ends when the relay has gone or
 * been silent too long. Each attempt carries its own token; once that is cancelled, the attempt
 * can no longer change _line or send anything through Report.
 */
using Wire;

namespace StandIns;

// Signing in, and what the game is told while the line stands.
sealed partial class VoiceChannel
{
    const int Fine = 0, Refused = 1, Unreachable = 2, Lost = 1;
    /// <summary>
    /// A tick is 200 ms, so the silence allowed is 50 ticks or 10 seconds, and figures go out every
    /// 25 ticks or 5 seconds.
    /// </summary>
    const int TicksASecond = 5, LongestSilence = 10 * TicksASecond, TicksAReport = 5 * TicksASecond;

    RelayTicket _ticket = null!;
    RelayAddress[] _relays = [];
    CancellationTokenSource? _attempt;
    volatile RelayLine? _line;
    volatile int _silentTicks;
    int _ticks;

    internal void Connect(RelayTicket ticket, RelayAddress[] relays)
    {
        (_ticket, _relays) = (ticket, relays);
        Reconnect();
    }

    internal void Reconnect() => Change(() =>
    {
        Hang();
        CancellationToken stop = (_attempt = new CancellationTokenSource()).Token;
        Task.Run(() => Run(stop), stop);
    });

    void Hang()
    {
        // The token counts as cancelled at once, but its callbacks run elsewhere and so not under
        // _gate, which the caller holds.
        _attempt?.CancelAsync();
        _line = null;
    }

    async Task Run(CancellationToken stop)
    {
        int result = Unreachable;
        foreach (RelayAddress relay in _relays)
        {
            using var line = new RelayLine();
            try
            {
                result = await line.SignIn(relay, _ticket, stop) ? Fine : Refused;
                if (result != Fine) continue;

                Report("AuthResultCB", new { channelId = id, result }, stop);
                if (!stop.IsCancellationRequested) VoiceEvents.Tell("VoiceInfoCB", $"channel {id} goes through {relay.Host}:{relay.UdpPort}");
                await Hold(line, stop);
            }
            catch (Exception error) when (RelaySignIn.IsEnd(error) || error is ArgumentException)
            {
                VoiceLog.Write($"channel {id}, {relay.Host}:{relay.TcpPort}: {error.Message}");
            }
            // Also reached when Hold fails after a sign-in: result is still Fine then, so the next
            // relay isn't tried and the line is reported as lost below.
            if (result == Fine) break;
        }

        Use(null, stop);
        if (result == Fine) Report("HeartBeatStatusCB", new { channelId = id, status = Lost, uid = _ticket.User }, stop);
        else Report("AuthResultCB", new { channelId = id, result }, stop);
    }

    /// <summary>An attempt that was given up has no say any more.</summary>
    void Use(RelayLine? line, CancellationToken stop) => Change(() => _line = stop.IsCancellationRequested ? _line : line);

    static void Report(string method, object values, CancellationToken stop)
    {
        if (stop.IsCancellationRequested) return;

        VoiceLog.Write($"{method} {values}");
        VoiceEvents.Tell(method, values);
    }

    async Task Hold(RelayLine line, CancellationToken stop)
    {
        Use(line, stop);
        line.Listen(Take);
        Report("HeartBeatStatusCB", new { channelId = id, status = Fine, uid = _ticket.User }, stop);
        Task gone = line.Stay(stop);
        // Take sets the count back to 0 from the listening thread, so only an unbroken silence
        // reaches the limit.
        for (_silentTicks = 0; !gone.IsCompleted && _silentTicks < LongestSilence; _silentTicks++)
        {
            line.Send(new VoiceDatagram(id, _ticket.User, ++_ticks, []));
            await Task.Delay(1000 / TicksASecond, stop);
            TellLevels();
            if (_ticks % TicksAReport == 0) TellFigures();
        }
    }

    bool _anybodySpoke;

    void TellLevels()
    {
        (int Player, float Level)[] speaking;
        lock (_gate)
        {
            speaking = [.. _speakers.Select(known => (Player: known.Key, known.Value.Level)).Append((Player: _ticket.User, Level: _capture?.Level ?? 0))
                .Where(voice => voice.Level > VoiceCodec.Quiet)];
        }
        // One empty list follows the last voice and tells the game that all are quiet; after that
        // nothing is sent until somebody speaks.
        if (speaking.Length > 0 || _anybodySpoke) VoiceEvents.TellLevels(id, [.. speaking.Select(voice => voice.Player)], [.. speaking.Select(voice => voice.Level)]);
        _anybodySpoke = speaking.Length > 0;
    }

    void TellFigures()
    {
        const int ShareLost = 1;

        VoiceEvents.Tell("CallStatisticCB", new { channelId = id, time = _ticks / TicksASecond, sendPackCnt = _sent, recvPackCnt = _received, statBuf = "opus", extraStatBufg = "" });
        // Bytes in both directions since the last report, which the exchange sets back to 0: 20000
        // bytes * 8 * 5 / 25 are 32000 bits a second.
        VoiceEvents.Tell("NetworkTraficCB", new { channelId = id, bitrate = Interlocked.Exchange(ref _bytes, 0) * 8 * TicksASecond / TicksAReport, netInfo = "udp" });
        lock (_gate)
            foreach ((int uid, Speaker speaker) in _speakers)
                VoiceEvents.Tell("OppositeNetMonitorCB", new { channelId = id, type = ShareLost, uid, value = speaker.Lost / MathF.Max(1, speaker.Played) });
    }
}
