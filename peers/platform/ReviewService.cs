namespace Peers;

/// <summary>Tells which version a store is reviewing: to the client's probe, and on the game connection.</summary>
public sealed class ReviewService : Service
{
    /// <summary>"0" for none.</summary>
    public string Probed { get; set; } = "0";

    /// <summary>What the game server takes for it, which has the last word; null for none.</summary>
    public string? UnderReview { get; set; }

    protected override void Start()
    {
        Web.On("/review/version", _ => WebAnswer.Json(new { Version = Probed }));
        Web.On("/ios_stable/update.txt", _ => WebAnswer.Text($"[Setting]\nAprl={UnderReview != null}\n"));
        Game.Features.Add(101, (session, packet) =>
        {
            if (packet.Integer(1) == 1) session.Send(PacketWriter.Public(101, 1).Integer(packet.LongText(1) == UnderReview ? 1 : 0, 1));
        });
        Game.Commands["review"] = new("[VERSION]: puts this version under review, or none", (_, words) =>
        {
            UnderReview = words.FirstOrDefault();
            Probed = UnderReview ?? "0";
            return "under review: " + (UnderReview ?? "none");
        });
    }
}
