namespace Peers;

/// <param name="Password">As the client sends it, in its digest form.</param>
public sealed record Account(string Name, byte[] Password)
{
    public List<Role> Roles { get; init; } = [];
}

public sealed record Role(int Id, string Name);
