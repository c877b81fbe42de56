using System.Globalization;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using VTPublic.Cryptography.Base;

namespace VTPublic;

// Texts, bytes and copies.
public partial class PubCore
{
    const int FullWidthShift = 0xFEE0;

    public string MD5(string sStr)
    {
        try
        {
            return Base16.EncodeLower(System.Security.Cryptography.MD5.HashData(Encoding.UTF8.GetBytes(sStr)));
        }
        catch (Exception error)
        {
            throw new CryptographicException("MD5() fail, error:" + error.Message, error);
        }
    }

    public byte[] CompressBytes(byte[] bytes)
    {
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionMode.Compress)) gzip.Write(bytes);
        return packed.ToArray();
    }

    /// <summary>The unpacked bytes, read in pieces of the given size.</summary>
    public byte[] DeCompressString(byte[] bytes, int bufferSize)
    {
        using var gzip = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress);
        var plain = new MemoryStream();
        gzip.CopyTo(plain, bufferSize);
        return plain.ToArray();
    }

    public string Base64EncodeString(string sCodeType, string sStr) => Convert.ToBase64String(Encoding.GetEncoding(sCodeType).GetBytes(sStr));

    public string Base64DecodeString(string sCodeType, string sStr)
    {
        byte[] bytes = Convert.FromBase64String(sStr);
        try
        {
            return Encoding.GetEncoding(sCodeType).GetString(bytes);
        }
        catch (ArgumentException)       // no code page of this name
        {
            return sStr;
        }
    }

    /// <summary>Puts the symbol in place of the characters from the start up to, not including, the end.</summary>
    public string AddMosaic(char cSymbol, string sStr, int iStartPos, int iEndPos)
    {
        int start = Math.Min(iStartPos, sStr.Length);
        int count = (iEndPos >= start ? iEndPos : -1) - start;
        return sStr.Remove(start, count).Insert(start, new string(cSymbol, count));
    }

    /// <summary>Escapes what would break a line of an ini file.</summary>
    public string Process(string sStr) => sStr.Replace("\\", "\\\\").Replace("\n", "\\n").Replace("\t", "\\t");

    /// <summary>Not an exact way back: an escaped backslash before an "n" becomes a line feed.</summary>
    public string ReverseProcess(string sStr) => sStr.Replace("\\\\", "\\").Replace("\\n", "\n").Replace("\\t", "\t");

    /// <summary>Half-width characters as full-width ones.</summary>
    public string SB2DB(string str) => Map(str, character => character switch
    {
        ' ' => '\u3000',
        < '\u007F' => (char)(character + FullWidthShift),
        _ => character,
    });

    /// <summary>Full-width characters as half-width ones.</summary>
    public string DB2SB(string str) => Map(str, character => character switch
    {
        '\u3000' => ' ',
        >= '\uFF01' and <= '\uFF5E' => (char)(character - FullWidthShift),
        _ => character,
    });

    static string Map(string text, Func<char, char> change) => string.Create(text.Length, (text, change), (result, source) =>
    {
        for (int i = 0; i < result.Length; i++) result[i] = source.change(source.text[i]);
    });

    public string ReadData(string sPath) => File.ReadAllText(sPath);

    /// <summary>Writes a text as it is and anything else as JSON.</summary>
    public void SaveData<T>(string sPath, T oData) => File.WriteAllText(sPath, oData as string ?? JsonConvert.SerializeObject(oData));

    /// <summary>Copies the public fields, and whatever they lead to.</summary>
    public T DeepCopy<T>(T obj) => (T)new GraphCopy(wholeState: false).Copy(obj)!;

    /// <summary>Copies the whole state of serialisable objects.</summary>
    public T DeepCopy2<T>(T obj) => (T)new GraphCopy(wholeState: true).Copy(obj)!;

    public string GetMemory(object oObj) => "0x" + Unsafe.As<object, nint>(ref oObj).ToString("X", CultureInfo.InvariantCulture);

    public string ScanToken(string key) => key;
}
