using System.Text;

namespace VTPublic.GamePlatform;

/// <summary>Puts a record together, field by field.</summary>
public interface IBigDataBuilder
{
    void PushData(string? data);
    void AddRawData(string? data);
    void AddPairData(string key, string? value);
    void Clear();
    string String();
}

public class BigDataBuilder : IBigDataBuilder
{
    string? SingleSep, MultSep, PairSep;
    readonly StringBuilder builder = new();

    public BigDataBuilder() => (SingleSep, MultSep, PairSep) = ("\t", ",", ":");

    /// <summary>Nothing stands between or inside pairs.</summary>
    public BigDataBuilder(string singleSep) => SingleSep = singleSep;

    /// <summary>Between fields.</summary>
    public void SetSingleSep(string sep) => SingleSep = sep;

    /// <summary>Between pairs.</summary>
    public void SetMultSep(string sep) => MultSep = sep;

    /// <summary>Between a key and its value.</summary>
    public void SetPairSep(string sep) => PairSep = sep;

    public void PushData(string? data) => Behind(SingleSep).Append(data);

    public void AddPairData(string key, string? value) => Behind(MultSep).Append(key).Append(PairSep).Append(value);

    StringBuilder Behind(string? separator) => builder.Length > 0 ? builder.Append(separator) : builder;

    public void AddRawData(string? data) => builder.Append(data);

    public void Clear() => builder.Clear();

    public string String() => builder.ToString();
}

/// <summary>For records of outfits, whose keys begin with the outfit's number.</summary>
public class DressBigDataBuilder : BigDataBuilder
{
    string tempKey = "";

    public void SetDressTempKey(int index) => tempKey = $"dress{index}_";

    public void AddDressPairData(string key, string? value) => AddPairData(tempKey + key, value);

    public void AddSkillCastPairData(int index, string key, string? value) => AddPairData($"{tempKey}skill{index}_{key}", value);
}
