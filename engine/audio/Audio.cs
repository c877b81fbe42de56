/*
 * Declares the public shape of clips, buses, sources and the mixed output, without any playing
 * behind it. Settable properties merely keep what they are given and start at their type's
 * default, so a new source has volume and pitch 0. The bus constructor, Play and Stop throw
 * NotImplementedException.
 */
namespace Engine;

public sealed class AudioClip : EngineObject
{
    /// <summary>
    /// Has no setter and is initialised to the default, so it reads 0.
    /// </summary>
    public float Length { get; } = default!;
}

public class AudioBus
{
    public AudioBus(string name, AudioBus? into = null) => throw new NotImplementedException();
    public float Volume { get; set; } = default!;
    public bool Paused { get; set; } = default!;
}

public sealed class AudioSource : Component
{
    public AudioClip? Clip { get; set; } = default!;
    public AudioBus? Bus { get; set; } = default!;
    public bool Mute { get; set; } = default!;
    public bool PlayOnStart { get; set; } = default!;
    public bool Loop { get; set; } = default!;
    public float Volume { get; set; } = default!;
    public float Pitch { get; set; } = default!;
    public float Pan { get; set; } = default!;
    public float Spatial { get; set; } = default!;
    public int Priority { get; set; } = default!;
    /// <summary>
    /// Likewise without a setter, so it reads false.
    /// </summary>
    public bool Playing { get; } = default!;
    public void Play() => throw new NotImplementedException();
    public void Stop() => throw new NotImplementedException();
}

// the samples; comes without a device too
public static class AudioOutput
{
    public static event Action<float[]>? Mixed;
}
