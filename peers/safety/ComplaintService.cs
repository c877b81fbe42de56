/*
 * Takes the reports that players send about each other, keeps the latest in remembered state, and
 * shows them through Complaints and, the last five, through a command.
 */
namespace Peers;

/// <summary>Keeps what players report of each other.</summary>
public sealed class ComplaintService : Service
{
    const int Submit = 4, AskToOpen = 5, MostKept = 1000;

    public sealed record Complaint(int From, int About, int Reason, string Arguments, string Recording, string Content);

    List<Complaint> _complaints = null!;

    public Complaint[] Complaints => Servers.Memory.Change(() => _complaints.ToArray());

    protected override void Start()
    {
        _complaints = Remember<List<Complaint>>("complaints");
        Game.Features.Add(3, OnPacket);
        Game.Commands["reports"] = new("tells the last reports of players", (_, _) =>
            string.Join('\n', _complaints.TakeLast(5).Select(each => $"{each.From} about {each.About}, reason {each.Reason}: {each.Content}").DefaultIfEmpty("none")));
    }

    void OnPacket(Session session, PacketReader packet)
    {
        int kind = packet.Integer(1), about = packet.Integer(4);
        // Without a role there is nobody to note as the sender, so such packets end here
        // unanswered.
        if (session.Role == 0) return;

        if (kind == AskToOpen) session.Send(PacketWriter.Public(64, 1).Integer(about, 4).LongText(packet.LongText(1), 1));
        if (kind != Submit) return;

        // Arguments are evaluated from left to right, so their order is that of the packet's
        // fields.
        _complaints.Add(new Complaint(session.Role, about, packet.Integer(1), packet.LongText(2), packet.LongText(2), packet.LongText(2)));
        // The 1001st report pushes out the oldest, which stands first.
        if (_complaints.Count > MostKept) _complaints.RemoveAt(0);
    }
}
