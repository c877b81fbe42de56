using System.Globalization;
using Engine;

namespace VTPublic.RenameUI;

public static class NameGenerateConfig
{
    public const bool IsShenhe = true;
}

/// <summary>Random names: draws a pattern by its weight, then a value for each of its parts.</summary>
public class NameGenerate
{
    /// <param name="strCompose">Keys of parts: "A+B".</param>
    /// <param name="len">As the table has it; the draw does not ask.</param>
    /// <param name="weightBegin">The weights of all rows before it.</param>
    public record struct NameWeight(string strCompose, int len, int weight, int weightBegin);

    public const int MaxTryTimes = 50;

    public static string packageName = "com.vantor.namegenerate", geneNameTxt = "GeneName.txt", nameWeightTxt = "NameWeight.txt";

    /// <summary>Without it every name will do.</summary>
    public Func<string, bool>? funIsNameValid;

    /// <summary>The values of each part. None until the tables have been read.</summary>
    public Dictionary<string, List<string>>? DicTypeNames;

    public readonly List<NameWeight> listNameWeight = [];
    public int maxWeight;

    /// <summary>"" if all tries are refused.</summary>
    public string GenerateName()
    {
        for (int tries = 0; tries < MaxTryTimes; tries++)
        {
            string name = GenerateNameRaw();
            if (funIsNameValid?.Invoke(name) != false) return name;
        }
        return "";
    }

    public string GenerateNameRaw()
    {
        Init();
        return listNameWeight.Count == 0 ? "" : string.Concat(listNameWeight[GetWeighIndex(App.Random.Next(maxWeight))].strCompose.Split('+').Select(DrawPart));
    }

    /// <summary>The row whose share of the weights holds the number.</summary>
    public int GetWeighIndex(int val) =>
        listNameWeight.FindIndex(row => row.weightBegin <= val && val < row.weightBegin + row.weight) is >= 0 and int found ? found : listNameWeight.Count - 1;

    string DrawPart(string key)
    {
        if (DicTypeNames!.TryGetValue(key, out List<string>? values)) return values.Count == 0 ? "" : values[App.Random.Next(values.Count)];

        EngineLog.LogError("GenerateNameRaw not find key " + key);
        return "";
    }

    public void Init()
    {
        if (DicTypeNames != null) return;

        ReadNameTxt();
        ReadNameWeight();
    }

    /// <summary>A column for each part, with its key on top. Tabs stand between the cells.</summary>
    public void ReadNameTxt()
    {
        string[][] rows = Array.ConvertAll(PubABManager.LoadTxtAllLines(packageName, geneNameTxt), line => line.Split('\t'));
        DicTypeNames = [];
        foreach ((int column, string key) in (rows.FirstOrDefault() ?? []).Index())
            DicTypeNames[key] = [.. rows.Skip(1).Where(cells => column < cells.Length && cells[column] != "").Select(cells => cells[column])];
    }

    /// <summary>Below a heading, a row for each pattern: number, pattern, length, example, weight.</summary>
    public void ReadNameWeight()
    {
        maxWeight = 0;
        listNameWeight.Clear();
        foreach (string line in PubABManager.LoadTxtAllLines(packageName, nameWeightTxt).Skip(1))
        {
            if (line.Split('\t', StringSplitOptions.RemoveEmptyEntries) is not [_, var pattern, var lengthCell, _, var weightCell, ..]) continue;

            if (int.TryParse(lengthCell, CultureInfo.InvariantCulture, out int length) && int.TryParse(weightCell, CultureInfo.InvariantCulture, out int weight) && weight >= 0)
            {
                listNameWeight.Add(new NameWeight(pattern, length, weight, maxWeight));
                maxWeight += weight;
            }
            else EngineLog.LogErrorFormat("{0}: no length or weight in \"{1}\"", nameWeightTxt, line);
        }
    }
}
