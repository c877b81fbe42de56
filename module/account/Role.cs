namespace Q7B3;

/// <summary>One of the characters of an account.</summary>
public sealed record Role(int Id, string Name);
