namespace VTPublic.Cryptography.XOR;

/// <summary>
/// Hides a text by its characters' positions. Only the low byte of a character is kept. A result that would be a null,
/// a line feed or a carriage return is left out: there the character itself stands, so these three don't always come back.
/// </summary>
public class XOR : Singleton<XOR>
{
    public string XOREncrypt(string source) => string.Create(source.Length, source, (result, text) =>
    {
        for (int i = 0; i < text.Length; i++)
        {
            int hidden = (text[i] & 0xFF) ^ i;
            result[i] = BreaksLine(hidden) ? text[i] : (char)hidden;
        }
    });

    public string XORDecrypt(string source) => string.Create(source.Length, source, (result, text) =>
    {
        for (int i = 0; i < text.Length; i++)
        {
            int shown = (text[i] ^ i) & 0xFF;
            // from position 256 on no hidden character can be one of the three
            result[i] = i < 256 && BreaksLine(shown) ? text[i] : (char)shown;
        }
    });

    static bool BreaksLine(int character) => character is 0 or '\n' or '\r';
}
