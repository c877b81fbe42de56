/*
 * Sends bursts of small packets from a local server and measures the frames in which the client
 * handles them. The handler counts packets in a variable shared with the loop, which steps frames
 * until a whole burst has arrived. Eight rounds of 60 bursts give eight sums, of which one from
 * the middle is printed.
 */
using System.Diagnostics;
using Engine;
using Peers;
using StandIns;
using VTPublic.VTNet;

namespace Benchmarks.Client;

/// <summary>What many small packets of a real server cost the main thread.</summary>
static class NetBench
{
    const int Packets = 100_000, FramesASecond = 60;

    public static void Run()
    {
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None });
        using var server = new GameServer();
        var client = new SceneObject("Net").AddComponent<NetClient>();
        int handled = 0;
        client.SetServerCommandHandler(_ =>
        {
            handled++;
            client.UnpackInt(1);
            client.UnpackInt(2);
            client.UnpackInt(4);
        });
        client.Connect("127.0.0.1", server.Port);
        while (handled == 0) App.Step(0.01f);    // until the hello

        byte[] packet = [8, 0, 0, 0, 10, 1, 2, 0, 3, 0, 0, 0];
        // The division drops the remainder: a burst has 1666 packets, so 60 of them make 99,960
        // rather than the full 100,000.
        byte[] burst = [.. Enumerable.Repeat(packet, Packets / FramesASecond).SelectMany(bytes => bytes)];
        var times = new List<double>();
        long allocated = 0;
        for (int second = 0; second < 8; second++)
        {
            double time = 0;
            allocated = 0;
            for (int frame = 0; frame < FramesASecond; frame++)
            {
                // Has to be reset before the burst is sent, or packets of the last one would end
                // the wait at once.
                handled = 0;
                server.Sessions[0].SendNaked(burst);
                // One burst may take several steps, and each adds its time and memory. The pause
                // that lets data arrive is not counted.
                while (handled < Packets / FramesASecond)
                {
                    Thread.Sleep(1);
                    long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
                    App.Step(1f / FramesASecond);
                    time += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                    allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
                }
            }
            times.Add(time);
        }
        times.Sort();
        // The time is the fifth of eight sorted sums. The memory is that of the last round alone,
        // as each round starts again from zero.
        Console.WriteLine($"{Packets} packets with three fields in {FramesASecond} frames: {times[times.Count / 2]:F1} ms of the main thread, {allocated} bytes allocated");
        App.Stop();
    }
}
