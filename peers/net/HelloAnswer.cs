namespace Peers;

/// <summary>
/// What a genuine client answers to a seed: the first draw of its generator, multiply with carry over four words.
/// </summary>
static class HelloAnswer
{
    public static int For(int seed)
    {
        Span<ulong> words = stackalloc ulong[5];    // newest first, then the carry
        ulong next = (uint)seed;
        for (int i = 0; i < words.Length; i++)
        {
            words[i] = unchecked((uint)(next * 29943829) - 1UL);
            next = (uint)words[i];
        }
        for (int i = 0; i < 20; i++) Draw(words);    // the first 19 warm up
        return (int)(words[0] >> 1);
    }

    static void Draw(Span<ulong> words)
    {
        ulong sum = unchecked(2111111111 * words[3] + 1492 * words[2] + 1776 * words[1] + 5115 * words[0] + words[4]);
        words[..3].CopyTo(words[1..]);
        (words[0], words[4]) = ((uint)sum, sum >> 32);
    }
}
