namespace VTPublic.XQ.International;

/// <summary>The tables hold backslashes, line breaks and tabs as two characters each.</summary>
public static class Converter
{
    public static string Process(string input) => input.Replace("\\", "\\\\").Replace("\n", "\\n").Replace("\t", "\\t");

    public static string ReverseProcess(string input) => input.Replace("\\\\", "\\").Replace("\\n", "\n").Replace("\\t", "\t");
}
