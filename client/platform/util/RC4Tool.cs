using System.Text;

namespace VTPublic.GamePlatform;

/// <summary>One RC4 key stream, which runs on from call to call until it is reset. Main thread only.</summary>
public static class RC4Tool
{
    static readonly byte[] Edkey = new byte[256];

    /// <summary>The state at the stream's beginning.</summary>
    static readonly byte[] EdkeySrc = new byte[256];

    static string strOldKey = "";
    static byte s_MixIdx;
    static int s_DataIdx;

    public static void InitKey(string strKey)
    {
        ArgumentException.ThrowIfNullOrEmpty(strKey);
        Reset();
        if (strKey == strOldKey) return;

        byte[] key = Encoding.UTF8.GetBytes(strKey);
        for (int i = 0; i < Edkey.Length; i++) Edkey[i] = (byte)i;
        for (int i = 0, j = 0; i < Edkey.Length; i++)
        {
            j = (byte)(j + Edkey[i] + key[i % key.Length]);
            (Edkey[i], Edkey[j]) = (Edkey[j], Edkey[i]);
        }
        Edkey.CopyTo(EdkeySrc, 0);
        strOldKey = strKey;
    }

    public static void Reset()
    {
        (s_MixIdx, s_DataIdx) = (0, 0);
        EdkeySrc.CopyTo(Edkey, 0);
    }

    public static byte[] Encrypt(byte[] array) => Array.ConvertAll(array, plain => (byte)(plain ^ GetKey(s_DataIdx++)));

    public static byte[] Decrypt(byte[] array) => Encrypt(array);

    /// <summary>Moves the stream on by the byte for this place of the data.</summary>
    public static byte GetKey(int idx)
    {
        byte i = (byte)(idx + 1), j = s_MixIdx += Edkey[i];
        (Edkey[i], Edkey[j]) = (Edkey[j], Edkey[i]);
        return Edkey[(byte)(Edkey[i] + Edkey[j])];
    }
}
