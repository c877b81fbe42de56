/*
 * Measures the delay from microphone to speaker in a call over a local relay, and what the call
 * adds to a frame. A sound file with one beep a second serves as microphone. Echo takes part as
 * the second player and returns each voice datagram, while two Onsets note when beeps start, one
 * at the microphone and one in the mixed output. Run pairs these times after the call. The sound
 * files have to be set up before the client starts.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Engine;
using Peers;
using StandIns;
using VTPublic.VTCall;
using Wire;

namespace Benchmarks.Client;

/// <summary>A call in real time, with files as sound devices. The microphone beeps, and the other player sends back whatever he gets.</summary>
static class VoiceBench
{
    const int Channel = 7, FileRate = 44100, Beeps = 8;

    /// <summary>Milliseconds that sound spends in the two devices' buffers of 1024 samples, at the most.</summary>
    const double InDevices = 1024 / 44.1 + 1024 / 48.0;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("voice-").FullName;
        UseFiles(folder);
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None, PersistentFolder = folder });
        PhoneState.Change(phone => phone.Permissions = new() { ["android.permission.RECORD_AUDIO"] = Grant.Granted });

        using var relay = new AudioRelay(_ => true);
        // Ends the two background threads, which otherwise run on without limit.
        using var stop = new CancellationTokenSource();
        new Thread(() => Echo(relay, stop.Token)) { IsBackground = true }.Start();
        VTRealTalkMgr talk = VTRealTalkMgr.Instance;
        VTRealTalkMgr.RealCallback = new VTRealTalkListener();
        talk.sUserID = "1";
        talk.Init();
        // Taken before the call starts, as the figure to compare with.
        double idle = FrameTime(seconds: 2);

        Onsets spoken = new(), heard = new();
        AudioOutput.Mixed += heard.Take;
        talk.StartRealCall(Channel, 0, 0, new() { as_ip = "127.0.0.1", as_tcp = (uint)relay.TcpPort, as_udp = (uint)relay.UdpPort });
        new Thread(() => Overhear(spoken, stop.Token)) { IsBackground = true }.Start();
        // Also keeps the call going: the frames of these 8 seconds let about 8 beeps through, one
        // a second.
        double talking = FrameTime(Beeps);
        stop.Cancel();
        AudioOutput.Mixed -= heard.Take;
        App.Stop();
        Environment.SetEnvironmentVariable("SDL_AUDIO_DRIVER", null);
        Directory.Delete(folder, recursive: true);

        // Pairs each beep heard with the latest one spoken before it: heard at 1300 ms, with beeps
        // spoken at 100 and 1100 ms, gives 200 ms, plus about 45 for the devices. This holds only
        // for delays below a second, the distance between beeps. The sorted list then yields
        // median, least and most.
        double[] delays = [.. heard.Times.Select(time => Stopwatch.GetElapsedTime(spoken.Times.Last(start => start <= time), time).TotalMilliseconds + InDevices).Order()];
        Console.WriteLine($"From microphone to speaker: {delays[delays.Length / 2]:F0} ms ({delays[0]:F0} to {delays[^1]:F0}), of which {InDevices:F0} are the devices' buffers");
        Console.WriteLine($"A frame takes {talking:F3} ms during a call, {idle:F3} ms without");
    }

    static void UseFiles(string folder)
    {
        // Each second is silent for its first half and a 450 Hz tone for its second. At 16 seconds
        // the file outlasts the 2 idle seconds and the 8 of the call.
        short[] sound = [.. Enumerable.Range(0, 2 * Beeps * FileRate).Select(i => (short)(i % FileRate > FileRate / 2 ? 10_000 * Math.Sin(Math.Tau * 450 * i / FileRate) : 0))];
        File.WriteAllBytes(Path.Combine(folder, "microphone"), MemoryMarshal.AsBytes(sound.AsSpan()));
        Environment.SetEnvironmentVariable("SDL_AUDIO_DRIVER", "disk");     // the engine sees it, the native library does not
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "disk");
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DISK_INPUT_FILE", Path.Combine(folder, "microphone"));
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", Path.Combine(folder, "speaker"));
    }

    /// <summary>Milliseconds: the mean over the best second, since only some frames have events.</summary>
    static double FrameTime(int seconds) => Enumerable.Range(0, seconds).Min(_ => Enumerable.Range(0, 60).Average(_ =>
    {
        // Lies outside the clock, so the pause that spaces the frames isn't part of their time.
        Thread.Sleep(16);
        long start = Stopwatch.GetTimestamp();
        App.Step(1 / 60f);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }));

    /// <summary>The times at which sound begins after silence.</summary>
    sealed class Onsets
    {
        /// <summary>
        /// Quiet blocks in a row since the last loud one.
        /// </summary>
        int _quietBlocks;

        /// <summary>
        /// A concurrent queue, since Overhear fills it from a thread of its own while Run reads it
        /// from another.
        /// </summary>
        internal ConcurrentQueue<long> Times { get; } = [];

        internal void Take(float[] block)
        {
            bool loud = VoiceCodec.Level(block) > 0.05f;
            // Only the first loud block after more than 20 quiet ones counts, so a short dip
            // within a beep doesn't start a new one. After 21 quiet blocks a loud one is noted;
            // the next loud one finds the count at 0 and isn't.
            if (loud && _quietBlocks > 20) Times.Enqueue(Stopwatch.GetTimestamp());
            _quietBlocks = loud ? 0 : _quietBlocks + 1;
        }
    }

    /// <summary>
    /// Reads the microphone through an opening of its own, beside the call, to learn when each beep
    /// starts.
    /// </summary>
    static void Overhear(Onsets spoken, CancellationToken stop)
    {
        using Microphone microphone = Microphone.Open(VoiceCodec.ChannelRate)!;
        // A 200th of a second, so a beep's start is placed to about 5 ms, and 20 quiet blocks are
        // 100 ms, well below the half second of silence.
        short[] block = new short[VoiceCodec.ChannelRate / 200];
        while (!stop.IsCancellationRequested)
        {
            // Scales 16-bit samples to the range from -1 to 1, so 16384 becomes 0.5.
            if (microphone.TryRead(block)) spoken.Take(Array.ConvertAll(block, sample => sample / 32768f));
            else Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Signs in over TCP as user 2 of the channel and gets the key that seals its datagrams, then
    /// answers over UDP until it is stopped.
    /// </summary>
    static void Echo(AudioRelay relay, CancellationToken stop)
    {
        using var line = new Socket(SocketType.Stream, ProtocolType.Tcp);
        line.Connect(IPAddress.Loopback, relay.TcpPort);
        RelaySignIn.Send(line, new RelayTicket(Channel, 0, 0, 2, ""), stop).Wait(stop);
        byte[] key = RelaySignIn.Receive<RelayAdmission>(line, stop).Result.Key!;

        using var sound = new UdpClient("127.0.0.1", relay.UdpPort);
        sound.Send(new VoiceDatagram(Channel, 2, 1, []).Seal(key));
        for (IPEndPoint? from = null; !stop.IsCancellationRequested;)
        {
            // Waits at most 100,000 microseconds, so a stop is noticed within about 0.1 s, where
            // Receive alone could block for good. Heartbeats and whatever Read gives no datagram
            // for are not sent back.
            if (sound.Client.Poll(100_000, SelectMode.SelectRead) && VoiceDatagram.Read(sound.Receive(ref from)) is { IsHeartbeat: false } datagram)
                sound.Send((datagram with { User = 2 }).Seal(key));
        }
    }
}
