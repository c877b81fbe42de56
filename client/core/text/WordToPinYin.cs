using System.Text;
using Engine;
using Newtonsoft.Json;

namespace VTPublic;

public class WordToPinYin : Singleton<WordToPinYin>
{
    /// <summary>The readings of each character, with blanks between them, the usual one first.</summary>
    Dictionary<string, string> PinYinData = [];

    public override void Init() =>
        PinYinData = JsonConvert.DeserializeObject<Dictionary<string, string>>(PubABManager.Load<TextAsset>("com.vantor.baselogic", "word2pinyin", "txt")!.Text)!;

    /// <param name="head">Gives the first letter of each reading only.</param>
    public string WordsToPinyin(string words, bool head)
    {
        var result = new StringBuilder();
        foreach (char word in words)
        {
            if (!PinYinData.TryGetValue(word.ToString(), out string? readings) || readings == "") result.Append(word);
            else if (head) result.Append(readings[0]);
            else result.Append(readings.Split(' ')[0]);
        }
        return result.ToString();
    }
}
