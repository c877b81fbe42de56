namespace VTPublic.XQ.International;

public static class Misc
{
    /// <summary>Marks a text of the code that players read, so that it can be found for the tables. It is translated where it is shown.</summary>
    public static string ScanToken(string key) => key;

    /// <summary>The text for a key as the code writes it, line breaks included; without one, the key.</summary>
    public static string GetPubLan(string key)
    {
        if (string.IsNullOrEmpty(key)) return key;

        string escaped = Converter.Process(key);
        string text = TranslatorManager.Instance.GetTranslation(escaped, true);
        return ReferenceEquals(text, escaped) ? key : Converter.ReverseProcess(text);
    }
}
