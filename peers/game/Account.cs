namespace Peers;

/// <param name="Password">As the client sends it, in its digest form.</param>
public sealed record Account(string Name, byte[] Password)
{
    public List<Role> Roles { get; init; } = [];

    /// <summary>Further ones that the account platform has given to its owner's devices, in the same form.</summary>
    public byte[][] IssuedPasswords { get; set; } = [];
}

public sealed record Role(int Id, string Name);
