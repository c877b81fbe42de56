/*
 * Times the ini files, the log and an idle frame with timers and a task waiting, all within one
 * client whose data folder is temporary. The idle frame comes last because its timers and its task
 * are never removed. The folder is deleted only after the logger has been released and the client
 * stopped.
 */
using Engine;
using StandIns;
using VTPublic;
using VTPublic.XLog;

namespace Benchmarks.Client;

/// <summary>What the core library costs the frame that calls it.</summary>
static class LibraryBench
{
    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("bench-").FullName;
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None, PersistentFolder = folder });
        IniDocument(Path.Combine(folder, "large.ini"));
        LogLines();
        IdleFrame();
        App.Stop();
        Directory.Delete(folder, recursive: true);
    }

    static void IniDocument(string path)
    {
        var ini = new IniFile();
        // Whole-number division puts 1000 keys into each of 20 sections: entry 12345 goes to
        // Section12 as key12345.
        for (int i = 0; i < 20_000; i++) ini["Section" + i / 1000]["key" + i] = "value " + i;
        // The values are worked out from left to right, so the file has been saved before it is
        // loaded.
        Console.WriteLine($"ini of 20000 entries, saved in {Timing.Milliseconds(() => ini.Save(path, FileMode.Create)):F1} ms, loaded in {Timing.Milliseconds(() => new IniFile().Load(path)):F1} ms");
    }

    static void LogLines()
    {
        TextWriter console = Console.Out;
        Logger.Initialize(false, "log", null, true, null);
        Timing.Call("line written to the log file", () => Logger.LogI("a line of the usual length, with a number or two: 42"));
        Console.SetOut(TextWriter.Null);
        // One run writes 10,000 lines, so its milliseconds divided by 10 are microseconds a line:
        // 50 ms give 5 µs.
        double line = Timing.Milliseconds(() => { for (int i = 0; i < 10_000; i++) EngineLog.Log("a line of the usual length, with a number or two: 42"); }) / 10;
        Console.SetOut(console);
        Console.WriteLine($"line of the engine's log, without the console: {line:F1} µs");
        Logger.Release();
    }

    static void IdleFrame()
    {
        // The huge delay keeps timers and task from coming due, so the frame pays only for looking
        // after them.
        for (int i = 0; i < 100; i++) TimerManager.Instance.AddTimer(1e9f, true, null);
        TaskManager.Instance.PushTask(() => { }, "", 1, 1, 1e9f, 0);
        Timing.Call("frame with 100 timers and a task, none of them due", () => App.Step(0.01f));
    }
}
