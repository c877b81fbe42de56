/*
 * Lists files and folders below the data folder, judging each by its bare name: GetFiles calls
 * itself for inner folders and asks CheckFilter about each candidate.
 */
namespace GameTool;

public static class FilterUtils
{
    /// <param name="path">From the data folder on.</param>
    /// <returns>Full paths: the folder itself, its files, then the same for each folder in it.</returns>
    public static List<string> GetFiles(string path, FilterConfig filter)
    {
        string dir = ToolFolders.InData(path);
        List<string> found = [];
        if (IsFilterIncludeDir(filter.FilterType) && CheckFilter(StringUtils.ParserDirNameByPath(dir), filter)) found.Add(dir);
        if (IsFilterIncludeFile(filter.FilterType)) found.AddRange(Directory.GetFiles(dir).Where(file => CheckFilter(StringUtils.ParserNameByPath(file), filter)));
        // A folder that the filter refuses is still searched. Its path is cut back to the data
        // folder, since the call puts that in front again.
        if (filter.IsRecursive) found.AddRange(Directory.GetDirectories(dir).SelectMany(inner => GetFiles(StringUtils.ConvertPathToConfigPath(inner, false), filter)));
        return found;
    }

    public static bool CheckFilter(string fileName, FilterConfig filter)
    {
        // A name on both lists is refused.
        if (filter.BlackList.Contains(fileName)) return false;
        if (filter.WhiteList.Contains(fileName)) return true;

        // Each list that is filled must match once: prefix "ui_" with suffix ".png" takes ui_a.png
        // and refuses ui_a.jpg.
        return (filter.PrefixList.Count == 0 || StringUtils.IsNameMatchPrefixList(fileName, filter.PrefixList))
            && (filter.SuffixList.Count == 0 || StringUtils.IsNameMatchSuffixListWithSuffix(fileName, filter.SuffixList))
            && (filter.KeywordList.Count == 0 || StringUtils.IsNameMatchKeywordList(fileName, filter.KeywordList));
    }

    public static bool IsFilterIncludeDir(FilterOptionType type) => type is FilterOptionType.Folder or FilterOptionType.All;

    public static bool IsFilterIncludeFile(FilterOptionType type) => type is FilterOptionType.File or FilterOptionType.All;
}
