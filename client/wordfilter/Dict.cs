namespace VTPublic.WordsCheck;

/// <summary>Character tables.</summary>
public static class Dict
{
    internal const char FirstHan = '\u4e00', LastHan = '\u9fa5';

    /// <summary>The form of each character from U+4E00 to U+9FA5, in order.</summary>
    public static readonly string Simplified = ReadForms("simplified.txt"), Traditional = ReadForms("traditional.txt");

    /// <summary>Numerals; <see cref="nums2"/> has the digit of each.</summary>
    public const string nums1 = "⓪①②③④⑤⑥⑦⑧⑨⑴⑵⑶⑷⑸⑹⑺⑻⑼⒈⒉⒊⒋⒌⒍⒎⒏⒐❶❷❸❹❺❻❼❽❾➀➁➂➃➄➅➆➇➈➊➋➌➍➎➏➐➑➒㈠㈡㈢㈣㈤㈥㈦㈧㈨㊀㊁㊂㊃㊄㊅㊆㊇㊈一二三四五六七八九零壹贰叁肆伍陆柒捌玖";
    public const string nums2 = "0" + Nine + Nine + Nine + Nine + Nine + Nine + Nine + Nine + Nine + "0" + Nine;
    const string Nine = "123456789";

    static string ReadForms(string table)
    {
        char[] forms = [.. Enumerable.Range(FirstHan, LastHan - FirstHan + 1).Select(code => (char)code)];
        using var reader = new StreamReader(typeof(Dict).Assembly.GetManifestResourceStream(table)!);
        while (reader.ReadLine() is [char han, char form]) forms[han - FirstHan] = form;
        return new string(forms);
    }
}
