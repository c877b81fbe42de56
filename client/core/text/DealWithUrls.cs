/*
 * Percent-encodes text in two ways that do not mix. Quote writes one code per character and
 * UnQuote reverses it with a table built in the constructor; UrlEncode writes one code per UTF-8
 * byte. So "é" is "%E9" from Quote but "%C3%A9" from UrlEncode, which UnQuote would read as two
 * characters.
 */
using System.Globalization;
using System.Text;

namespace VTPublic;

public class DealWithUrls : Singleton<DealWithUrls>
{
    /// <summary>
    /// Both cases are listed, so that the table also finds mixed pairs such as "aF": 22 × 22 = 484
    /// entries.
    /// </summary>
    const string HexDigits = "0123456789ABCDEFabcdef";

    readonly Dictionary<string, char> _fromHex;

    public DealWithUrls() => _fromHex = SetHexToChar();

    public Dictionary<string, char> SetHexToChar()
    {
        var table = new Dictionary<string, char>();
        foreach (char high in HexDigits)
            foreach (char low in HexDigits)
            {
                string pair = string.Concat(high, low);
                table[pair] = (char)int.Parse(pair, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
            }
        return table;
    }

    /// <summary>Encodes each character by its own code, so none above U+00FF has a form.</summary>
    public string Quote(string s)
    {
        var result = new StringBuilder(s.Length);
        foreach (char character in s)
        {
            // "%" is not in this set and becomes "%25", which lets UnQuote restore the text
            // exactly.
            if (char.IsAsciiLetterOrDigit(character) || character is '_' or '.' or '-') result.Append(character);
            else if (character <= 0xFF) AppendCode(result, (byte)character);
            else throw new KeyNotFoundException($"The character '{character}' has no code in a quoted text");
        }
        return result.ToString();
    }

    /// <summary>Reads each code as one character; a "%" without a code stays.</summary>
    public string UnQuote(string s)
    {
        // The first piece stands before any "%" and is copied as it is. "a%20b" splits into "a"
        // and "20b", giving "a b"; "%2541" gives "%41", as decoded text is not read again.
        string[] pieces = s.Split('%');
        var result = new StringBuilder(pieces[0]);
        foreach (string piece in pieces.Skip(1))
        {
            if (piece.Length >= 2 && _fromHex.TryGetValue(piece[..2], out char character)) result.Append(character).Append(piece, 2, piece.Length - 2);
            else result.Append('%').Append(piece);
        }
        return result.ToString();
    }

    /// <summary>Encodes what may not stand in an address by its UTF-8 bytes.</summary>
    public string UrlEncode(string url)
    {
        var result = new StringBuilder(url.Length);
        Span<byte> bytes = stackalloc byte[4];
        foreach (Rune character in url.EnumerateRunes())
        {
            // The ASCII test must come first, since the cast would cut U+10041 down to "A". "%" is
            // not listed, so an encoded "%20" becomes "%2520".
            if (character.IsAscii && (char.IsAsciiLetterOrDigit((char)character.Value) || "_-;?@=$~\\)]/:&+,.*([!".Contains((char)character.Value))) result.Append(character);
            else
                foreach (byte code in bytes[..character.EncodeToUtf8(bytes)]) AppendCode(result, code);
        }
        return result.ToString();
    }

    /// <summary>
    /// Two digits even for small codes, as UnQuote reads exactly two.
    /// </summary>
    static void AppendCode(StringBuilder result, byte code) => result.Append('%').Append(code.ToString("X2", CultureInfo.InvariantCulture));
}
