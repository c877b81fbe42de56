using Engine;
using Peers;
using VTPublic.VTNet;

namespace ClientTests;

/// <summary>A client and a server that talk over a real socket.</summary>
public abstract class ConnectionTest : RunningClient
{
    protected GameServer Server { get; } = new();

    /// <summary>What the handlers of <see cref="NewClient"/> were told. A packet stands as its bytes.</summary>
    protected List<string> Events { get; } = [];

    /// <summary>Not yet connected.</summary>
    protected NetClient NewClient()
    {
        var client = new SceneObject("Net").AddComponent<NetClient>();
        client.SetServerCommandHandler(command => Events.Add($"{command:x2}{Convert.ToHexStringLower(client.UnpackBinaryString(0)!)}"));
        client.SetConnectFailHandler(() => Events.Add("failed"));
        client.SetDisconnectHandler(() => Events.Add("ended"));
        return client;
    }

    /// <summary>Up to the server's hello, which <see cref="Events"/> leaves out.</summary>
    protected Session Connect(NetClient client)
    {
        client.Connect("127.0.0.1", Server.Port);
        StepUntil(() => Events.Count > 0);
        Assert.StartsWith("d1e001", Events[0], StringComparison.Ordinal);
        Events.Clear();
        return Server.Sessions[^1];
    }

    /// <summary>Packets as they go over the line.</summary>
    protected static byte[] Frames(params string[] packets) =>
        [.. packets.Select(Convert.FromHexString).SelectMany(packet => (byte[])[.. BitConverter.GetBytes(packet.Length), .. packet])];

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
    }
}
