using VTPublic.WordsCheck;

namespace VTPublic.RenameUI;

/// <summary>The module's renaming.</summary>
public static class RenameInvoke
{
    const string HotFixClass = "VTHFPublic.RenameUI.RenameInvoke";

    public static void SendAskRename() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SendAskRename");

    public static void SetProtocol() => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetProtocol");

    public static string? GetNameErrorCode(NAME_ERROR iErr) => PubScriptHostManager.InvokeStaticMethod<string?>(HotFixClass, "GetNameErrorCode", [iErr]);

    public static void SetActSetPlayerName(Action<string> actSetPlayerName) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetActSetPlayerName", [actSetPlayerName]);

    public static void SetActNameChanged(Action actNameChanged) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetActNameChanged", [actNameChanged]);

    public static void SetActNamePanelClose(Action actNamePanelClose) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetActNamePanelClose", [actNamePanelClose]);

    public static void SetActOnAskrenameRsp(Action<int, uint> actOnAskrenameRsp) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetActOnAskrenameRsp", [actOnAskrenameRsp]);

    public static void SetActOnRenameRsp(Action<int> actOnRenameRsp) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetActOnRenameRsp", [actOnRenameRsp]);

    public static void SetActOnLoginrenameRsp(Action<string> actOnLoginrenameRsp) =>
        PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetActOnLoginrenameRsp", [actOnLoginrenameRsp]);

    public static void SetPlayerID(int iPlayerID) => PubScriptHostManager.InvokeStaticMethod(HotFixClass, "SetPlayerID", [iPlayerID]);
}

/// <summary>The module's random names.</summary>
public static class NameGenerateInvoke
{
    public static string? CreateName() => PubScriptHostManager.InvokeStaticMethod<string?>("VTHFPublic.RenameUI.NameGenerateHFInvoke", "CreateNameHF", []);
}
