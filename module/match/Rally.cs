using Engine;
using LogicGame;

namespace Q7B3;

public enum Shot { Clear, Drop, Smash, Jump }

/// <summary>The match's scripts: what they are told and what they say. matchlogic/main.py has the other end.</summary>
public static class Rally
{
    enum Command { Time = 1, Move, Strike, Flight }
    enum Answer { Moved = 1, Score }

    /// <summary>Where everything is.</summary>
    public static Playback Court { get; private set; } = new();

    public static int OwnPoints { get; private set; }
    public static int GuestPoints { get; private set; }

    /// <summary>So has won the last point, or the match.</summary>
    public static bool OwnServes { get; private set; }
    public static bool WasNetted { get; private set; }
    public static bool IsOver { get; private set; }

    public const float StepSeconds = 0.02f;

    /// <summary>By shot.</summary>
    public static Flight[] Flights { get; private set; } = [];

    /// <summary>The first match puts the scripts on the disk, which may have no room for them.</summary>
    public static bool HasScripts()
    {
        try
        {
            LogicGameMgr.GetEnvPath();
            return true;
        }
        catch (IOException error)
        {
            EngineLog.LogWarning(error.Message);
            return false;
        }
    }

    public static void Begin()
    {
        Court = new();
        OwnPoints = 0;
        GuestPoints = 0;
        OwnServes = true;
        IsOver = false;
        Flights = Flight.Load();
        LogicGameMgr.CreateGame(1, 0, BitConverter.GetBytes(App.Random.Next()), null);
        for (int shot = 0; shot < Flights.Length; shot++)
        {
            Flight flight = Flights[shot];
            Send(Command.Flight, shot, [.. BitConverter.GetBytes(flight.Seconds), .. BitConverter.GetBytes(flight.Rise), .. BitConverter.GetBytes(flight.Shape.dropId)]);
        }
    }

    public static void End() => LogicGameMgr.ExitGame();

    /// <summary>The match goes on by this time, with the next frame.</summary>
    public static void GoOn(float seconds) => Send(Command.Time, (int)MathF.Round(seconds * 1000), []);

    /// <summary>Zero: the player runs where it has to.</summary>
    public static void Run(Vector2 way) => Send(Command.Move, 0, [.. BitConverter.GetBytes(way.x), .. BitConverter.GetBytes(way.y)]);

    public static void Strike(Shot shot) => Send(Command.Strike, (int)shot, []);

    static void Send(Command command, int number, byte[] data) => LogicGameMgr.AddC2LFrameCmd((int)command, number, data, data.Length);

    // Each answer comes in another stream, and a reader can't change its own
    static readonly MemoryStream _answer = new();
    static readonly BinaryReader _reader = new(_answer);

    public static void Receive(MemoryStream response)
    {
        _answer.SetLength(0);
        response.WriteTo(_answer);
        _answer.Position = 0;
        if ((Answer)_reader.ReadByte() == Answer.Score) ReadScore(_reader);
        else Court.Add(_reader);
    }

    static void ReadScore(BinaryReader reader)
    {
        (OwnPoints, GuestPoints) = (reader.ReadByte(), reader.ReadByte());
        (OwnServes, WasNetted, IsOver) = (reader.ReadBoolean(), reader.ReadBoolean(), reader.ReadBoolean());
    }

    /// <summary>The game server keeps no scores yet.</summary>
    public static void TellServer(MemoryStream score) => EngineLog.Log($"The match stands {score.GetBuffer()[0]} : {score.GetBuffer()[1]}");
}
