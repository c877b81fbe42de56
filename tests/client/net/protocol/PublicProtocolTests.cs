/*
 * Plays public-protocol frames through a test session and checks that a message type keeps its
 * first handler until it is unregistered, after which another can take its place.
 */
using VTPublic.VTNet;

namespace ClientTests;

public sealed class PublicProtocolTests : ConnectionTest
{
    [Fact]
    public void First_handler_of_a_feature_gets_its_packets()
    {
        NetClient client = NewClient();
        var session = Connect(client);
        var net = new VTNetClient { NetObj = client };
        var protocol = XQPublicProtocol.Instance;
        protocol.RegisterMsgHandler(XQPublicMsgType.GS2C_RENAME, packet => Events.Add("first " + packet.UnpackInt(1)));
        protocol.RegisterMsgHandler(XQPublicMsgType.GS2C_RENAME, _ => Events.Add("second"));
        Assert.Contains("Log: 重复的网络事件监听, id=GS2C_RENAME", Logged);

        client.ClearServerCommandHandler();
        client.SetServerCommandHandler(_ => protocol.GS2CPublic(net));
        // The 0x54 frame carries 5 to the first handler. The types 0x7 and 0xe0 have no handler
        // here and are logged by number; waiting for the last of them means that the two before it
        // were handled.
        session.SendNaked(Frames("d15405", "d10705", "d1e0"));
        StepUntil(() => Logged.Contains("Log: GS2C：0xe0"));
        Assert.Contains("Log: GS2C：0x7", Logged);

        protocol.UnRegisterMsgHandler(XQPublicMsgType.GS2C_RENAME);
        protocol.UnRegisterMsgHandler(XQPublicMsgType.GS2C_RENAME);
        protocol.RegisterMsgHandler(XQPublicMsgType.GS2C_RENAME, _ => Events.Add("third"));
        session.SendNaked(Frames("d154"));
        StepUntil(() => Events.Count == 2);
        Assert.Equal(["first 5", "third"], Events);
    }
}
