namespace Engine;

/// <summary>What all sources sound like together.</summary>
public static class AudioOutput
{
    /// <summary>
    /// Each 10 ms of sound, as pairs of left and right at 48 kHz. It comes on the sound device's thread, without
    /// a device on the main one. The array is used again, so copy what you keep.
    /// </summary>
    public static event Action<float[]>? Mixed;

    /// <summary>Where <see cref="AudioSource.Spatial"/> sources are heard from; without one they sound as if near.</summary>
    public static Transform? Listener { get; set; }

    /// <summary>Of everything that is heard, from 0 to 1.</summary>
    public static float Volume { get; set; } = 1;

    /// <summary>Silences all sources, whatever the volume.</summary>
    public static bool SourcesMuted { get; set; }

    internal static bool IsHeard => SoundDevice.IsOpen || Mixed != null;

    internal static void RaiseMixed(float[] block) => Mixed?.Invoke(block);
}
