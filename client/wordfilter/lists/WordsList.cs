namespace VTPublic.WordsCheck;

/// <summary>A list as it is packaged, in one or two files, with the game's temporary changes.</summary>
public class WordsList(string strName, string strSecName)
{
    List<string>? listFromFile;
    readonly List<string> listAddTmp = [], listDelTmp = [], listTotal = [];

    public string FileName = strName, SecFileName = strSecName;
    public string FVersion = "", CurVersion = "";

    public string VersionInf => FVersion;

    public void Init()
    {
        listFromFile = CheckComon.GetStringListFromFileEx(FileName, SecFileName, listFromFile, ref FVersion);
        CurVersion = FVersion;
        ClearTmp();
    }

    /// <summary>The same list each time, filled anew.</summary>
    public List<string> StringList
    {
        get
        {
            listTotal.Clear();
            listTotal.AddRange(listFromFile ?? []);
            listTotal.AddRange(listAddTmp);
            foreach (string entry in listDelTmp) listTotal.Remove(entry);
            return listTotal;
        }
    }

    /// <summary>Another version takes the place of the files' entries.</summary>
    public void UpdateFileInfo(List<string>? listIn, string strVersion)
    {
        if (listIn is { Count: > 0 } && strVersion != CurVersion) (listFromFile, CurVersion) = ([.. listIn], strVersion);
    }

    public void AddTmp(string strIn)
    {
        if (IsNewTo(listAddTmp, strIn) && !listFromFile!.Contains(strIn)) listAddTmp.Add(strIn);
    }

    /// <summary>Hides one occurrence.</summary>
    public void RemoveTmp(string strIn)
    {
        if (IsNewTo(listDelTmp, strIn)) listDelTmp.Add(strIn);
    }

    bool IsNewTo(List<string> changes, string entry) => listFromFile != null && !string.IsNullOrEmpty(entry) && !changes.Contains(entry);

    public void ClearTmp()
    {
        listAddTmp.Clear();
        listDelTmp.Clear();
    }

    /// <summary>Does nothing: temporary changes end with the process.</summary>
    public void Save() { }
}
