namespace VTPublic.Cryptography.Base;

/// <summary>Two hex digits for each byte, the high one first.</summary>
public static class Base16
{
    public static string EncodeUpper(byte[] bytes) => Convert.ToHexString(bytes);

    public static string EncodeLower(byte[] bytes) => Convert.ToHexStringLower(bytes);

    public static byte[] Decode(string text)
    {
        if (text.Length % 2 != 0) throw new ArgumentException("Text cannot be odd length", nameof(text));

        byte[] bytes = new byte[text.Length / 2];
        for (int i = 0; i < bytes.Length; i++)
            bytes[i] = (byte)(getHexByte(text[2 * i]) << 4 | getHexByte(text[2 * i + 1]));
        return bytes;
    }

    public static int getHexByte(char character) => character switch
    {
        >= '0' and <= '9' => character - '0',
        >= 'A' and <= 'F' => character - 'A' + 10,
        >= 'a' and <= 'f' => character - 'a' + 10,
        _ => throw new FormatException("Invalid hex character: " + character),
    };
}
