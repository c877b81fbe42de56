using System.Diagnostics.CodeAnalysis;

namespace GameTool;

/// <summary>Paths and names. Null and the empty text come back as they are; case always counts.</summary>
public static class StringUtils
{
    const string Assets = "Assets/";

    public static void FixPath([NotNullIfNotNull(nameof(path))] ref string? path) => path = path?.Replace('\\', '/');

    /// <summary>A path below the data folder, from there on.</summary>
    public static string ConvertFileSystemPathToEnginePath(string path, bool isStartWithAssets) => With(path, plain =>
        BelowData(plain, told: path) is { } below ? (isStartWithAssets ? Assets : "") + below : plain);

    /// <param name="isStartWithAssets">True takes a project path and gives its folder; false takes a path of the file system.</param>
    public static string ConvertPathToConfigPath(string path, bool isStartWithAssets)
    {
        if (string.IsNullOrEmpty(path)) return path;
        if (!isStartWithAssets) return BelowData(path, told: path) ?? path;

        return Without(Assets.Length, Path.HasExtension(path) ? ConvertFilePathToFileDir(path) : path);
    }

    static string? BelowData(string path, string told)
    {
        string data = App.Options.DataFolder;
        if (path.Contains(data, StringComparison.Ordinal)) return Without(data.Length + 1, path);

        EngineLog.LogWarning("can not convert file system path to engine path " + told);
        return null;
    }

    static string Without(int first, string text) => text[Math.Min(first, text.Length)..];

    public static string ConvertFilePathToFileDir(string path) => With(path, plain => Before('/', plain));

    public static string ParserNameByPath(string path) => With(path, plain => After('/', plain));

    public static string ParserDirNameByPath(string path) => With(path, plain => After('/', AsFile(plain)));

    public static string ParserDirRootByPath(string path) => With(path, plain => AsFile(plain) is var file && file.Contains('/') ? Before('/', file) + '/' : file);

    public static string ParserFileNameWithOutSuffixByPath(string path) => With(path, plain => Before('.', After('/', plain)));

    public static string ParserFileTypeByPath(string path) => With(path, plain => After('.', plain));

    static string With(string path, Func<string, string> cut) => string.IsNullOrEmpty(path) ? path : cut(path.Replace('\\', '/'));

    static string AsFile(string folder) => folder.EndsWith('/') ? folder[..^1] : folder;

    // Both give the whole text if it lacks the sign.
    static string Before(char last, string text) => text.LastIndexOf(last) is >= 0 and int at ? text[..at] : text;

    static string After(char last, string text) => text[(text.LastIndexOf(last) + 1)..];

    public static bool IsNameMatchPrefixList(string fileName, List<string> prefixList) => prefixList.Exists(prefix => fileName.StartsWith(prefix, StringComparison.Ordinal));

    public static bool IsNameMatchSuffixListWithSuffix(string fileName, List<string> suffixList) => suffixList.Exists(suffix => fileName.EndsWith(suffix, StringComparison.Ordinal));

    public static bool IsNameMatchSuffixList(string fileName, List<string> suffixList) => IsNameMatchSuffixListWithSuffix(ParserFileNameWithOutSuffixByPath(fileName), suffixList);

    public static bool IsNameMatchKeywordList(string fileName, List<string> keywordList) => keywordList.Exists(fileName.Contains);

    /// <param name="typeList">Endings without their dots.</param>
    public static bool IsNameMatchTypeList(string fileName, List<string> typeList) => typeList.Contains(ParserFileTypeByPath(fileName));

    /// <summary>Whether the target lies in one of the paths, or one of them in the target.</summary>
    public static bool ConfigPathFilter(List<string> paths, string targetPath) =>
        paths.Exists(path => path == targetPath || (!string.IsNullOrEmpty(path) && (targetPath.Contains(path) || path.Contains(targetPath))));

    /// <returns>What is wrong with it, with ";" between; empty if nothing is.</returns>
    public static string CheckFileName(string str)
    {
        if (string.IsNullOrEmpty(str)) return str;

        List<string> problems = [];
        if (!str.All(char.IsAscii)) problems.Add("名称包含汉字");
        if (@"/?\<>:*|".Contains(str[^1])) problems.Add("包含特殊字符");
        return string.Join(';', problems);
    }
}
