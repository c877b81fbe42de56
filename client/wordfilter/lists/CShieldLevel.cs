namespace VTPublic.WordsCheck;

/// <summary>An entry of the new mode.</summary>
public class CShieldLevel(string strShield, int iLevel)
{
    /// <summary>A word, or a combination: parts with '&amp;' between them.</summary>
    public string strShield { get; set; } = strShield;

    /// <summary>How far apart the parts may stand, see <see cref="CheckComon.dLevelShield"/>.</summary>
    public int iLevel { get; set; } = iLevel;
}
