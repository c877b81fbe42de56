using Engine;

namespace Q7B3;

/// <summary>The switches of a build.</summary>
[Stored]
public class AppConfig
{
    /// <summary>A release: the module comes from the bundles, without symbols.</summary>
    public bool publishMode;
}
