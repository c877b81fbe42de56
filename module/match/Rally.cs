using Engine;
using LogicGame;

namespace Q7B3;

public enum Shot { Clear, Drop, Smash, Jump }

/// <summary>The match's scripts: what they are told and what they say. matchlogic/main.py has the other end.</summary>
public static class Rally
{
    enum Command { Time = 1, Move, Strike }
    enum Answer { Moved = 1, Score }

    /// <summary>Where everything is.</summary>
    public static Playback Court { get; private set; } = new();

    public static int OwnPoints { get; private set; }
    public static int GuestPoints { get; private set; }

    public static void Begin()
    {
        (Court, OwnPoints, GuestPoints) = (new(), 0, 0);
        LogicGameMgr.CreateGame(1, 0, BitConverter.GetBytes((int)(Clock.RealTime * 1000)), null);
    }

    public static void End() => LogicGameMgr.ExitGame();

    /// <summary>The match goes on by this time, with the next frame.</summary>
    public static void GoOn(float seconds) => Send(Command.Time, (int)MathF.Round(seconds * 1000), []);

    /// <summary>Zero: the player runs where it has to.</summary>
    public static void Run(Vector2 way) => Send(Command.Move, 0, [.. BitConverter.GetBytes(way.x), .. BitConverter.GetBytes(way.y)]);

    public static void Strike(Shot shot) => Send(Command.Strike, (int)shot, []);

    static void Send(Command command, int number, byte[] data) => LogicGameMgr.AddC2LFrameCmd((int)command, number, data, data.Length);

    public static void Receive(MemoryStream response)
    {
        response.Position = 0;
        var reader = new BinaryReader(response);    // closed, it would take the stream along
        if ((Answer)reader.ReadByte() == Answer.Score) (OwnPoints, GuestPoints) = (reader.ReadByte(), reader.ReadByte());
        else Court.Add(reader);
    }

    /// <summary>The game server keeps no scores yet.</summary>
    public static void TellServer(MemoryStream score) => EngineLog.Log($"The match stands {score.GetBuffer()[0]} : {score.GetBuffer()[1]}");
}
