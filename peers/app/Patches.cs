using System.Globalization;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Peers;

/// <summary>
/// The folder of a patch server: update.txt says what is offered, and a folder for each patch version holds its files and
/// their list, patch.txt. Whoever wants to change an offer edits update.txt.
/// </summary>
public static class Patches
{
    internal const string Descriptor = "update.txt";

    /// <summary>Stands in update.txt for the address of the server that sends it.</summary>
    const string Server = "{server}";

    const string FirstOffer = $"""
        [Setting]
        AppVersion=1.0.0
        PatchVersion=0
        UpdateInfoUrl={Server}/{Descriptor}
        PatchInfoUrl={Server}
        BundleUrl={Server}/q7b3.apk

        """;

    /// <param name="server">The address under which the game knows the server.</param>
    internal static string ReadOffer(string patches, string server)
    {
        string file = Path.Combine(patches, Descriptor);
        return (File.Exists(file) ? File.ReadAllText(file) : FirstOffer).Replace(Server, server);
    }

    const string List = "patch.txt";

    /// <summary>The game keeps its own copy of the first, and opens the last only where it was packaged.</summary>
    static readonly string[] NeverPatched = ["update.ini", List, "builtin.assetbundle"];

    /// <summary>Offers the files of a folder, as the packer builds it, as the next patch. Returns its version.</summary>
    public static int Publish(string folder, string patches)
    {
        Directory.CreateDirectory(patches);
        int version = 1 + Directory.GetDirectories(patches).Select(old => int.TryParse(Path.GetFileName(old), out int number) ? number : 0).Append(0).Max();
        string target = Path.Combine(patches, version.ToString(CultureInfo.InvariantCulture));
        var list = new List<string> { "[MD5|Size]" };
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string name = Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (NeverPatched.Contains(name)) continue;

            byte[] content = File.ReadAllBytes(file);
            list.Add($"{name}={Convert.ToHexString(MD5.HashData(content))}|{content.Length}");
            string copy = Path.Combine(target, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.WriteAllBytes(copy, content);
        }
        Directory.CreateDirectory(target);
        File.WriteAllLines(Path.Combine(target, List), list);
        Offer(patches, version, folder);
        return version;
    }

    static void Offer(string patches, int version, string folder)
    {
        string file = Path.Combine(patches, Descriptor), packaged = Path.Combine(folder, "update.ini");
        string offer = File.Exists(file) ? File.ReadAllText(file) : FirstOffer;
        if (File.Exists(packaged)) offer = Set(offer, "AppVersion", Regex.Match(File.ReadAllText(packaged), @"^AppVersion=(\S*)", RegexOptions.Multiline).Groups[1].Value);
        WholeFile.Write(file, Set(offer, "PatchVersion", version.ToString(CultureInfo.InvariantCulture)));    // a server may be reading it
    }

    static string Set(string offer, string key, string value) => Regex.Replace(offer, $"^{key}=.*$", $"{key}={value}", RegexOptions.Multiline);
}
