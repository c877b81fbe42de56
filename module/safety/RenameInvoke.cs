/*
 * Passes rename calls on to the game and the library. Requests go through Naming, which counts the
 * awaited answers and remembers the chosen name; calling the library directly would bypass that.
 * Listeners are added with +=, so the game's own handlers keep running.
 */
using Q7B3;
using VTPublic.RenameUI;
using VTPublic.XQ.Rename;

namespace VTHFPublic.RenameUI;

/// <summary>Renaming, as the client calls it by name. Its listeners join those of the game.</summary>
public static class RenameInvoke
{
    public static void SendAskRename() => Naming.AskRename();
    public static void SetProtocol() => Naming.SendAsRename();
    public static void SetPlayerID(int role) => RenameModule.Instance.PlayerID = role;
    public static string GetNameErrorCode(VTPublic.WordsCheck.NAME_ERROR error) => NamePanel.GetNameErrorCode(error);

    /// <summary>
    /// Naming.Take replaces Player.Role before it raises Renamed, so the listener gets the new
    /// name.
    /// </summary>
    public static void SetActSetPlayerName(Action<string> call) => Naming.Renamed += () => call(Player.Role.Name);
    public static void SetActNameChanged(Action call) => Naming.Renamed += call;
    public static void SetActNamePanelClose(Action call) => NetXQRename.OnCloseRename += call;
    /// <summary>
    /// Has to come after Naming.Init, which assigns this callback with = and would drop earlier
    /// listeners.
    /// </summary>
    public static void SetActOnAskrenameRsp(Action<int, uint> call) => NetXQRename.OnAskrenameRspCallback += call;
    public static void SetActOnRenameRsp(Action<int> call) => NetXQRename.OnRenameRspCallback += call;
    public static void SetActOnLoginrenameRsp(Action<string> call) => NetXQRename.OnLoginrenameRspCallback += call;
}

public static class NameGenerateHFInvoke
{
    public static string CreateNameHF() => NameShiedlManager.Instance.CreateName();
}
