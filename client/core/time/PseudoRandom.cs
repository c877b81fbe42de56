namespace VTPublic;

/// <summary>
/// A generator whose draws the game server can follow bit for bit: multiply with carry over four history words.
/// </summary>
public class PseudoRandom
{
    const ulong SeedMultiplier = 29943829;
    const int WarmUpDraws = 19;

    /// <summary>The history, newest word first, then the carry.</summary>
    public long[] Buf = new long[5];

    /// <summary>Without a seed every draw is 0.</summary>
    public PseudoRandom() { }

    public PseudoRandom(long seed) => Seed(seed);

    public void Seed(long seed)
    {
        ulong s = (uint)seed;
        for (int i = 0; i < Buf.Length; i++)
        {
            Buf[i] = (long)(uint)(s * SeedMultiplier) - 1;      // -1 keeps all 64 bits
            s = (uint)Buf[i];
        }
        for (int i = 0; i < WarmUpDraws; i++) BRandom();
    }

    /// <summary>The next 32 bits.</summary>
    public long BRandom()
    {
        ulong sum = unchecked(2111111111 * (ulong)Buf[3] + 1492 * (ulong)Buf[2] + 1776 * (ulong)Buf[1] + 5115 * (ulong)Buf[0] + (ulong)Buf[4]);
        Buf[3] = Buf[2];
        Buf[2] = Buf[1];
        Buf[1] = Buf[0];
        Buf[0] = (uint)sum;
        Buf[4] = (long)(sum >> 32);
        return Buf[0];
    }

    /// <summary>From 0 up to, but not including, 1.</summary>
    public double Random() => BRandom() * (1.0 / (1L << 32));

    /// <summary>Both ends are possible.</summary>
    public int Randint(int minNum, int maxNum)
    {
        if (minNum == maxNum) return maxNum;
        if (maxNum < minNum) return int.MaxValue;

        ulong count = (ulong)((long)maxNum - minNum + 1);
        return unchecked((int)(minNum + (long)((ulong)BRandom() * count >> 32)));
    }

    public long int32(long num) => (uint)num;
}
