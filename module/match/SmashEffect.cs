using Engine;
using Utility;

namespace Q7B3;

/// <summary>Sits on the match's stage. For a moment the park turns blue and, unless the device is weak, streaks run to the edges.</summary>
public class SmashEffect : GameComponent
{
    const float Seconds = 0.3f;

    BulletTimeController _tint = null!;
    float _left;

    protected override void OnCreated()
    {
        _tint = Owner.FindBelow<BulletTimeController>()!;
        _tint.UpdateColor();
    }

    public void Play()
    {
        _left = Seconds;
        _tint.SetKey(true);
        if (DeviceLevelTool.GetDeviceLevel() > DeviceLevel.Low) Owner.GetComponent<TimelineDirector>()!.Play();
    }

    protected override void OnFrame()
    {
        if (_left <= 0) return;

        _left -= Clock.Delta;
        if (_left <= 0) _tint.SetKey(false);
    }

    // The hall has the same materials
    protected override void OnDisabled() => _tint.SetKey(false);
}
