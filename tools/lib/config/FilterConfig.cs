namespace GameTool;

public enum FilterOptionType { Folder, File, All }

/// <summary>Which names are wanted. An empty list of prefixes, suffixes or keywords lets all pass.</summary>
public class FilterConfig
{
    public List<string> PrefixList = [], SuffixList = [], KeywordList = [], BlackList = [], WhiteList = [];
    public bool IsRecursive;
    public FilterOptionType FilterType = FilterOptionType.File;
}
