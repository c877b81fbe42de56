namespace VTPublic.WordsCheck;

/// <summary>The word lists. A store's reviewers get lists of their own.</summary>
public enum ShieldType
{
    NULL = 0,
    /// <summary>Words that are masked in the chat.</summary>
    PUBLIC = 1,
    /// <summary>There is no such list.</summary>
    LANG = 2,
    /// <summary>What blocks a whole line.</summary>
    SENTENCE = 3,
    NAME = 4,
    NAME_AUDIT = 5,
    PUBLIC_AUDIT = 6,
    /// <summary>For temporary changes only.</summary>
    ALL = 99,
}
