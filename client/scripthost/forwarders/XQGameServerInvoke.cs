namespace VTPublic;

public static class XQGameServerInvoke
{
    /// <summary>Makes one of the objects through which the module's certificates talk to the game server.</summary>
    public static object? NewXQGameServerClass(string clsName) => PubScriptHostManager.GetModuleInstance("VTHFPublic.XQ.Cert.GameServer." + clsName, []);
}
