using System.Text;
using Engine;

namespace IOUtil;

/// <summary>
/// Packaged data files by plain file access, for tools and development builds. Local paths are relative to the packaged
/// folder; code that has to run on a phone reads through VTPublic.FileSystemManager.
/// </summary>
public static class DefaultFileUtil
{
    static string Root => App.Options.PackagedFolder;

    public static string GetAbsolutePath(string localPath) => $"{Root}/{localPath}";

    public static string[] GetFiles(string localPath) =>
        [.. Directory.GetFiles(GetAbsolutePath(localPath)).Where(file => !file.EndsWith(".meta", StringComparison.Ordinal)).Select(file => Local(file, Root))];

    /// <summary>The names of all tables, as <see cref="ReadJsonConfig"/> takes them.</summary>
    public static string[] GetAllJsonFiles() =>
        [.. GetFilesRecursively(GetAbsolutePath("JsonData"), null, null).Where(file => Path.GetExtension(file) == ".json").Select(GetLocalJsonPath)];

    static string GetLocalJsonPath(string path) => Local(path[..^".json".Length], $"{Root}/JsonData");

    static string Local(string path, string root) => Path.GetRelativePath(root, path).Replace('\\', '/');

    public static List<string> GetFilesRecursively(string path, string[]? excludeExt, string[]? excludeDir)
    {
        var found = new List<string>();
        AddFiles(path);
        return found;

        void AddFiles(string folder)
        {
            foreach (string file in Directory.GetFiles(folder))
                if (excludeExt?.Any(end => file.EndsWith(end, StringComparison.Ordinal)) != true) found.Add(file);
            foreach (string below in Directory.GetDirectories(folder))
                if (excludeDir?.Contains(Path.GetFileName(below)) != true) AddFiles(below);
        }
    }

    public static Stream OpenRead(string localPath) => File.OpenRead(GetAbsolutePath(localPath));
    public static string ReadAllText(string localPath) => File.ReadAllText(GetAbsolutePath(localPath));
    public static byte[] ReadAllBytes(string localPath) => File.ReadAllBytes(GetAbsolutePath(localPath));

    public static string[] GetChildDirectorieNames(string localPath) =>
        Array.ConvertAll(Directory.GetDirectories(GetAbsolutePath(localPath)), folder => Path.GetFileName(folder));

    /// <summary>Empty for a missing table.</summary>
    public static string ReadJsonConfig(string name)
    {
        string path = GetAbsolutePath($"JsonData/{name}.json");
        return File.Exists(path) ? File.ReadAllText(path) : "";
    }

    public static byte[] GetBytes(string text) => Encoding.ASCII.GetBytes(text);
    public static string GetString(byte[] bytes, int offset, int count) => Encoding.ASCII.GetString(bytes, offset, count);
}
