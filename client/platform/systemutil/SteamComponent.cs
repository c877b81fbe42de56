using Engine;

/// <summary>Where the logic keeps the lobby of the desktop store.</summary>
public class SteamComponent : Component
{
    public static long RoomID;
    public static bool AlreadyLogin;
    public static string RoomKey = "";
}

/// <summary>The lobby calls of the desktop store. The logic makes them on every platform; this build has no such store.</summary>
public static class SteamIndirectCall
{
    public static bool IsSteamPlatmform() => false;

    public static void ActivateGameOverlayInviteDialog() { }

    public static void CreateLobby() { }

    public static void LeaveLobby() { }

    public static void JoinLobbyByLobbyID() { }
}
