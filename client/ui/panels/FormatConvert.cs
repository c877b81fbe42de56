/*
 * Turns short codes into mark-up in a single regex pass, so text that a replacement puts in is not
 * scanned again.
 */
using System.Text.RegularExpressions;

namespace VTPublic.UI;

/// <summary>The game server's short codes for colours and line breaks, as the mark-up of our texts.</summary>
public static partial class FormatConvert
{
    public static readonly Dictionary<string, string> NormalFormatDict = new()
    {
        ["#r"] = "\n",
        ["#n"] = "</color>",
        ["#A"] = "<color=#C8C8C8>",
        ["#B"] = "<color=blue>",
        ["#D"] = "<color=#008000>",
        ["#G"] = "<color=green>",
        ["#H"] = "<color=#008080>",
        ["#K"] = "<color=black>",
        ["#O"] = "<color=orange>",
        ["#P"] = "<color=#FF00FF>",
        ["#R"] = "<color=red>",
        ["#W"] = "<color=white>",
        ["#Y"] = "<color=yellow>",
    };

    /// <summary>
    /// Eight digits are tried before six, or #c11223344 would leave 44 behind as text. Each letter
    /// in the second set needs its key in NormalFormatDict, as the lookup throws on a missing one.
    /// </summary>
    [GeneratedRegex("#c([A-Fa-f0-9]{8}|[A-Fa-f0-9]{6})|#[rnABDGHKOPRWY]")]
    private static partial Regex Codes();

    public static string ConvertText(string strText) =>
        Codes().Replace(strText, code => code.Groups[1] is { Success: true } digits ? $"<color=#{digits}>" : NormalFormatDict[code.Value]);
}
