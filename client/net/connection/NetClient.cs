using Engine;

namespace VTPublic.VTNet;

/// <summary>One connection of the socket library.</summary>
public class NetClient : Component
{
    public delegate void ServerCommandHandler(int cmd);
    public delegate void ConnectFailHandler();
    public delegate void DisconnectHandler();
}
