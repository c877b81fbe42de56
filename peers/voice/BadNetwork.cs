namespace Peers;

/// <summary>Loses a tenth of the datagrams. Of the rest one in twenty comes late, as many come twice, and one in thirty is damaged.</summary>
public sealed class BadNetwork(int seed)
{
    readonly Random _chance = new(seed);
    readonly List<(int Listener, byte[] Datagram)> _late = [];

    /// <summary>What reaches the listener in place of the datagram.</summary>
    public List<byte[]> Pass(int listener, byte[] datagram)
    {
        List<byte[]> arriving = [];
        switch (_chance.Next(100))
        {
            case < 10:
                return arriving;
            case < 15:
                _late.Add((listener, datagram));
                return arriving;
            case < 20:
                arriving.Add(datagram);
                break;
            case < 23:
                datagram[_chance.Next(datagram.Length)] ^= 0x10;
                break;
        }
        arriving.Add(datagram);
        if (_chance.Next(2) == 0) return arriving;

        arriving.AddRange(_late.Where(late => late.Listener == listener).Select(late => late.Datagram));
        _late.RemoveAll(late => late.Listener == listener);
        return arriving;
    }
}
