using VTPublic.XQ;

namespace VTPublic.Purchasing.Public;

/// <summary>How far a purchase has come. That its goods are credited, only the server says.</summary>
public enum PurchaseState
{
    /// <summary>The store has to be asked something before there can be an order.</summary>
    Wanted,

    /// <summary>The order has not come yet, so nobody can have paid. The answer could only come on the connection on which it was asked for.</summary>
    Asked,

    /// <summary>The order is there, and the App Store sells. Only its answer leads on, since the game has to hand in the receipt.</summary>
    Granted,

    /// <summary>The order has gone on to a provider's app. That tells the server itself what was paid, whether or not the game ever gets its answer.</summary>
    WithStore,

    Paid,

    /// <summary>Refused, cancelled, or gone with its connection.</summary>
    GivenUp,
}

/// <summary>
/// One purchase, from the player's wish to the store's answer. The store that sells it moves it on, and everybody else asks it.
/// <code>
/// Wanted ──▶ Asked ──▶ Granted ────▶ Paid
///              └─────▶ WithStore ────▲
/// </code>
/// From each but the last it may also be given up.
/// </summary>
public sealed class Purchase
{
    readonly NetInterface? _connection = NetClientMgr.Instance.GetNetInstance();
    PurchaseState _state;

    public PurchaseState State => _state <= PurchaseState.Asked && _connection != NetClientMgr.Instance.GetNetInstance() ? PurchaseState.GivenUp : _state;

    /// <summary>No other may begin: it would be given this one's order, or this one's receipt.</summary>
    public bool Waits => State <= PurchaseState.Granted;

    public void MoveTo(PurchaseState state) => _state = state;
}
