/*
 * Keeps suggestions with their replies, and serves them to the role that wrote them. Start takes
 * the remembered list, then hooks packets, entering and the answer command to it. Answer marks a
 * suggestion unread and notifies its author if that role is playing; TellUnread runs again
 * whenever a role enters, for those who were away. OnPacket stores new suggestions, sends the list
 * and notes what has been read.
 */
using System.Globalization;
using System.Text.Json;

namespace Peers;

/// <summary>Takes players' suggestions, and hands them the replies of customer service.</summary>
public sealed class FeedbackService : Service
{
    const byte SubId = 91, ListPart = 8, Unread = 9, Result = 10;
    const int Submit = 5, AskList = 6, MarkRead = 7, Accepted = 1, TooSoon = 4, LongestPart = 800;

    static readonly TimeSpan Pause = TimeSpan.FromMinutes(3);

    public sealed record Reply(string Text, DateTimeOffset Time);

    public sealed record Suggestion(string Id, int Role, string Text, DateTimeOffset Time, List<Reply> Replies)
    {
        /// <summary>
        /// True at first because there is no reply to read yet; Answer sets it to false, and
        /// MarkRead back to true.
        /// </summary>
        public bool IsRead { get; set; } = true;
    }

    public List<Suggestion> Suggestions { get; private set; } = null!;

    protected override void Start()
    {
        Suggestions = Remember<List<Suggestion>>("feedback");
        Game.Features.Add(87, OnPacket);
        Game.Entered += TellUnread;
        Game.Commands["answer"] = new("TEXT: customer service answers your last suggestion", (session, words) =>
        {
            if (Of(session).LastOrDefault() is not { } last) return "you have sent none";

            Answer(last, string.Join(' ', words), Now.ToLocalTime());
            return "answered";
        });
    }

    IEnumerable<Suggestion> Of(Session session) => Suggestions.Where(suggestion => suggestion.Role == session.Role);

    public void Answer(Suggestion suggestion, string text, DateTimeOffset time) => Servers.Memory.Change(() =>
    {
        suggestion.Replies.Add(new Reply(text, time));
        suggestion.IsRead = false;
        foreach (Session session in Game.Players.Where(player => player.Role == suggestion.Role)) TellUnread(session);
    });

    void TellUnread(Session session)
    {
        if (Of(session).Any(suggestion => !suggestion.IsRead)) session.Send(PacketWriter.Public(SubId, Unread));
    }

    void OnPacket(Session session, PacketReader packet)
    {
        if (session.Role == 0) return;

        switch (packet.Integer(1))
        {
            case Submit:
                packet.Integer(1);    // its type
                // Three minutes must pass between a role's accepted suggestions: after 2:59 the
                // next gets TooSoon, after 3:00 it is taken. A refused one isn't stored, so it
                // doesn't prolong the wait.
                bool tooSoon = Of(session).Any(earlier => Now - earlier.Time < Pause);
                // The id is the count plus one, so ids stay unique only as long as nothing is
                // removed from the list.
                if (!tooSoon) Suggestions.Add(new Suggestion($"{Suggestions.Count + 1}", session.Role, packet.LongText(2), Now.ToLocalTime(), []));
                session.Send(PacketWriter.Public(SubId, Result).Integer(tooSoon ? TooSoon : Accepted, 4));
                break;
            case AskList:
                SendList(session);
                break;
            case MarkRead:
                string id = packet.LongText(1);
                // The search covers the role's own suggestions, so the id of another role's has no
                // effect.
                Of(session).FirstOrDefault(suggestion => suggestion.Id == id)?.IsRead = true;
                break;
        }
    }

    /// <summary>The newest first. The JSON is all ASCII, so it can be cut anywhere.</summary>
    void SendList(Session session)
    {
        char[][] parts = [.. JsonSerializer.Serialize(Of(session).Reverse().Select(suggestion => new
        {
            id = suggestion.Id,
            body = suggestion.Text,
            time = Written(suggestion.Time),
            isRead = suggestion.IsRead,
            replys = suggestion.Replies.Select(reply => new { replyBody = reply.Text, replyTime = Written(reply.Time) }),
        })).Chunk(LongestPart)];
        // This compares references, so the last array alone gets flag 1, even if two parts hold
        // equal text. 2000 characters go as 800, 800 and 400 with flags 0, 0 and 1; an empty list
        // is still one part, "[]".
        foreach (char[] part in parts) session.Send(PacketWriter.Public(SubId, ListPart).Integer(part == parts[^1] ? 1 : 0, 1).LongText(new string(part), 2));
    }

    static string Written(DateTimeOffset time) => time.ToString("s", CultureInfo.InvariantCulture);
}
