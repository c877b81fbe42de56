using System.Runtime.InteropServices;
using System.Text;
using IronPython.Runtime;

namespace StandIns;

/// <summary>
/// "b3logic", the match logic: runs Python scripts. Calls without a running match do nothing, and what fails in a script
/// becomes a line of the log.
/// </summary>
static unsafe class B3Logic
{
    static readonly Outbox Outbox = new();
    static MatchScripts? _scripts;

    [UnmanagedCallersOnly]
    static byte LogicInit(byte* path, int pathLength, byte* statements, int statementsLength)
    {
        End();
        string[] searchPaths = Text(path, pathLength).Split(':');
        string first = Text(statements, statementsLength);
        _scripts = new MatchScripts();
        if (Run(scripts => scripts.Start(searchPaths, first, Outbox))) return 1;

        End();
        return 0;
    }

    [UnmanagedCallersOnly]
    static byte LogicRelease()
    {
        End();
        return 1;
    }

    static void End()
    {
        _scripts?.End();
        _scripts = null;
        Outbox.ForClient.Clear();
        Outbox.ForServer.Clear();
    }

    /// <returns>False if the scripts failed.</returns>
    static bool Run(Action<MatchScripts> work)
    {
        if (_scripts is not { } scripts) return true;

        try
        {
            work(scripts);
            return true;
        }
        catch (Exception error)
        {
            Outbox.LogError(scripts.Describe(error));
            return false;
        }
    }

    static void Call(Action<dynamic> call) => Run(scripts => scripts.Call(call));

    static string Text(byte* start, int length) => Encoding.UTF8.GetString(start, length);

    static Bytes Data(byte* start, int length) => new(new ReadOnlySpan<byte>(start, length).ToArray());

    [UnmanagedCallersOnly]
    static void GameHotFix(byte* script, int length)
    {
        string text = Text(script, length);
        Run(scripts => scripts.HotFix(text));
    }

    [UnmanagedCallersOnly]
    static void GameInit(int hero, byte* data, int length, int mode)
    {
        Bytes setup = Data(data, length);
        Call(main => main.game_init(hero, setup, mode));
    }

    [UnmanagedCallersOnly]
    static int GameUpdate(int frame)
    {
        Call(main => main.update(frame));
        return 0;
    }

    [UnmanagedCallersOnly]
    static void GameC2LSend(int command, int message, byte* data, int length)
    {
        Bytes content = Data(data, length);
        Call(main => main.c2l(command, message, content));
    }

    [UnmanagedCallersOnly]
    static void GameS2LSend(byte* data, int length)
    {
        Bytes content = Data(data, length);
        Call(main => main.s2l(content));
    }

    [UnmanagedCallersOnly]
    static void GameSetFrameDatas(byte* data, int length)
    {
        Bytes frames = Data(data, length);
        Call(main => main.set_frame_datas(frames));
    }

    [UnmanagedCallersOnly]
    static void CallBridgeCmdProc() => Call(main => main.bridge_cmd());

    [UnmanagedCallersOnly]
    static void CallReRunServerReplay() => Call(main => main.rerun_replay());

    [UnmanagedCallersOnly]
    static int GameL2CRecv(byte* command) => Outbox.Take(Outbox.ForClient, command);

    [UnmanagedCallersOnly]
    static int GameL2SRecv(byte* command) => Outbox.Take(Outbox.ForServer, command);

    [UnmanagedCallersOnly]
    static int GameReadLog(byte* line) => Outbox.TakeLine(line);

    // A vector is three floats, 12 bytes.

    [UnmanagedCallersOnly]
    static int PackVec3(float x, float y, float z, byte* into)
    {
        new ReadOnlySpan<float>([x, y, z]).CopyTo(new Span<float>(into, 3));
        return 3 * sizeof(float);
    }

    [UnmanagedCallersOnly]
    static void UnpackVec3(float* x, float* y, float* z, byte* data, int length)
    {
        (*x, *y, *z) = (0, 0, 0);
        if (length < 3 * sizeof(float)) return;

        var vector = new ReadOnlySpan<float>(data, 3);
        (*x, *y, *z) = (vector[0], vector[1], vector[2]);
    }
}
