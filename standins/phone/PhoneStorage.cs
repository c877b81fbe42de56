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
    /// <inheritdoc cref="Disk.Add"/>
    internal static void Add(string folder, string pattern, byte[] content) => Disk.Add(Path.Combine(Shared, folder), pattern, content);
}
