using GameTool;

namespace ResourceTool;

/// <summary>One limit that an asset has broken.</summary>
public class Reason
{
    public string? Name { get; set; }
    public string? Path { get; set; }
    public string? ErrorTitle { get; set; }
    public string? ErrorContent { get; set; }
    public string? Details { get; set; }
    public long CurrentValue;

    public Reason() { }

    public Reason(string? name, string? path, string title, string content, long currentValue)
    {
        Name = name;
        Path = path;
        ErrorTitle = title;
        ErrorContent = content;
        CurrentValue = currentValue;
    }

    /// <summary>Adds one if the limit is switched on and the value lies above it.</summary>
    public static void Judge(int value, SettingData<int> limit, List<Reason> reasons, string? name, string title)
    {
        if (limit.IsEnableFormat && value > limit.Value) reasons.Add(new Reason(name, name, title, $"当前: {value} 阈值: {limit.Value}", value));
    }
}
