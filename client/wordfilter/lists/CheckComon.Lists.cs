namespace VTPublic.WordsCheck;

// Reading lists, and laying them over each other
public static partial class CheckComon
{
    /// <summary>The lists of the old mode; in both modes the alphabets and the checkers' own files.</summary>
    public const string ShieldPackageName = "com.vantor.shield";

    /// <summary>The lists of the new mode.</summary>
    public const string ShieldFenjiPackageName = "com.vantor.textcheckdata";

    const string NoVersion = "-1";

    public static string GetPackageName() => Config.IsUseNewUpdate ? ShieldFenjiPackageName : ShieldPackageName;

    /// <summary>The entries of two files of the mode's package.</summary>
    /// <param name="fVersion">Stays as it is: these files have none.</param>
    public static List<string> GetStringListFromFileEx(string strName, string strSecName, List<string>? listIn, ref string fVersion) =>
        Refill(listIn, new[] { strName, strSecName }.Where(name => !string.IsNullOrEmpty(name)).SelectMany(name => ReadLines(GetPackageName(), name)));

    /// <param name="fVersion">Gets the first line, unless it is "-1": then that is an entry too.</param>
    public static List<string> GetStringListFromFile(string strName, List<string>? listIn, ref string fVersion)
    {
        string[] lines = ReadLines(ShieldPackageName, strName);
        if (fVersion == NoVersion || lines.Length == 0) return Refill(listIn, lines);

        fVersion = lines[0];
        return Refill(listIn, lines.Skip(1));
    }

    /// <summary>Nothing without a name.</summary>
    internal static List<string> ReadOwnFile(string? name)
    {
        string version = NoVersion;
        return string.IsNullOrEmpty(name) ? [] : GetStringListFromFile(name, null, ref version);
    }

    /// <exception cref="InvalidDataException">The package has no such version.</exception>
    public static string GetPbzVersion(string strIniName) => ReadLines(GetPackageName(), strIniName) is [{ Length: > 0 } version, ..]
        ? version
        : throw new InvalidDataException($"{GetPackageName()} has no version in {strIniName}");

    static string[] ReadLines(string package, string name) => Array.ConvertAll(PubABManager.LoadTxtAllLines(package, name), line => line.Replace("\ufeff", ""));

    static List<string> Refill(List<string>? list, IEnumerable<string> lines)
    {
        list ??= [];
        list.Clear();
        list.AddRange(lines.Where(line => line != ""));
        return list;
    }

    /// <summary>Appends what is not there yet.</summary>
    public static void AddToList(List<string>? listNeedAdd, List<string>? listAdd)
    {
        if (listNeedAdd != null && listAdd is { Count: > 0 }) listNeedAdd.AddRange([.. listAdd.Except(listNeedAdd)]);
    }

    /// <summary>
    /// Takes white entries out of a list. In the new mode a white entry that holds a combination written together leaves it in,
    /// and becomes a protected phrase.
    /// </summary>
    public static void RemoveFromList(List<string>? listNeedMove, List<string>? listMove)
    {
        if (listNeedMove == null || listMove is not { Count: > 0 }) return;

        if (!Config.IsUseNewUpdate)
        {
            foreach (string white in listMove) listNeedMove.Remove(white);
            return;
        }
        HashSet<string> whites = [.. listMove];
        foreach (string entry in listNeedMove.Where(entry => entry.Contains('&')))
        {
            string together = WordOf(entry).Replace("&", "");
            foreach (string white in listMove)
                if (!white.Contains('&') && white.Contains(together, StringComparison.Ordinal)) Protect(WordsConvert.ShieldConvet(white));
        }
        listNeedMove.RemoveAll(entry => whites.Contains(WordOf(entry)));
    }

    static void Protect(string phrase)
    {
        if (!SpecialCode.ListProtectCom.Contains(phrase)) SpecialCode.ListProtectCom.Add(phrase);
    }

    /// <summary>An entry without its level.</summary>
    internal static string WordOf(string entry) => entry.IndexOf(',') is >= 0 and int comma ? entry[..comma] : entry;
}
