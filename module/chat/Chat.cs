using Engine;
using VTPublic.Emote;
using VTPublic.XQ;

namespace Q7B3;

/// <param name="Kind">Says what the text means.</param>
/// <param name="Sent">As it came, which may be anything.</param>
/// <param name="Luck">Decides the games of chance in it, for all who read it.</param>
public sealed record ChatLine(int Sender, string Name, ChatKind Kind, string Sent, int Luck)
{
    string? _text;

    /// <summary>Not read before somebody looks: of a flood of lines, few are ever seen.</summary>
    public string Text => _text ??= Kind.Read(Sent);

    public bool IsOwn => Sender == Player.Role.Id;

    /// <summary>When it came, in Unix seconds.</summary>
    public int Time { get; } = (int)Clock.Wall.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>It has stood in the chat before.</summary>
    public bool WasRead { get; set; }
}

/// <summary>The chat of all who play. The server sends each line to everybody, its sender included.</summary>
public class Chat : Feature
{
    const int Command = 120;

    public const int LinesKept = 50;

    /// <summary>A feature with lines of its own adds their kind in its Init.</summary>
    public static List<ChatKind> Kinds { get; } = [TypedLine.Kind];

    /// <summary>Runs for a tap on another player's line, with the empty place beside its bubble.</summary>
    public static event Action<ChatLine, Transform>? LineTapped;

    /// <summary>The oldest first.</summary>
    public static List<ChatLine> Lines { get; } = [];

    /// <summary>How many have come, with those that are no longer kept.</summary>
    public static int Count { get; private set; }

    public override void Init()
    {
        GameConnection.Commands.Add(Command, OnLine);
        Hall.OnOpen(hall => hall.Add("UI/Prefabs/Chat/ChatBar").AddComponent<ChatBar>());
    }

    public override void OnEntered() => ParseEmote.Instance.InitRes();

    public override void OnLeft() => Lines.Clear();

    /// <summary>Sends what the player has typed. False if it was not sent, and he should keep it.</summary>
    public static bool Say(string typed) => Mask(typed) is { } masked && Send(TypedLine.Kind, masked);

    /// <summary>The text as others may read it; null if it must not be sent at all.</summary>
    static string? Mask(string typed)
    {
        // A row of emotes would pass for a long number, so the filter sees a private character for each
        List<int> emotes = ParseEmote.Instance.ParseEmoteByTxt(typed);
        foreach (int id in emotes) typed = typed.Replace(EmoteItem.TagOf(id), StandInFor(id));
        if (Words.Vet(typed, group: true) is not { } masked) return null;

        foreach (int id in emotes) masked = masked.Replace(StandInFor(id), EmoteItem.TagOf(id));
        return masked;
    }

    static string StandInFor(int emote) => char.ConvertFromUtf32(0xE000 + emote);

    /// <summary>False if it can't be sent now, or at all.</summary>
    public static bool Send(ChatKind kind, string text)
    {
        var wireText = new WireText("chat line", text, 2);
        if (GameConnection.Net is not { } net || !GameLogin.IsIn || !WireText.Fit(wireText)) return false;

        net.PacketPrepare(Command);
        net.PacketAddI(kind.Id, 1);
        net.PacketAddText(wireText);
        net.PacketSend();
        return true;
    }

    static void OnLine(NetInterface net)
    {
        int sender = net.UnpackInt(4);
        string name = net.UnpackText(1);
        int kind = net.UnpackInt(1);
        string text = net.UnpackText(2);
        int luck = net.UnpackInt(4);
        if (luck == 0) luck = App.Random.Next();        // the server leaves it to each reader

        if (string.IsNullOrWhiteSpace(text)) return;

        foreach (ChatKind known in Kinds)       // a newer game may have more
            if (known.Id == kind) Add(new ChatLine(sender, name, known, text, luck));
    }

    static void Add(ChatLine line)
    {
        if (Lines.Count == LinesKept) Lines.RemoveAt(0);
        Lines.Add(line);
        Count++;
    }

    internal static void Tap(ChatLine line, Transform beside) => LineTapped?.Invoke(line, beside);
}
