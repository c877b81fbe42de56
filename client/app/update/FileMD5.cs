using System.Security.Cryptography;

namespace VTPublic;

/// <summary>In upper-case hexadecimal digits, as patch lists have it.</summary>
public static class FileMD5
{
    const int BufferSize = 1 << 16;

    /// <exception cref="IOException">The file can't be read.</exception>
    public static string GetFileMD5(string path)
    {
        try
        {
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, BufferSize);
            return Convert.ToHexString(MD5.HashData(file));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new IOException("GetFileMD5() fail, error:" + error.Message, error);
        }
    }

    public static string GetFileMD5(byte[] bytes) => Convert.ToHexString(MD5.HashData(bytes));
}
