namespace Engine;

/// <summary>A group of sounds with a common volume and pause, and perhaps part of another group.</summary>
public class AudioBus(AudioBus? into = null)
{
    public float Volume { get; set; } = 1;

    /// <summary>Its sounds stand still and go on later.</summary>
    public bool Paused { get; set; }

    internal float WholeVolume => Volume * (into?.WholeVolume ?? 1);

    internal bool StandsStill => Paused || into is { StandsStill: true };
}
