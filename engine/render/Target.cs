namespace Engine;

/// <summary>
/// Names what a camera draws into or reads. A temporary one lives until it is released, at most until its camera is done.
/// The default names nothing.
/// </summary>
public readonly record struct Target(string Name)
{
    /// <summary>Where the camera's picture ends up: the screen or its own texture.</summary>
    public static Target Screen { get; } = new("Screen");

    public override string ToString() => Name ?? "-";
}
