namespace Peers;

/// <summary>One chat for all who play. Lines are not kept.</summary>
public sealed class ChatService : Service
{
    public const byte Command = 120;

    /// <summary>The kind of a typed line. What the text of another kind means is up to the clients.</summary>
    public const int Typed = 0;

    const int LongestTyped = 120, LongestOther = 1000;      // characters

    static readonly Role Stranger = new(9, "小羽");

    protected override void Start()
    {
        Game.GameCommands.Add(Command, OnPacket);
        Game.Commands["say"] = new("TEXT: another player says it in the chat", (_, text) =>
        {
            Say(Stranger, Typed, string.Join(' ', text));
            return "said";
        });
    }

    void OnPacket(Session session, PacketReader packet)
    {
        int kind = packet.Integer(1);
        string text = packet.LongText(2);
        if (session.Account?.Roles.Find(role => role.Id == session.Role) is { } sender) Say(sender, kind, text);
    }

    /// <summary>To the sender too. No line is so long, or has so many line feeds, that it crowds out the others.</summary>
    public void Say(Role sender, int kind, string text)
    {
        text = string.Concat(text.EnumerateRunes().Take(kind == Typed ? LongestTyped : LongestOther));
        if (kind == Typed) text = string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter)).Trim();
        if (text == "") return;

        PacketWriter line = new PacketWriter(Command).Integer(sender.Id, 4).LongText(sender.Name, 1).Integer(kind, 1).LongText(text, 2)
            .Integer(Random.Shared.Next(1, int.MaxValue), 4);       // the luck of the dice in it, the same for all
        foreach (Session player in Game.Players) player.Send(line);
    }
}
