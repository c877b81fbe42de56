using Engine;

namespace Packer;

/// <summary>Makes the packaged files of a content folder. After a fault nothing is written.</summary>
static class Packing
{
    internal static IReadOnlyList<string> Check(string folder)
    {
        var faults = new Faults();
        new Content(folder, faults).Check();
        return faults.Texts;
    }

    /// <summary>Tells the faults, and which files are new or others than before.</summary>
    internal static IReadOnlyList<string> Build(string folder, string into, out IReadOnlyList<string> written)
    {
        written = [];
        var faults = new Faults();
        var content = new Content(folder, faults);
        content.Check();
        if (faults.Texts.Count > 0) return faults.Texts;

        SortedDictionary<string, byte[]> files = content.Pack();
        if (faults.Texts.Count > 0) return faults.Texts;

        files[PatchList.FileName] = PatchList.Of(files);
        written = WriteChanged(files, into);
        return [];
    }

    static List<string> WriteChanged(SortedDictionary<string, byte[]> files, string into)
    {
        foreach (string old in PatchList.Read(into).Keys)
        {
            if (!files.ContainsKey(old)) File.Delete(Path.Combine(into, old));
        }

        List<string> written = [];
        foreach ((string name, byte[] bytes) in files)
        {
            string path = Path.Combine(into, name);
            if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)) continue;

            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            Disk.Replace(path, bytes);    // a game that runs keeps the old one
            written.Add(name);
        }

        return written;
    }
}
