using System.Security.Cryptography;

namespace Peers;

/// <summary>The push channel, which gives each phone a token, and the game server's list of whose token is which.</summary>
public sealed class PushService : Service
{
    sealed class State
    {
        public Dictionary<string, string> ByPhone { get; set; } = [];
        public Dictionary<int, string> ByRole { get; set; } = [];
    }

    State _tokens = null!;

    /// <summary>Makes the token of a phone that has none.</summary>
    public Func<string> NewToken { get; set; } = () => RandomNumberGenerator.GetHexString(48);

    protected override void Start()
    {
        _tokens = Remember<State>("push");
        Web.On(CarrierService.Host + "/push/register", call => WebAnswer.Text(Secret(TokenOf(call["device"]))));
        Game.Features.Add(25, (session, packet) =>
        {
            if (packet.Integer(1) == 1 && session.Role != 0) _tokens.ByRole[session.Role] = packet.LongText(1);
        });
        Game.Commands["push"] = new("TITLE TEXT: pushes a notification to your phone", (session, words) =>
            Push(session.Role, words.FirstOrDefault("通知"), string.Join(' ', words.Skip(1))) ? "pushed" : "your phone has told no token");
    }

    string TokenOf(string phone) => _tokens.ByPhone.TryGetValue(phone, out string? known) ? known : _tokens.ByPhone[phone] = NewToken();

    /// <summary>False if the role's phone has never told its token. A silent one reaches the game, but shows no banner.</summary>
    public bool Push(int role, string title, string text, bool silent = false)
    {
        if (_tokens.ByPhone.FirstOrDefault(each => each.Value == _tokens.ByRole.GetValueOrDefault(role)).Key is not { } phone) return false;

        Servers.Get<CarrierService>().Push(phone, title, text, silent);
        return true;
    }
}
