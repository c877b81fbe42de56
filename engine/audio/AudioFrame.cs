namespace Engine;

/// <summary>The sound side of a frame: tells the voices what their sources want, and mixes if no device does.</summary>
static class AudioFrame
{
    const int MostVoices = 32;

    static readonly List<AudioSource> Playing = [];
    static int _owed;    // samples that frames have taken and nobody has mixed

    internal static void Start(AppOptions options)
    {
        bool driverIsNamed = !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("SDL_AUDIO_DRIVER"));
        if (driverIsNamed || options is { Video: Video.Window, BatchMode: false }) SoundDevice.Open();
    }

    internal static void Update()
    {
        for (int i = Playing.Count - 1; i >= 0; i--)
            if (Playing[i].Playing) Playing[i].Refresh();
            else Playing[i].Stop();
        if (SoundDevice.IsOpen) return;

        for (_owed += (int)MathF.Round(Clock.RealDelta * Mixer.Rate); _owed >= Mixer.BlockLength; _owed -= Mixer.BlockLength) Mixer.Mix();
    }

    internal static void Stop()
    {
        Microphone.CloseWithDevice();
        AudioFeed.StopAll();
        while (Playing.Count > 0) Playing[^1].Stop();
        (AudioOutput.Listener, AudioOutput.Volume, AudioOutput.SourcesMuted) = (null, 1, false);
        _owed = 0;
    }

    /// <summary>Makes room for one more source, unless all that play are more important.</summary>
    internal static bool Join(AudioSource source)
    {
        if (Playing.Count >= MostVoices)
        {
            AudioSource least = Playing[0];
            foreach (AudioSource other in Playing)
                if (other.Importance < least.Importance) least = other;
            if (source.Importance < least.Importance) return false;

            least.Stop();
        }
        Playing.Add(source);
        return true;
    }

    internal static void Leave(AudioSource source) => Playing.Remove(source);
}
