using System.Runtime.InteropServices;
using EngineTests;

namespace GameTests;

/// <summary>
/// Players whose microphones and speakers are files. Each hums a tone of his own. Sound goes in real time, and a crowded machine
/// stutters, so a run waits until it has heard what it should.
/// </summary>
public abstract class VoiceTest : GameTest
{
    protected const int AnnsTone = 450, BobsTone = 700;     // Hz

    const int MicrophoneRate = 44100, Seconds = 180;

    /// <param name="tone">0 for a device without a microphone.</param>
    protected Player Humming(int tone, string name, PlatformKind platform = PlatformKind.Windows)
    {
        Player player = NewPlayer(platform);
        player.Environment["SDL_AUDIO_DRIVER"] = "disk";
        player.Environment["SDL_AUDIO_DISK_OUTPUT_FILE"] = player.Data + ".speaker";
        player.Environment["SDL_AUDIO_DISK_INPUT_FILE"] = player.Data + ".microphone";
        if (tone != 0)
        {
            short[] second = Tone.Make(tone, MicrophoneRate, MicrophoneRate);
            using FileStream microphone = File.Create(player.Data + ".microphone");
            for (int i = 0; i < Seconds; i++) microphone.Write(MemoryMarshal.AsBytes(second.AsSpan()));
        }
        return player.Start().EnterHall(name);
    }

    /// <summary>Until the last half second has the tone, as loud as this share of how it is hummed.</summary>
    protected void Hears(Player player, int tone, float volume = 1) => Listen(player, tone, 0.5, levels => Math.Abs(levels.Order().ElementAt(levels.Length / 2) - volume) < 0.2 * volume);

    protected void HearsNothing(Player player, int tone) => Listen(player, tone, 1, levels => levels.Max() < Tone.Faint);

    /// <summary>Until so many seconds that are played from now on have levels of the tone which are as wanted.</summary>
    protected void Listen(Player player, int tone, double seconds, Func<float[], bool> wanted)
    {
        using var speaker = new FileStream(player.Data + ".speaker", FileMode.Open, FileAccess.Read, FileShare.ReadWrite, bufferSize: 0);
        float[] sound = new float[2 * (int)(seconds * Tone.SpeakerRate)];
        long length = sizeof(float) * sound.Length, earliest = speaker.Length + length;
        float[] levels = [];
        Until(() =>
        {
            if (speaker.Length < earliest) return false;

            speaker.Position = speaker.Length / 8 * 8 - length;
            speaker.ReadExactly(MemoryMarshal.AsBytes(sound.AsSpan()));
            return wanted(levels = Tone.Levels(sound, tone));
        }, () => $"The levels of {tone} Hz are {string.Join(' ', levels.Select(level => $"{level:F2}"))}");
    }

    /// <summary>All that his speaker has played.</summary>
    protected static float[] Played(Player player) => MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(player.Data + ".speaker")).ToArray();

    protected static void HasMicrophone(Player player, bool open) => player.Until(() => Microphone.IsInUse == open);
}
