using EngineTests;
using VTPublic.WordsCheck;

namespace ClientTests;

/// <summary>A client with the packaged lists and alphabets.</summary>
public abstract class WithWordLists() : RunningClient(options => options.PackagedFolder = PackagedContent.Folder)
{
    /// <summary>Puts entries in place of a packaged list. Those of the old mode lose their levels.</summary>
    protected static void Use(ShieldType type, IEnumerable<string> entries) =>
        ShieldInfo.Instance.UpdateFileInfo(type, [.. entries.Select(entry => Config.IsUseNewUpdate && !entry.Contains(',') ? entry + ",1" : entry)], Guid.NewGuid().ToString());

    protected static ChatCheck NewChat(string whiteFile = "")
    {
        var chat = new ChatCheck();
        chat.InitChannel(false, whiteFile, whiteFile);
        return chat;
    }

    protected static NameCheck NewNames()
    {
        var names = new NameCheck();
        names.Init("");
        return names;
    }
}
