using System.Text;
using System.Text.RegularExpressions;
using Engine;

namespace VTPublic;

/// <summary>What both file systems share: all writes, and whole reads on top of <see cref="OpenRead"/>.</summary>
public abstract class SavingFileSystem : IFileSystem
{
    public virtual void InitEnv() { }
    public virtual void Release() { }
    public string GetSavePath() => App.Options.PersistentFolder;

    public abstract bool FileExists(string path, ReadMode mode);
    public abstract bool DirectoryExists(string path, ReadMode mode);
    public abstract Stream? OpenRead(string path, ReadMode mode);
    public abstract string[]? GetFiles(string path, ReadMode mode);
    public abstract string[]? GetDirectories(string path, ReadMode mode);
    public abstract Bundle? LoadFromFile(string path, ReadMode mode, int offset);

    public byte[]? ReadAllBytes(string path, ReadMode mode)
    {
        using Stream? file = OpenRead(path, mode);
        if (file == null) return null;

        byte[] bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    public string? ReadAllText(string path, ReadMode mode)
    {
        Stream? file = OpenRead(path, mode);
        if (file == null) return null;

        using var reader = new StreamReader(file);
        return reader.ReadToEnd();
    }

    public void CreateFile(string path) => File.Create(PersistentPath.Of(path)).Dispose();

    public void DeleteFile(string path)
    {
        string file = PersistentPath.Of(path);
        if (File.Exists(file)) File.Delete(file);
    }

    /// <summary>Writes from the file's start and keeps what lies beyond. An absolute path stays what it is.</summary>
    public Stream OpenWrite(string path) => File.OpenWrite(Path.IsPathRooted(path) ? path : PersistentPath.Of(path));

    public void WriteAllBytes(string path, byte[] buffer) => Disk.Replace(PersistentPath.Of(path), buffer);

    public void WriteFile(string path, Stream stream)
    {
        byte[] content = new byte[stream.Length];
        stream.ReadExactly(content);
        WriteAllBytes(path, content);
    }

    public void WriteAllText(string path, string contents) => WriteAllBytes(path, Encoding.UTF8.GetBytes(contents));

    public void AppendFile(string path, string contents) => File.AppendAllText(PersistentPath.Of(path), contents + Environment.NewLine);

    public void CreateDirectory(string path) => Directory.CreateDirectory(PersistentPath.Of(path));

    public void DeleteDirectory(string path, bool recursive)
    {
        string folder = PersistentPath.Of(path);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive);
    }

    public void Copy(string sourceFileName, string destFileName) =>
        File.Copy(PersistentPath.Of(sourceFileName), PersistentPath.Of(destFileName));

    /// <summary>The pattern may match anywhere in the path: *.txt finds a.txt.bak, too.</summary>
    public string[]? GetFiles(string path, string searchPattern, ReadMode mode)
    {
        var pattern = new Regex(searchPattern.Replace(".", @"\.").Replace("*", ".*").Replace("?", ".?"));
        string[]? files = GetFiles(path, mode);
        return files == null ? null : Array.FindAll(files, file => pattern.IsMatch(file));
    }

    protected static string[] Relative(string[] paths, string root) =>
        Array.ConvertAll(paths, path => Path.GetRelativePath(root, path).Replace('\\', '/'));
}
