namespace Engine;

/// <summary>One clip that is being played. The main thread sets how, the mixer reads it.</summary>
sealed class Voice(AudioClip clip) : IDisposable
{
    readonly SampleReader _reader = clip.Open();
    readonly float[] _part = new float[512];
    int _at, _pairs;
    float _left, _right, _nextLeft, _nextRight;    // the two samples of the clip that the output lies between
    double _between = 2;                           // so the first output reads both
    float _heardLeft = -1, _heardRight;
    bool _last;

    internal volatile float Left, Right, Pitch;
    internal volatile bool Loop, Paused, Ended;

    /// <summary>Adds its sound to the pairs of left and right.</summary>
    internal void Mix(Span<float> block)
    {
        if (Paused || Ended) return;

        // A volume that jumped would click, so it glides over the block.
        float left = _heardLeft < 0 ? Left : _heardLeft, right = _heardLeft < 0 ? Right : _heardRight;
        float leftStep = (Left - left) * 2 / block.Length, rightStep = (Right - right) * 2 / block.Length;
        double step = Pitch * _reader.Rate / Mixer.Rate;
        for (int i = 0; i < block.Length; i += 2)
        {
            for (; _between >= 1; _between--)
                if (!Advance()) { Ended = true; return; }

            block[i] += (_left + (_nextLeft - _left) * (float)_between) * (left += leftStep);
            block[i + 1] += (_right + (_nextRight - _right) * (float)_between) * (right += rightStep);
            _between += step;
        }
        (_heardLeft, _heardRight) = (left, right);
    }

    /// <summary>One sample further; after the last one comes silence, then the end.</summary>
    bool Advance()
    {
        if (_last) return false;

        (_left, _right) = (_nextLeft, _nextRight);
        if (_at == _pairs) Fill();
        _last = _pairs == 0;
        (_nextLeft, _nextRight) = _last ? (0, 0) : (_part[2 * _at], _part[2 * _at + 1]);
        _at++;
        return true;
    }

    void Fill()
    {
        _at = 0;
        _pairs = _reader.Read(_part);
        if (_pairs > 0 || !Loop) return;

        _reader.Rewind();
        _pairs = _reader.Read(_part);
    }

    public void Dispose() => _reader.Dispose();
}
