using Newtonsoft.Json;

namespace VTPublic;

/// <summary>Texts by name, written as one JSON object in the order in which they were added.</summary>
public class DicJs
{
    OrderedDictionary<string, string?> mDicJs = [];

    public void Clear() => mDicJs.Clear();

    public void Add(string strKey, string? strVal) => mDicJs.Add(strKey, strVal);

    /// <summary>Adds entries that are not there yet. One with another value for the same name is an error, and nothing changes.</summary>
    public void Update(IDictionary<string, string?>? mDicExt)
    {
        if (mDicExt == null) return;

        var merged = new OrderedDictionary<string, string?>(mDicJs);
        foreach (KeyValuePair<string, string?> entry in mDicExt.Except(mDicJs)) merged.Add(entry.Key, entry.Value);
        mDicJs = merged;
    }

    public string GetJson() => JsonConvert.SerializeObject(mDicJs);
}
