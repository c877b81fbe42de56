using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's microphone, as 16-bit mono at the rate asked for. For any thread; opening may take a moment.</summary>
public sealed unsafe class Microphone : IDisposable
{
    static readonly List<Microphone> Opened = [];

    SDL_AudioStream* _stream;

    Microphone(SDL_AudioStream* stream) => _stream = stream;

    public static bool IsInUse
    {
        get { lock (Opened) return Opened.Count > 0; }
    }

    /// <summary>Null where there is none. The system lists one even then, so only trying tells.</summary>
    public static Microphone? Open(int rate)
    {
        lock (Opened)
        {
            if (!SoundDevice.IsOpen) return null;

            var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = 1, freq = rate };
            SDL_AudioStream* stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &format, null, 0);
            if (stream == null) return null;

            SDL_ResumeAudioStreamDevice(stream);
            Opened.Add(new Microphone(stream));
            return Opened[^1];
        }
    }

    /// <summary>Fills the whole frame or nothing.</summary>
    public bool TryRead(Span<short> frame)
    {
        int bytes = frame.Length * sizeof(short);
        lock (Opened)
            fixed (short* samples = frame)
                return _stream != null && SDL_GetAudioStreamAvailable(_stream) >= bytes && SDL_GetAudioStreamData(_stream, (nint)samples, bytes) == bytes;
    }

    public void Dispose()
    {
        lock (Opened)
        {
            if (!Opened.Remove(this)) return;

            SDL_DestroyAudioStream(_stream);
            _stream = null;
        }
    }

    /// <summary>Closes all, and the sound device with them, while other threads may still read or open one.</summary>
    internal static void CloseWithDevice()
    {
        lock (Opened)
        {
            while (Opened.Count > 0) Opened[^1].Dispose();
            SoundDevice.Close();
        }
    }
}
