using System.Security.Cryptography;
using System.Text;
using Engine;
using VTPublic;

namespace Packer;

/// <summary>The list of all packaged files by which the client finds out what a patch has changed.</summary>
static class PatchList
{
    internal const string FileName = "patch.txt";
    const string Section = "MD5|Size";

    /// <summary>The client keeps its own copy of the first, and opens the second only where it was packaged.</summary>
    static readonly string[] NeverPatched = ["update.ini", AssetFrame.BuiltInFile];

    internal static byte[] Of(SortedDictionary<string, byte[]> files)
    {
        var text = new StringBuilder($"[{Section}]\n");
        foreach ((string name, byte[] bytes) in files)
        {
            if (!NeverPatched.Contains(name)) text.Append($"{name}={Convert.ToHexString(MD5.HashData(bytes))}|{bytes.Length}\n");
        }

        return Encoding.UTF8.GetBytes(text.ToString());
    }

    internal static IniSection Read(string folder)
    {
        var list = new IniFile();
        string path = Path.Combine(folder, FileName);
        if (File.Exists(path)) list.Load(path);
        return list[Section];
    }

    /// <summary>Lays out the new list and the files that differ. The server offers them in a folder named for the patch version.</summary>
    internal static int WritePatch(string old, string now, string into)
    {
        IniSection before = Read(old);
        string[] changed = [FileName, .. from entry in Read(now) where entry.Value.Value != before[entry.Key].Value select entry.Key];
        foreach (string name in changed)
        {
            string path = Path.Combine(into, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.Copy(Path.Combine(now, name), path, overwrite: true);
        }

        return changed.Length - 1;
    }
}
