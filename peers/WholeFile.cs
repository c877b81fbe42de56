using System.Text;

namespace Peers;

/// <summary>Written beside their place and moved there, so that neither a reader nor a crash meets half of one.</summary>
static class WholeFile
{
    internal static void Write(string path, byte[] content)
    {
        File.WriteAllBytes(path + ".new", content);
        File.Move(path + ".new", path, overwrite: true);
    }

    internal static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));
}
