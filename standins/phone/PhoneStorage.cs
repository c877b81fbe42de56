using Engine;

namespace StandIns;

/// <summary>
/// What a phone keeps outside the game's own folder: it stays when the game is removed. Each data folder has its own beside it,
/// with ".phone" behind its name.
/// </summary>
public static class PhoneStorage
{
    public static string Root => App.Options.PersistentFolder + ".phone";

    /// <summary>The storage that all apps share.</summary>
    public static string Shared => Path.Combine(Root, "storage/emulated/0");

    /// <summary>The game's folder in the shared storage.</summary>
    internal static string AppFiles => Path.Combine(Shared, "Android/data", App.Options.Identifier == "" ? "game" : App.Options.Identifier, "files");

    /// <summary>A new file in a folder of the shared storage.</summary>
    /// <param name="pattern">Its name, with {0} for the first free number.</param>
    internal static void Add(string folder, string pattern, byte[] content)
    {
        folder = Directory.CreateDirectory(Path.Combine(Shared, folder)).FullName;
        File.WriteAllBytes(Enumerable.Range(1, int.MaxValue).Select(number => Path.Combine(folder, string.Format(null, pattern, number))).First(path => !File.Exists(path)), content);
    }
}
