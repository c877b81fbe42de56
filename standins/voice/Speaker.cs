using Wire;

namespace StandIns;

/// <summary>
/// Another player's voice. His packets come late, twice, out of order or never, so a few wait here: more after one was missed,
/// fewer again once there has been more than enough for a while.
/// </summary>
public sealed class Speaker : DecodedFeed
{
    const int Reserve = 2, MostWaiting = 12, CalmFrames = VoiceCodec.FramesASecond / 2;

    /// <summary>A number further off belongs to a new stretch of talk.</summary>
    const int Reach = 2 * VoiceCodec.FramesASecond;

    readonly Dictionary<int, byte[]> _waiting = [];
    int _next, _newest = -1;
    bool _talks;
    int _guessed;
    int _plentyFor;     // frames

    public int Played { get; private set; }
    public int Lost { get; private set; }

    int Depth => _newest - _next + 1;

    /// <summary>For any thread.</summary>
    public void Add(int number, byte[] packet)
    {
        lock (_waiting)
        {
            if (number - _next is < -Reach or > Reach)
            {
                _waiting.Clear();
                (_next, _newest, _talks) = (number, number, false);
            }
            if (number - _next < 0) return;

            _waiting.TryAdd(number, packet);
            if (number - _newest > 0) _newest = number;
            if (Depth > MostWaiting) SkipUntil(2 * Reserve);
        }
    }

    void SkipUntil(int depth)
    {
        while (Depth > depth) _waiting.Remove(_next++);
    }

    protected override byte[]? NextPacket(out bool frameBefore)
    {
        frameBefore = false;
        lock (_waiting)
        {
            _talks = _talks ? Depth > 0 || _guessed < GapFiller.Longest : Depth >= Reserve;
            if (!_talks) return null;

            // Nothing is there. The frame may still come, so it keeps its turn, and the reserve grows by one.
            _guessed = Depth > 0 ? 0 : _guessed + 1;
            if (_guessed > 0) return [];

            _plentyFor = Depth > Reserve ? _plentyFor + 1 : 0;
            if (_plentyFor == CalmFrames)
            {
                SkipUntil(Depth - 1);
                _plentyFor = 0;
            }

            Played++;
            if (_waiting.Remove(_next++, out byte[]? packet)) return packet;

            Lost++;
            frameBefore = _waiting.TryGetValue(_next, out packet);
            return packet ?? [];
        }
    }
}
