namespace Q7B3;

/// <summary>A round button of the hall.</summary>
/// <param name="name">Of its object.</param>
/// <param name="icon">A sprite, such as "Icon/Shop".</param>
public class Door(string name, string icon, Action open)
{
    public string Name => name;
    public string Icon => icon;
    public Action Open => open;

    /// <summary>Asked each time the hall opens, for what the server or the account decides.</summary>
    public Func<bool> IsThere { get; set; } = () => true;

    /// <summary>Something waits behind it: a red dot says so.</summary>
    public bool HasNews { get; set; }
}
