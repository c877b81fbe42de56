using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Peers;

/// <summary>The game services of the phones' maker: an account for each phone, and signed word of it for the game server.</summary>
public sealed class MakerService : Service
{
    static readonly TimeSpan SignatureLife = TimeSpan.FromMinutes(10);

    sealed class State
    {
        public byte[] Key { get; set; } = RandomNumberGenerator.GetBytes(32);
        public List<string> Phones { get; set; } = [];
    }

    State _state = null!;

    /// <summary>The version in the maker's store; empty for the one that players have.</summary>
    public string NewestVersion { get; set; } = "";

    protected override void Start()
    {
        _state = Remember<State>("maker");
        Web.On(CarrierService.Host + "/games/started", _ => WebAnswer.Empty(200));
        Web.On(CarrierService.Host + "/games/newest", _ => WebAnswer.Text(NewestVersion));
        Web.On(CarrierService.Host + "/games/signin", call => SignIn(call["device"]));
    }

    WebAnswer SignIn(string device)
    {
        if (!_state.Phones.Contains(device)) _state.Phones.Add(device);
        string playerId = $"{900_001 + _state.Phones.IndexOf(device)}", playerLevel = "1", timestamp = $"{Now.ToUnixTimeMilliseconds()}";
        return WebAnswer.Json(new { playerId, playerLevel, playerSign = Secret(Sign(playerId, playerLevel, timestamp)), timestamp });
    }

    string Sign(string playerId, string playerLevel, string timestamp) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(_state.Key, Encoding.UTF8.GetBytes($"{playerId}&{playerLevel}&{timestamp}")));

    /// <summary>Whether the maker has said so, and not long ago.</summary>
    public bool Vouches(string playerId, string playerLevel, string playerSign, string timestamp) =>
        playerSign == Sign(playerId, playerLevel, timestamp)
        && Now - DateTimeOffset.FromUnixTimeMilliseconds(long.Parse(timestamp, CultureInfo.InvariantCulture)) < SignatureLife;
}
