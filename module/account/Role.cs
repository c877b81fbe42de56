namespace Q7B3;

/// <summary>One of the characters of an account.</summary>
public sealed record Role(int Id, string Name)
{
    /// <summary>The picture that he and all others see of a role.</summary>
    public static string AvatarOf(int id) => $"Common/Avatar{2 + Math.Abs(id % 3)}";
}
