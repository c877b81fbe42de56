using Engine;

namespace VTPublic;

/// <summary>
/// Files by path relative to the persistent data folder and to the packaged files, with '/' in between. Writes go to the
/// persistent data folder, where a file hides the packaged one of the same path. Listings hold such relative paths, too.
/// Null: there is no such file or folder where the mode looks.
/// </summary>
public interface IFileSystem
{
    void InitEnv();
    void Release();
    string GetSavePath();
    bool FileExists(string path, ReadMode mode);
    void CreateFile(string path);
    void DeleteFile(string path);
    byte[]? ReadAllBytes(string path, ReadMode mode);
    Stream? OpenRead(string path, ReadMode mode);
    string? ReadAllText(string path, ReadMode mode);
    Stream OpenWrite(string path);
    void WriteAllBytes(string path, byte[] buffer);
    void WriteFile(string path, Stream stream);
    void WriteAllText(string path, string contents);
    void AppendFile(string path, string contents);
    bool DirectoryExists(string path, ReadMode mode);
    void CreateDirectory(string path);
    void DeleteDirectory(string path, bool recursive);
    string[]? GetFiles(string path, ReadMode mode);
    string[]? GetFiles(string path, string searchPattern, ReadMode mode);
    string[]? GetDirectories(string path, ReadMode mode);
    void Copy(string sourceFileName, string destFileName);
    Bundle? LoadFromFile(string path, ReadMode mode, int offset);
}
