using System.Globalization;
using System.Text;

namespace VTPublic.Cryptography.Cipher;

/// <summary>
/// Scrambles small configuration files. Their first line holds a number: below zero the rest is scrambled, else plain text.
/// </summary>
public class Cipher : Singleton<Cipher>
{
    const string LineEnd = "\r\n";

    readonly PubLog m_Logger = new("Cipher");

    public string LoadCipherFile(string path)
    {
        if (string.IsNullOrEmpty(path))
        {
            m_Logger.Info("加密文件路径为空");
            return "";
        }
        return CipherFileDataDecrypt(FileSystemManager.Instance.ReadAllText(path, ReadMode.CheckALL)!);
    }

    public string CipherFileDataDecrypt(string cipherData)
    {
        if (string.IsNullOrEmpty(cipherData)) return cipherData;

        int end = cipherData.IndexOf(LineEnd, StringComparison.Ordinal);
        if (end < 0 || !int.TryParse(cipherData[..end], NumberStyles.Integer, CultureInfo.InvariantCulture, out int head))
        {
            m_Logger.Info("非加密文件的数据，直接返回");
            return cipherData;
        }

        string body = cipherData[(end + LineEnd.Length)..];
        if (head >= 0)
        {
            m_Logger.Info(" 已经是明文");
            return body;
        }
        if (body == "")
        {
            m_Logger.Info("文件内容为空");
            return body;
        }
        return CipherDecrypt(Convert.FromBase64String(body));
    }

    /// <param name="head">Above zero the file is scrambled; else its first line holds the number without its sign.</param>
    public void SaveCipherFile(string data, string path, int head)
    {
        try
        {
            WriteFile(data, path, head);
        }
        catch (Exception error)
        {
            m_Logger.Info("写入失败，失败原因：" + error);
        }
    }

    public void WriteFile(string data, string path, int head)
    {
        string content = head > 0 ? CipherEncryptBase64(data) : (-head).ToString(CultureInfo.InvariantCulture) + LineEnd + data;
        FileSystemManager.Instance.WriteAllText(path, content);
        m_Logger.Info("文件写入完毕");
    }

    public string CipherEncryptBase64(string source) => "-1" + LineEnd + Convert.ToBase64String(CipherEncrypt(source));

    public byte[] CipherEncrypt(string source) => PubCore.Instance.CompressBytes(Encoding.UTF8.GetBytes(Shift(source, 1)));

    public string CipherDecrypt(byte[] source) => Shift(Encoding.UTF8.GetString(PubCore.Instance.DeCompressString(source, 81920)), -1);

    static ReadOnlySpan<byte> Shifts => [7, 3, 11, 5, 2, 13, 1, 9, 4, 12, 6, 10, 8];

    /// <summary>Moves each character by an amount that depends on its position. Those above U+00FF have no room to move in and stay.</summary>
    static string Shift(string text, int direction) => string.Create(text.Length, (text, direction), (result, source) =>
    {
        for (int i = 0; i < result.Length; i++)
        {
            char character = source.text[i];
            result[i] = character > 0xFF ? character : (char)((character + source.direction * Shifts[i % Shifts.Length]) & 0xFF);
        }
    });
}
