namespace VTPublic.WordsCheck;

/// <summary>A checker's index of one list. Where several entries match at one place, the first in its order counts.</summary>
public class DictStringList
{
    /// <summary>All entries of the old mode.</summary>
    internal WordIndex Plain { get; private set; } = new(combinations: false);

    /// <summary>The single words of the new mode.</summary>
    internal WordIndex Words { get; private set; } = new(combinations: false);

    /// <summary>The combinations of the new mode, and all its sentences.</summary>
    internal WordIndex Combinations { get; private set; } = new(combinations: true);

    /// <param name="dataType"><see cref="Config.WORDDATA"/>, <see cref="Config.SENTENCEDATA"/> or <see cref="Config.NAMEDATA"/>.</param>
    public void Init(List<string>? listIn, int dataType)
    {
        if (listIn == null) return;

        if (Config.IsUseNewUpdate) InitNewList(listIn, dataType);
        else InitOldList(listIn);
    }

    public void InitOldList(List<string> listIn)
    {
        Plain = new(combinations: false);
        foreach (string word in listIn.Select(CheckComon.WordOf).Distinct()) Plain.Add(new CShieldLevel(word, 0), longestFirst: true);
    }

    /// <param name="listIn">Lines such as "word,3".</param>
    public void InitNewList(List<string> listIn, int dataType)
    {
        (Words, Combinations) = (new(combinations: false), new(combinations: true));
        foreach (string line in listIn)
        {
            string[] fields = line.Split(',');
            if (CUpdateTool.ReadEntry(fields[0], fields.Length > 1 ? fields[1] : "") is not { } entry) continue;

            bool combined = dataType == Config.SENTENCEDATA || entry.strShield.IndexOf('&', 1) > 0;
            (combined ? Combinations : Words).Add(entry, longestFirst: dataType == Config.WORDDATA);
        }
    }

    public void InsertByLength(List<string> list, string word) => InsertBefore(list, word, other => other.Length < word.Length);

    public void InsertByLength(List<CShieldLevel> list, CShieldLevel entry) => InsertBefore(list, entry, other => other.strShield.Length < entry.strShield.Length);

    static void InsertBefore<T>(List<T> list, T item, Predicate<T> isShorter) => list.Insert(list.FindIndex(isShorter) is >= 0 and int place ? place : list.Count, item);

    // The entries with a first character, in order; null if there are none. The checks don't need these lists, so they are made when asked for.

    public List<string>? GetStringList(char c) => Plain.Under(c)?.ConvertAll(entry => entry.strShield);
    public List<CShieldLevel>? GetCShieldLevelsWd(char c) => Words.Under(c);
    public List<CShieldLevel>? GetCShieldLevelsSc(char c) => Combinations.Under(c);

    /// <summary>They come behind the words that are there, however long they are.</summary>
    public void AddShildWord(Dictionary<char, List<string>> dShildWord)
    {
        foreach (string word in dShildWord.Values.SelectMany(words => words)) Plain.Add(new CShieldLevel(word, 0), longestFirst: false);
    }

    /// <param name="dShildWord">As <see cref="CUpdateTool.NewBuildDict"/> makes it.</param>
    public void NewAddShildWord(Dictionary<string, Dictionary<char, List<CShieldLevel>>> dShildWord, int dataType)
    {
        AddAll(CUpdateTool.SingleWords, Words);
        AddAll(CUpdateTool.Combinations, Combinations);

        void AddAll(string key, WordIndex index)
        {
            if (!dShildWord.TryGetValue(key, out var byCharacter)) return;

            foreach (CShieldLevel entry in byCharacter.Values.SelectMany(entries => entries)) index.Add(entry, longestFirst: dataType == Config.WORDDATA);
        }
    }

    public void DelShildWord(List<string>? listIn) => listIn?.ForEach(Plain.Remove);

    /// <summary>Takes out one entry for each text, whatever its level.</summary>
    /// <param name="bShield">They are sentences.</param>
    public void NewDelShildWord(Dictionary<string, List<string>>? dictIn, bool bShield)
    {
        foreach (string word in dictIn?.Values.SelectMany(words => words ?? []) ?? [])
        {
            if (!bShield) Words.Remove(word);
            Combinations.Remove(word);
        }
    }
}
