namespace VTPublic.XQ;

/// <summary>The connection object that the game logic registers, from which a <see cref="VTNetClient"/> takes its component.</summary>
public class XQInterfaceMgr : Singleton<XQInterfaceMgr>
{
    object? netInstance;

    public void SetNetInstance<T>(T tempNetInstance) => netInstance = tempNetInstance;

    public object? GetNetInstance() => netInstance;
}
