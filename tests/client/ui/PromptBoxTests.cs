/*
 * Sends questions from a test server to a real client over a local connection and checks the
 * dialogs they open and the answers that come back. Connect wires up the managers and the packet
 * handler, Ask writes a question and waits until its dialog can be used, and clicks on the
 * dialog's parts produce the answers collected in _answers. A separate theory checks how text
 * codes turn into rich text.
 */
using Engine;
using Peers;
using VTPublic.ConfirmPanel;
using VTPublic.UI;
using VTPublic.VTNet;
using VTPublic.XQ;

namespace ClientTests;

public sealed class PromptBoxTests : GamepadTest
{
    /// <summary>
    /// After #c, eight hex digits are taken if present, otherwise six: "FF000080a" leaves the a as
    /// text, "00FF00b" the b. Opened colours are not closed on their own, #r becomes a line break,
    /// and incomplete codes such as "#c12" stay as they are.
    /// </summary>
    [Theory]
    [InlineData("#RBad#n #cFF000080a#c00FF00b#r", "<color=red>Bad</color> <color=#FF000080>a<color=#00FF00>b\n")]
    [InlineData("#cc0ffee80", "<color=#c0ffee80>")]
    [InlineData("50% #1 #c12 #", "50% #1 #c12 #")]
    public void Codes_become_mark_up(string text, string shown) => Assert.Equal(shown, FormatConvert.ConvertText(text));

    /// <summary>
    /// Filled by the server's handler and read by the test, so both sides lock it.
    /// </summary>
    readonly List<byte[]> _answers = [];

    /// <summary>A connection to a server that notes the answers.</summary>
    Session Connect()
    {
        var server = new GameServer();
        server.Features[56] = (_, packet) =>
        {
            lock (_answers) _answers.Add([.. packet.Bytes(packet.Left)]);
        };
        var client = new SceneObject("Net").AddComponent<NetClient>();
        XQInterfaceMgr.Instance.SetNetInstance(client);
        var net = new VTNetClient();
        NetClientMgr.Instance.SetNetInstance(net);
        NetConfirmPanelMgr.CreateInstance();
        // Set before Connect, so that no packet can arrive without a handler.
        client.SetServerCommandHandler(command =>
        {
            if (command == 209) XQPublicProtocol.Instance.GS2CPublic(net);
        });
        client.Connect("127.0.0.1", server.Port);
        // The client may count as connected before the server lists the session, and Sessions[0]
        // needs the latter.
        StepUntil(() => client.IsConnected() && server.Sessions.Length > 0);
        return server.Sessions[0];
    }

    static SceneObject? Dialog => Scene.FindComponent<ConfirmPanel>()?.Owner;

    static SceneObject Part(string name) => Dialog!.Transform.Find("PanelConfirm/" + name)!.Owner;

    static void Ask(Session session, int id, string title, bool closes, params string[] captions)
    {
        var box = new PacketWriter(209, 68, 1);
        // Every caption has to follow the count written here, as the reader can tell only from it
        // how many there are.
        box.Integer(id, 4).LongText(title, 2).LongText("#R红#n队邀请你", 4).Integer(captions.Length, 1);
        foreach (string caption in captions) box.LongText(caption, 2);
        session.Send(box.Integer(0, 1).Integer(0, 4).Integer(0, 1).Integer(closes ? 1 : 0, 1));
        StepUntil(() => Dialog != null);
        Step(12);
        // Clicks are held back until no Glass is left in the scene.
        StepUntil(() => Scene.FindComponent<Glass>() == null);
    }

    [Fact]
    public void Answer_goes_back_with_the_number_of_the_question()
    {
        Session session = Connect();
        Ask(session, 7, "", false, "去", "不去", "再说");
        // An empty title is replaced by a default one, and of three captions the dialog's two
        // buttons show the first two.
        Assert.Equal(("提示", "<color=red>红</color>队邀请你"), (Part("TextTitle").GetComponent<PubText>()!.Text, Part("TextDescription").FindBelow<PubText>()!.Text));
        Assert.Equal(("去", "不去"), (Part("ButtonConfirm").FindBelow<PubText>()!.Text, Part("ButtonCancel").FindBelow<PubText>()!.Text));
        Click(Part("ButtonConfirm"));

        Ask(session, 8, "邀请", true);
        Assert.Equal((false, "确定"), (Part("ButtonCancel").Active, Part("ButtonConfirm").FindBelow<PubText>()!.Text));
        Click(Part("ButtonClose"));

        Ask(session, 9, "邀请", false, "去", "不去");
        Click(Part("ButtonCancel"));
        // Only two answers are awaited for three questions: closing question 8 by its close button
        // sends none.
        StepUntil(() => { lock (_answers) return _answers.Count == 2; });
        // The question's number comes back as four bytes, lowest first, followed by the button: 1
        // for confirm, 2 for cancel.
        Assert.Equal([[1, 7, 0, 0, 0, 1], [1, 9, 0, 0, 0, 2]], _answers);
    }

    [Fact]
    public void Flood_of_questions_opens_no_more_than_twenty()
    {
        Session session = Connect();
        // None of the dialogs is answered, so they pile up until the limit holds.
        for (int id = 0; id < 30; id++) Ask(session, id, "", false, "好");
        StepUntil(() => Logged.Any(line => line.Contains("further ones of the server are dropped", StringComparison.Ordinal)));
        Assert.Equal(20, Scene.FindComponents<ConfirmPanel>().Count);
    }
}
