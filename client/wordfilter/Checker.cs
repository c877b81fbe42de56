using System.Runtime.InteropServices;
using VTPublic.UI;
using VTPublic.XQ.International;

namespace VTPublic.WordsCheck;

/// <summary>What the checkers of chat and names share. Each follows all changes of the lists, until it is disposed or forgotten.</summary>
public abstract class Checker : IDisposable
{
    private protected Checker() => ShieldInfo.Instance.Join(this);

    public void Dispose()
    {
        ShieldInfo.Instance.Leave(this);
        GC.SuppressFinalize(this);
    }

    /// <summary>Builds it anew from the lists as they are now.</summary>
    public abstract void Refresh();

    // The server's changes in the old mode and, by level, in the new one. White files don't hold for them.

    public abstract void AddToDict(ShieldType type, List<string> words);
    public abstract void DelToDict(ShieldType type, List<string> words);
    public abstract void NewAddToDict(ShieldType type, Dictionary<string, List<string>> words);
    public abstract void NewDelToDict(ShieldType type, Dictionary<string, List<string>> words);

    /// <summary>A list with the entries of a further file, and without those of the white files.</summary>
    private protected static (List<string> Entries, List<string> White) Compose(WordsList? list, string plusFile, params ReadOnlySpan<string?> whiteFiles)
    {
        List<string> entries = [.. list?.StringList ?? []], white = [];
        CheckComon.AddToList(entries, CheckComon.ReadOwnFile(plusFile));
        foreach (string? file in whiteFiles)
        {
            List<string> allowed = CheckComon.ReadOwnFile(file);
            CheckComon.RemoveFromList(entries, allowed);
            CheckComon.AddToList(white, allowed);
        }
        return (entries, white);
    }

    readonly List<int> _banned = [];

    /// <summary>A 0 for each place of a text, in the same list each time.</summary>
    private protected List<int> NothingBanned(string text)
    {
        CollectionsMarshal.SetCount(_banned, text.Length);
        CollectionsMarshal.AsSpan(_banned).Clear();
        return _banned;
    }

    private protected static string Mask(string text, List<int> banned) => !banned.Contains(1)
        ? text
        : string.Create(text.Length, (text, banned), static (masked, given) =>
        {
            for (int i = 0; i < masked.Length; i++) masked[i] = given.banned[i] == 1 ? '*' : given.text[i];
        });

    private protected static void Prompt(string text) => TipsManager.Instance.EasyShowPrompt(Misc.ScanToken(text));
}
