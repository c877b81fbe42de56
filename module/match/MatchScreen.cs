using Engine;

namespace Q7B3;

/// <summary>Two players keep the shuttle in the air.</summary>
public class MatchScreen : GameScreen
{
    const float FlightSeconds = 1.1f, Height = 150;

    // The rackets, and the ground below them
    static readonly Vector2 Near = new(-26, -63), Far = new(79, 92), NearGround = new(-26, -231), FarGround = new(79, 3);

    Transform _shuttle = null!;
    Transform _shadow = null!;
    bool _towardsFar = true;
    float _way;     // from 0 to 1 of a flight

    public static void Open() => Show<MatchScreen>("UI/Prefabs/Match/GUI_Match");

    protected override void OnCreated()
    {
        _shuttle = Parts.GetTS("Shuttle")!;
        _shadow = Parts.GetTS("Shadow")!;
        OnClick("BtnBack", HallScreen.Open);
    }

    protected override void OnFrame()
    {
        _way += Clock.Delta / FlightSeconds;
        if (_way >= 1) (_way, _towardsFar) = (0, !_towardsFar);

        float distance = _towardsFar ? _way : 1 - _way;
        Vector2 straight = Far - Near, rise = Vector2.up * (4 * Height * (1 - 2 * distance));
        _shuttle.AnchoredPosition = Vector2.Lerp(Near, Far, distance) + Vector2.up * (4 * Height * distance * (1 - distance));
        _shadow.AnchoredPosition = Vector2.Lerp(NearGround, FarGround, distance);

        Vector2 heading = _towardsFar ? straight + rise : -(straight + rise);
        _shuttle.LocalRotation = Quaternion.Euler(0, 0, Vector2.SignedAngle(Vector2.right, heading));
        _shuttle.LocalScale = _shadow.LocalScale = Vector3.one * (1 - distance / 2);
    }
}
