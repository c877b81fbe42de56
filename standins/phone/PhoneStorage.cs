using Engine;

namespace StandIns;

/// <summary>
/// What a phone keeps outside the game's own folder: it stays when the game is removed. Here it lies beside that folder.
/// </summary>
static class PhoneStorage
{
    internal static string Root => Path.Combine(Path.GetDirectoryName(App.Options.PersistentFolder)!, "phone");

    /// <summary>The game's folder in the storage that all apps share; four levels up is that storage's root.</summary>
    internal static string AppFiles => Path.Combine(Root, "storage/emulated/0/Android/data", App.Options.Identifier == "" ? "game" : App.Options.Identifier, "files");
}
