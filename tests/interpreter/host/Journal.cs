namespace Host;

/// <summary>The client's log, and its way to ask for the script's calls.</summary>
public static class Journal
{
    public static readonly List<string> Lines = [];
    public static void Log(object? message) => Lines.Add(message?.ToString() ?? "NULL");
    public static string? GetStack() => null;
}
