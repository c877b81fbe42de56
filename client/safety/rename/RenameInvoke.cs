/*
 * Passes calls on to two classes of the module, which are found by their type names in strings.
 * Tell is used where nothing comes back, and Ask where the module returns a value, which may be
 * null.
 */
using VTPublic.WordsCheck;

namespace VTPublic.RenameUI;

/// <summary>The module's renaming.</summary>
public static class RenameInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.RenameUI.RenameInvoke");

    /// <summary>
    /// This call and the one in SetProtocol are identical, so only the name of the calling member
    /// can tell the targets apart: renaming a method here changes what is called in the module.
    /// </summary>
    public static void SendAskRename() => HotFixClass.Tell();
    public static void SetProtocol() => HotFixClass.Tell();
    public static string? GetNameErrorCode(NAME_ERROR iErr) => HotFixClass.Ask<string?>([iErr]);
    public static void SetActSetPlayerName(Action<string> actSetPlayerName) => HotFixClass.Tell([actSetPlayerName]);
    public static void SetActNameChanged(Action actNameChanged) => HotFixClass.Tell([actNameChanged]);
    public static void SetActNamePanelClose(Action actNamePanelClose) => HotFixClass.Tell([actNamePanelClose]);
    public static void SetActOnAskrenameRsp(Action<int, uint> actOnAskrenameRsp) => HotFixClass.Tell([actOnAskrenameRsp]);
    public static void SetActOnRenameRsp(Action<int> actOnRenameRsp) => HotFixClass.Tell([actOnRenameRsp]);
    public static void SetActOnLoginrenameRsp(Action<string> actOnLoginrenameRsp) => HotFixClass.Tell([actOnLoginrenameRsp]);
    public static void SetPlayerID(int iPlayerID) => HotFixClass.Tell([iPlayerID]);
}

/// <summary>The module's random names.</summary>
public static class NameGenerateInvoke
{
    static readonly ModuleClass HotFixClass = new("VTHFPublic.RenameUI.NameGenerateHFInvoke");

    /// <summary>
    /// Names its target outright, since the module's method is CreateNameHF and not CreateName; the
    /// empty list means no arguments.
    /// </summary>
    public static string? CreateName() => HotFixClass.Ask<string?>([], "CreateNameHF");
}
