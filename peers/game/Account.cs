namespace Peers;

/// <param name="Password">As the client sends it, in its digest form.</param>
public sealed record Account(string Name, byte[] Password)
{
    public List<Role> Roles { get; init; } = [];

    /// <summary>Further ones that the account platform has given to its owner's devices, in the same form.</summary>
    public byte[][] IssuedPasswords { get; set; } = [];
}

public sealed record Role(int Id, string Name)
{
    /// <summary>Whether a role may have the name. Everybody reads it, in one line.</summary>
    public static bool CanBeCalled(string name) => name.Length is >= 2 and <= 7 && name.Trim() != "" && !name.Any(letter => char.IsControl(letter) || letter is '\u2028' or '\u2029');
}
