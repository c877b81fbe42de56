namespace Q7B3.UI;

/// <summary>Two templates of which each market sees its own.</summary>
public struct MultiConfig
{
    public string CN_Path;
    public string TW_Path;

    public readonly bool isEqual(string path) => path == CN_Path || path == TW_Path;

    public readonly string doReplace(string path)
    {
        if (!isEqual(path)) return path;

        return AppPublishConfig.config.marketingType == MarketingType.CN ? CN_Path : TW_Path;
    }
}
