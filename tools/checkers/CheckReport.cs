/*
 * Holds the verdict and the reasons for each checked asset, in public fields that are saved as a
 * document.
 */
using GameTool;

namespace ResourceTool;

/// <summary>Which assets have kept their limits.</summary>
public class CheckReport : XmlConfigBase
{
    public string? Tag;
    public List<CheckElementReport> ElementReportList = [];
}

public class CheckElementReport
{
    public string? Name;
    public string? AssetPath;
    public bool IsPass = true;
    public List<Reason> Reason = [];
}
