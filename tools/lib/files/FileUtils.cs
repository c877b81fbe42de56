/*
 * Hashes, reads, writes and moves files for the tools, and tells of failure in different ways. A
 * failed hash throws CryptographicException, a failed read gives null or an empty text, and a move
 * with a missing source or a taken target is logged and not done. Whole files are written through
 * WriteByteFile, which makes the folder and hands the bytes to Disk.Replace; the overload for a
 * list of lines appends instead.
 */
using System.Security.Cryptography;
using System.Text;

namespace GameTool;

public static class FileUtils
{
    const int SmallestBuffer = 128;

    /// <summary>
    /// The file is opened inside the delegate, so that a missing or locked one also ends as
    /// Digest's CryptographicException.
    /// </summary>
    public static string GetMD5HashFromFile(string fileName) => Digest(() =>
    {
        using FileStream file = File.OpenRead(fileName);
        return MD5.HashData(file);
    });

    /// <summary>Characters outside ASCII count as "?".</summary>
    public static string GetMD5Str(string str) => GetByteMD5(Encoding.ASCII.GetBytes(str));

    public static string GetByteMD5(byte[] fileContent) => Digest(() => MD5.HashData(fileContent));

    static string Digest(Func<byte[]> hash)
    {
        try
        {
            return Convert.ToHexStringLower(hash());
        }
        catch (Exception error)
        {
            throw new CryptographicException("GetMD5HashFromFile() fail,error:" + error.Message, error);
        }
    }

    public static void DeleteFile(string filePath)
    {
        // File.Delete throws where the folder is missing; the test lets that case pass too.
        if (File.Exists(filePath)) File.Delete(filePath);
    }

    /// <param name="path">Of a file that is to lie in the folder.</param>
    public static void EnsureFolder(string path) => Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

    /// <summary>
    /// Deletes the folder with its contents and, on request, makes an empty one, even where none
    /// was before.
    /// </summary>
    public static void ClearFolder(string path, bool keepRootPath)
    {
        if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
        if (keepRootPath) Directory.CreateDirectory(path);
    }

    /// <param name="isEncrypt">Without effect, here and below.</param>
    /// <returns>Empty if the file can't be read.</returns>
    public static string ReadStringFile(string path, bool isEncrypt = false) => Read(path, File.ReadAllText) ?? "";

    public static byte[]? ReadByteFile(string path) => Read(path, File.ReadAllBytes);

    /// <summary>
    /// Null stands for a missing file, which is warned of, and for a failed or refused read, which
    /// is silent. Other exceptions go on to the caller.
    /// </summary>
    static T? Read<T>(string path, Func<string, T> read) where T : class
    {
        try
        {
            if (File.Exists(path)) return read(path);

            EngineLog.LogWarning("LoadStringFile. Path Inexistent: " + path);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public static void WriteStringFile(string path, string content, bool isEncrypt = false) => WriteByteFile(path, Encoding.UTF8.GetBytes(content));

    /// <summary>Adds the lines to what the file has.</summary>
    public static void WriteStringFile(string path, List<string> contentList, bool isEncrypt = false)
    {
        EnsureFolder(path);
        File.AppendAllLines(path, contentList);
    }

    /// <summary>Another process never reads half of it.</summary>
    public static void WriteByteFile(string path, byte[] bytes)
    {
        EnsureFolder(path);
        Disk.Replace(path, bytes);
    }

    /// <summary>Keeps a file that could not be read, and is about to be replaced, under another name.</summary>
    public static void SetAside(string path)
    {
        if (!File.Exists(path)) return;

        // A file set aside earlier under that name is overwritten.
        File.Move(path, path + ".unreadable", overwrite: true);
        EngineLog.LogWarningFormat("{0} can't be read and is kept as {0}.unreadable", path);
    }

    public static bool IsEndof(string? origin, string mark) => !string.IsNullOrEmpty(origin) && origin.EndsWith(mark, StringComparison.Ordinal);

    public static long GetFileLength(string path) => GetFileInfo(path)?.Length ?? 0;

    public static FileInfo? GetFileInfo(string path) => File.Exists(path) ? new FileInfo(path) : null;

    public static void Move(string from, string to)
    {
        if (File.Exists(from) && !File.Exists(to)) File.Move(from, to);
        else EngineLog.LogErrorFormat("cant' move file ,file not exist or already exist, from {0} , to {1}", from, to);
    }

    public static void MoveDir(string from, string to)
    {
        if (Directory.Exists(from) && !Directory.Exists(to)) Directory.Move(from, to);
        else EngineLog.LogErrorFormat("cant' move dir ,dir not exist or already exist, from {0} , to {1}", from, to);
    }

    /// <summary>
    /// Goes by the name alone: a folder called v1.2 counts as a file. Backslashes are turned first,
    /// or the dot in a.b\c would count on systems where they separate nothing.
    /// </summary>
    public static bool PathTargetToAFile(string path) => Path.HasExtension(path.Replace('\\', '/'));

    /// <summary>
    /// Copies from where the source stands, refuses a buffer under 128 bytes before reading, and
    /// leaves both streams open.
    /// </summary>
    public static bool CopyStream(Stream? source, Stream? destination, byte[] buffer)
    {
        if (source == null || destination == null || buffer.Length < SmallestBuffer) return false;

        // Read may fill less than the buffer, so just that count is written; 0 means the end.
        for (int count; (count = source.Read(buffer)) > 0;) destination.Write(buffer, 0, count);
        destination.Flush();
        return true;
    }
}
