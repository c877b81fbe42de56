using System.Text;
using Engine;
using Q7B3.Res;

namespace Packer;

/// <summary>A file of the content folder that becomes an asset, or a folder that becomes an atlas.</summary>
sealed record ContentFile(string Source, string Path, string Ending)
{
    /// <summary>Of a file that is only a part of its source.</summary>
    internal byte[]? Made { get; init; }

    internal byte[] Read() => Made ?? File.ReadAllBytes(Source);
}

/// <summary>An asset that texts may name. A sprite of an atlas is found by its own path.</summary>
sealed class ContentAsset(string path, AssetKind kind, ContentBundle bundle, string atlas = "") : AssetEntry(path, kind)
{
    internal ContentBundle Bundle { get; } = bundle;
    internal string Atlas { get; } = atlas;
}

/// <summary>A bundle in the making.</summary>
sealed class ContentBundle(string name)
{
    internal const string BuiltInName = "builtin";

    internal string Name { get; } = name;
    internal List<ContentFile> Files { get; } = [];
    internal AssetIndex<ContentAsset> Assets { get; } = new();

    internal string FileName =>
        Name == BuiltInName ? AssetFrame.BuiltInFile : ResUtility.GetABPath(ResUtility.String2MD5(Name) + ResDefine.abSuffix);

    /// <summary>The texts of templates and scenes, with their blocks laid in.</summary>
    internal Dictionary<ContentFile, string> Laid { get; } = [];

    internal Dictionary<(string Name, string Type), OutsideAsset> Outside { get; } = [];

    /// <summary>The bundles that must be open beside this one.</summary>
    internal HashSet<ContentBundle> Needs { get; } = [];

    /// <summary>Those that the needed ones need, too.</summary>
    internal IEnumerable<ContentBundle> AllNeeds()
    {
        HashSet<ContentBundle> all = [];
        Stack<ContentBundle> open = new([this]);
        while (open.TryPop(out ContentBundle? bundle))
        {
            foreach (ContentBundle needed in bundle.Needs.Where(all.Add)) open.Push(needed);
        }

        return all.Where(b => b != this).OrderBy(b => b.Name, StringComparer.Ordinal);
    }

    internal byte[] Pack(Faults faults)
    {
        Dictionary<string, byte[]> entries = [];
        foreach (ContentFile file in Files)
        {
            if (file.Ending == AtlasPacker.Ending) AtlasPacker.Pack(file, entries, faults);
            else entries[file.Path + file.Ending] = Laid.TryGetValue(file, out string? text) ? Encoding.UTF8.GetBytes(text) : file.Read();
        }

        if (Outside.Count > 0) entries[OutsideAsset.ListName] = Encoding.UTF8.GetBytes(OutsideAsset.WriteList(Outside.OrderBy(o => o.Key)));

        bool compress = !ResDefine.GetPackABConfig().Find(r => Name.StartsWith(r.dirName, StringComparison.Ordinal)).uncompressed;
        return ZipWriter.Write(Name, entries, compress);
    }
}
