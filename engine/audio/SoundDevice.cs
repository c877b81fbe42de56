/*
 * Plays the mixer's blocks on the default playback device through SDL. Open starts a stream, whose
 * callback Fill draws blocks from the mixer until Close destroys it. A stream that is not null is
 * the only mark of an open device, and AudioFrame mixes by itself without one.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's sound device. It asks the mixer for sound on a thread of its own.</summary>
static unsafe class SoundDevice
{
    static SDL_AudioStream* _stream;

    internal static bool IsOpen => _stream != null;

    internal static void Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        // SDL opens the stream paused, so without this Fill would not be called.
        if (IsOpen) SDL_ResumeAudioStreamDevice(_stream);
        else EngineLog.LogWarningFormat("There is no sound: {0}", SDL_GetError());
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint owner, SDL_AudioStream* stream, int wanted, int total)
    {
        // Only whole blocks are handed over, 2 * 480 * 4 = 3840 bytes each. If 5000 are wanted,
        // two go in and the stream keeps the surplus.
        for (int length = 2 * Mixer.BlockLength * sizeof(float); wanted > 0; wanted -= length)
            fixed (float* block = Mixer.Mix()) SDL_PutAudioStreamData(stream, (nint)block, length);
    }

    internal static void Close()
    {
        if (!IsOpen) return;

        SDL_DestroyAudioStream(_stream);    // waits for a call of Fill that still runs
        _stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
