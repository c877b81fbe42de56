namespace Peers;

/// <summary>A local server that runs from its creation, on a free port, until it is disposed.</summary>
public interface IPeer : IDisposable
{
    /// <summary>Where it is reached, under the names that the game's settings have for "addresses".</summary>
    IReadOnlyDictionary<string, string> Addresses { get; }
}
