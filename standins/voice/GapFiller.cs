using Engine;
using Wire;

namespace StandIns;

/// <summary>
/// The decoder's guess at a lost frame can die away at once, and it takes some frames to recover. What they lack in level is made up
/// here, by repeating the last period of the sound before the loss.
/// </summary>
sealed class GapFiller
{
    /// <summary>Frames: over so many lost ones in a row the sound fades out.</summary>
    internal const int Longest = 8;

    const int Recovery = 2;     // frames
    const int ShortestPeriod = AudioFeed.Rate / 400, LongestPeriod = AudioFeed.Rate / 80, Compared = AudioFeed.Rate / 150;

    readonly float[] _last = new float[AudioFeed.Rate / VoiceCodec.FramesASecond];     // from before the loss
    int _period, _at;
    int _lostInARow, _toRecover;
    float _share;

    /// <summary>Gets each frame in its turn.</summary>
    internal void Mend(Span<float> frame, bool lost)
    {
        if (lost && _toRecover == 0) (_period, _at) = (FindPeriod(), 0);
        if (!lost && _toRecover == 0)
        {
            frame.CopyTo(_last);
            return;
        }

        (_lostInARow, _toRecover) = lost ? (_lostInARow + 1, Recovery + 1) : (0, _toRecover - 1);
        ReadOnlySpan<float> period = _last.AsSpan(^_period);
        float lacking = 1 - VoiceCodec.Level(frame) / (VoiceCodec.Level(period) + 1e-6f);
        float share = _toRecover == 0 ? 0 : Math.Max(0, lacking - (float)_lostInARow / Longest);
        for (int i = 0; i < frame.Length; i++, _at = (_at + 1) % _period) frame[i] += period[_at] * float.Lerp(_share, share, (float)i / frame.Length);
        _share = share;
        if (_toRecover == 0) frame.CopyTo(_last);
    }

    /// <summary>After a silence there is nothing to go on with.</summary>
    internal void Forget()
    {
        Array.Clear(_last);
        _share = _lostInARow = _toRecover = 0;
    }

    /// <summary>The distance at which the sound is most like its own end.</summary>
    int FindPeriod()
    {
        (float Difference, int Period) best = (float.MaxValue, 0);
        for (int period = ShortestPeriod; period <= LongestPeriod; period++)
        {
            float difference = 0;
            for (int i = _last.Length - Compared; i < _last.Length; i += 4) difference += Math.Abs(_last[i] - _last[i - period]);
            if (difference < best.Difference || best.Period == 0) best = (difference, period);
        }
        return best.Period;
    }
}
