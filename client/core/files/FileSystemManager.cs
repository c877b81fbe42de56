using Engine;

namespace VTPublic;

/// <summary>The library's file access. Hands every call to <see cref="fileLoader"/>.</summary>
public class FileSystemManager : Singleton<FileSystemManager>, IFileSystem
{
    public IFileSystem fileLoader { get; set; } = null!;

    public override void Init()
    {
        fileLoader = new AndroidFileSystem();
        fileLoader.InitEnv();
    }

    public void InitEnv() { }
    public void Release() => fileLoader.Release();
    public string GetSavePath() => fileLoader.GetSavePath();
    public bool FileExists(string path, ReadMode mode) => fileLoader.FileExists(path, mode);
    public void CreateFile(string path) => fileLoader.CreateFile(path);
    public void DeleteFile(string path) => fileLoader.DeleteFile(path);
    public byte[]? ReadAllBytes(string path, ReadMode mode) => fileLoader.ReadAllBytes(path, mode);
    public Stream? OpenRead(string path, ReadMode mode) => fileLoader.OpenRead(path, mode);
    public string? ReadAllText(string path, ReadMode mode) => fileLoader.ReadAllText(path, mode);
    public Stream OpenWrite(string path) => fileLoader.OpenWrite(path);
    public void WriteAllBytes(string path, byte[] buffer) => fileLoader.WriteAllBytes(path, buffer);
    public void WriteFile(string path, Stream stream) => fileLoader.WriteFile(path, stream);
    public void WriteAllText(string path, string contents) => fileLoader.WriteAllText(path, contents);
    public void AppendFile(string path, string contents) => fileLoader.AppendFile(path, contents);
    public bool DirectoryExists(string path, ReadMode mode) => fileLoader.DirectoryExists(path, mode);
    public void CreateDirectory(string path) => fileLoader.CreateDirectory(path);
    public void DeleteDirectory(string path, bool recursive) => fileLoader.DeleteDirectory(path, recursive);
    public string[]? GetFiles(string path, ReadMode mode) => fileLoader.GetFiles(path, mode);
    public string[]? GetFiles(string path, string searchPattern, ReadMode mode) => fileLoader.GetFiles(path, searchPattern, mode);
    public string[]? GetDirectories(string path, ReadMode mode) => fileLoader.GetDirectories(path, mode);
    public void Copy(string sourceFileName, string destFileName) => fileLoader.Copy(sourceFileName, destFileName);
    public Bundle? LoadFromFile(string path, ReadMode mode, int offset) => fileLoader.LoadFromFile(path, mode, offset);
}
