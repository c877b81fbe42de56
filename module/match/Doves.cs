using Engine;

namespace Q7B3;

/// <summary>Sits on the flock on the fence, which a point startles.</summary>
public class Doves : GameComponent
{
    GPUSkinGroup _skin = null!;
    float _flutterLeft;

    protected override void OnCreated() => _skin = Owner.GetComponent<GPUSkinLink>()!.units[0];

    public void Startle() => Begin(_flutterLeft = _skin.SetAnimation("startled"));

    protected override void OnFrame()
    {
        if (_flutterLeft > 0 && (_flutterLeft -= Clock.Delta) <= 0) Rest();
    }

    // The hall has the same material
    protected override void OnDisabled() => Rest();

    void Rest() => Begin(_skin.SetNormalAnimation());

    void Begin(float seconds)
    {
        _skin.targetMat.Values.Set("_Began", Clock.Time);
        _skin.targetMat.Values.Set("_Seconds", seconds);
    }
}
