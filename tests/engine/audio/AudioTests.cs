/*
 * Steps the engine and checks the samples its mixer hands out. Each test starts the App with one
 * AudioSource; Listen, subscribed to AudioOutput.Mixed, splits the blocks into _left and _right,
 * and Hear empties both lists before it steps, so they hold only the latest stretch. Clip builds a
 * WAV file in memory, so that expected samples follow from a formula. App and AudioOutput are
 * static and outlive a test, which is why Dispose has to unsubscribe and stop them.
 */
using System.Buffers.Binary;
using Engine;

namespace EngineTests;

public sealed class AudioTests : IDisposable
{
    const int Rate = 48000;

    readonly List<float> _left = [], _right = [];
    readonly AudioSource _source;
    /// <summary>
    /// Taken while the test object is built; ListenAside compares against it to tell a block mixed
    /// on another thread.
    /// </summary>
    readonly int _mainThread = Environment.CurrentManagedThreadId;

    public AudioTests()
    {
        App.Start(new AppOptions { Video = Video.None, PersistentFolder = Path.Combine(Path.GetTempPath(), "audio-tests") });
        AudioOutput.Mixed += Listen;
        _source = new SceneObject("Sound").AddComponent<AudioSource>();
    }

    public void Dispose()
    {
        AudioOutput.Mixed -= Listen;
        App.Stop();
    }

    /// <summary>
    /// Left and right samples alternate in a block, so the loop goes in twos and needs an even
    /// length.
    /// </summary>
    void Listen(float[] block)
    {
        for (int i = 0; i < block.Length; i += 2)
        {
            _left.Add(block[i]);
            _right.Add(block[i + 1]);
        }
    }

    /// <summary>
    /// At 48000 samples a second, 0.1 seconds leave 4800 entries in each list.
    /// </summary>
    void Hear(float seconds)
    {
        _left.Clear();
        _right.Clear();
        App.Step(seconds);
    }

    /// <summary>
    /// Writes a mono 16-bit PCM file: a header of 44 bytes, then two bytes for each sample. The
    /// RIFF size holds dashes, and the byte rate and block size stay zero, so these tests also rely
    /// on a reader that does without them.
    /// </summary>
    static AudioClip Clip(int count, Func<int, float> sample, int rate = Rate)
    {
        byte[] file = new byte[44 + 2 * count];
        "RIFF----WAVEfmt "u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(22), 1);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), rate);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), 16);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), 2 * count);
        // The result must fit a short, so sample has to stay below 1: 0.5 becomes 16384, but 1
        // would become 32768, one more than a short can hold.
        for (int i = 0; i < count; i++) BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(44 + 2 * i), (short)(sample(i) * 32768));
        return AudioClip.Read("clip", file);
    }

    /// <summary>
    /// Volumes multiply along the chain: 0.5 from the clip, 0.5 outside and 0.5 inside give 0.125.
    /// Pan lowers only the side it turns away from: -0.5 leaves the left at 0.5 and halves the
    /// right to 0.25.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1, 1, false, 0.5f, 0.5f)]
    [InlineData(0.5f, 0, 1, 1, false, 0.25f, 0.25f)]
    [InlineData(1, 1, 1, 1, false, 0, 0.5f)]
    [InlineData(1, -0.5f, 1, 1, false, 0.5f, 0.25f)]
    [InlineData(1, 0, 0.5f, 0.5f, false, 0.125f, 0.125f)]    // a bus inside a bus
    [InlineData(1, 0, 1, 1, true, 0, 0)]
    public void Levels_are_those_of_source_and_buses(float volume, float pan, float outer, float inner, bool mute, float left, float right)
    {
        (_source.Clip, _source.Volume, _source.Pan, _source.Mute) = (Clip(Rate, _ => 0.5f), volume, pan, mute);
        _source.Bus = new AudioBus(new AudioBus { Volume = outer }) { Volume = inner };
        _source.Play();
        Hear(0.1f);

        Assert.Equal(4800, _left.Count);
        // The first sample is checked too, so levels set before Play must hold at once, unlike a
        // change during play, which glides.
        Assert.All(_left, sample => Assert.Equal(left, sample, 0.0001f));
        Assert.All(_right, sample => Assert.Equal(right, sample, 0.0001f));
    }

    /// <summary>
    /// The expected count is 1000 * 48000 / rate / pitch: a rate of 24000 doubles it to 2000, a
    /// pitch of 2 halves it to 500.
    /// </summary>
    [Theory]
    [InlineData(Rate, 1, 1000)]
    [InlineData(Rate, 2, 500)]
    [InlineData(Rate, 0.5f, 2000)]
    [InlineData(24000, 1, 2000)]
    public void A_clip_sounds_as_long_as_rate_and_pitch_say(int rate, float pitch, int heard)
    {
        (_source.Clip, _source.Pitch) = (Clip(1000, _ => 0.5f, rate), pitch);
        _source.Play();
        Hear(0.02f);
        // 0.02 seconds are 960 samples, so only the case with 500 has ended by now.
        Assert.Equal(heard <= 960, !_source.Playing);
        // The next Hear empties _left, so the first stretch has to be copied before it.
        var all = _left.ToList();
        Hear(0.08f);
        all.AddRange(_left);

        Assert.Equal(heard, all.Count(sample => sample != 0));
        Assert.False(_source.Playing);
    }

    [Fact]
    public void A_loop_has_no_seam_and_ends_when_told()
    {
        (_source.Clip, _source.Loop) = (Clip(101, i => i / 101f), true);
        _source.Play();
        Hear(0.1f);
        // 4800 samples are 47 rounds of 101 and 53 more, so a sample lost or doubled at any seam
        // would shift all that follow.
        for (int i = 0; i < _left.Count; i++) Assert.Equal(i % 101 / 101f, _left[i], 0.0001f);

        _source.Loop = false;
        Hear(0.1f);
        // The loop was left 53 samples into a round, so the rest of that round may still sound,
        // but no further one.
        Assert.InRange(_left.Count(sample => sample != 0), 1, 101);
    }

    [Fact]
    public void A_paused_bus_goes_on_where_it_stood()
    {
        _source.Bus = new AudioBus();
        // The ramp rises by 1 / Rate with each sample, so a value tells the position in the clip.
        _source.Clip = Clip(Rate, i => i / (float)Rate);
        _source.Play();
        Hear(0.1f);
        float last = _left[^1];
        _source.Bus.Paused = true;
        Hear(0.1f);
        Assert.All(_left, sample => Assert.Equal(0, sample));
        Assert.True(_source.Playing);

        _source.Bus.Paused = false;
        Hear(0.1f);
        // The tolerance of 0.0001 is worth about five samples of the ramp; going on during the
        // pause would have put it 0.1 higher.
        Assert.Equal(last + 1f / Rate, _left[0], 0.0001f);
    }

    [Fact]
    public void A_new_volume_glides_in()
    {
        _source.Clip = Clip(Rate, _ => 0.9f);
        _source.Play();
        Hear(0.1f);
        _source.Volume = 0;
        Hear(0.1f);
        Assert.Equal(0, _left[^1], 0.0001f);
        // First minus Second is the fall from one sample to the next. A cut from 0.9 to 0 would
        // show as 0.9; a limit of 0.01 spreads it over at least 90 samples, and the lower bound
        // forbids a rise.
        Assert.All(_left.Zip(_left.Skip(1)), pair => Assert.InRange(pair.First - pair.Second, -0.0001f, 0.01f));
    }

    /// <summary>
    /// The level is divided by the distance: 0.5 at 4 units gives 0.125, at 2 units 0.25, and at
    /// distance 0 it stays whole. With Spatial at 0 the place has no effect.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0.5f, 0.5f)]
    [InlineData(0, 4, 1, 0.125f, 0.125f)]
    [InlineData(2, 0, 1, 0, 0.25f)]        // to the right
    [InlineData(2, 0, 0, 0.5f, 0.5f)]
    public void Spatial_sources_count_from_the_listener(float x, float z, float spatial, float left, float right)
    {
        AudioOutput.Listener = new SceneObject("Ear").Transform;
        // The listener stands away from the origin, so that measuring from the origin would give
        // other levels.
        AudioOutput.Listener.Position = new Vector3(10, 0, 0);
        _source.Transform.Position = new Vector3(10 + x, 0, z);
        (_source.Clip, _source.Spatial) = (Clip(Rate, _ => 0.5f), spatial);
        _source.Play();
        Hear(0.1f);
        Assert.Equal(left, _left[0], 0.0001f);
        Assert.Equal(right, _right[0], 0.0001f);
    }

    [Fact]
    public void When_too_many_play_the_least_important_falls_silent()
    {
        AudioClip clip = Clip(Rate, _ => 0.01f);
        AudioSource Add(int priority, bool loop = false)
        {
            AudioSource source = new SceneObject("Sound").AddComponent<AudioSource>();
            (source.Clip, source.Priority, source.Loop) = (clip, priority, loop);
            source.Play();
            return source;
        }

        // A higher number matters less. These three and the 29 below make 32, which fills all
        // places: 201 is then turned away, and the next 128 pushes out minor with its 200.
        AudioSource music = Add(128, loop: true), first = Add(128), minor = Add(200);
        for (int i = 0; i < 29; i++) Add(100);
        Assert.True(minor.Playing);
        Assert.False(Add(201).Playing);
        Assert.True(Add(128).Playing);
        Assert.False(minor.Playing);
        // The least important are now the three with 128. The one that gives way is first, while
        // the looping music stays, although it began earlier.
        Assert.True(Add(128).Playing);
        Assert.Equal((true, false), (music.Playing, first.Playing));

        Hear(0.1f);
        // 32 sources at 0.01 each add up to 0.32.
        Assert.Equal(0.32f, _left[0], 0.001f);
    }

    [Theory]
    [InlineData("tone.ogg", 0.5f)]
    [InlineData("long-tone.ogg", 12)]    // stays packed
    public void Ogg_files_are_heard_and_begin_again(string file, float length)
    {
        _source.Clip = AudioClip.Read(file, File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "audio", file)));
        _source.Loop = true;
        Assert.Equal(length, _source.Clip.Length, 0.001f);

        _source.Play();
        // Stops a quarter second before the end, so that the half second after it spans the seam:
        // for 12 seconds these are 47 steps, up to 11.75.
        for (float at = 0; at < length - 0.25f; at += 0.25f) Hear(0.25f);
        Hear(0.5f);    // over the seam
        Assert.Equal(0.49f, _left.Max(), 0.05f);
        // Counts the rises through zero, one for each wave. Half a second at 200 Hz has 100, and
        // the range leaves two either way for the seam and the borders.
        int waves = _left.Zip(_left.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
        Assert.InRange(waves, 98, 102);    // 200 Hz
    }

    [Fact]
    public void A_device_asks_for_the_same_sound_on_its_own_thread()
    {
        _source.Clip = Clip(Rate, _ => 0.5f);
        _source.Play();
        using var heard = new ManualResetEventSlim();
        void ListenAside(float[] block)
        {
            if (Environment.CurrentManagedThreadId != _mainThread && block[0] == 0.5f) heard.Set();
        }

        // Has to come before the device opens, because SDL chooses its driver when audio starts.
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "dummy");    // a device without a loudspeaker
        AudioOutput.Mixed += ListenAside;
        SoundDevice.Open();
        // Wait gives false after ten seconds, so a device that never asks fails the test instead
        // of hanging it.
        Assert.True(heard.Wait(10000));
        SoundDevice.Close();
        AudioOutput.Mixed -= ListenAside;
    }

    /// <summary>
    /// Assert.Throws wants exactly this exception type, so a file that is cut short may not end in
    /// an index error from the reader.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("no sound at all")]
    [InlineData("OggS and nothing more")]
    [InlineData("RIFF----WAVEfmt ")]
    public void Damaged_files_are_refused(string file) =>
        Assert.Throws<InvalidDataException>(() => AudioClip.Read("clip", System.Text.Encoding.ASCII.GetBytes(file)));
}
