namespace Engine;

/// <summary>Of its toggles one at most is on.</summary>
public sealed class ToggleGroup : Component
{
    // Else one is always on
    [Stored] bool allowNone;
    public bool AllowNone { get => allowNone; set => allowNone = value; }

    readonly List<Toggle> _toggles = [];

    internal void Join(Toggle toggle)
    {
        if (!_toggles.Contains(toggle)) _toggles.Add(toggle);
        if (toggle.On) SwitchOffOthers(toggle);
    }

    internal void Leave(Toggle toggle) => _toggles.Remove(toggle);

    internal bool IsOtherOn(Toggle one)
    {
        foreach (Toggle toggle in _toggles)
            if (toggle.On && toggle != one) return true;
        return false;
    }

    internal void SwitchOffOthers(Toggle one)
    {
        // Whoever is told may switch toggles off and on
        for (int i = 0; i < _toggles.Count; i++)
            if (_toggles[i] != one) _toggles[i].On = false;
    }

    protected internal override void OnStarted()
    {
        if (!allowNone && _toggles.Count > 0 && !_toggles.Exists(toggle => toggle.On)) _toggles[0].On = true;
    }
}
