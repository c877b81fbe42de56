namespace StandIns;

enum LineState { Pending, Open, Failed = -1, Ended = -2 }

/// <summary>Carries bytes to a server and back, in order. It is asked each frame and never waits.</summary>
abstract class Line
{
    /// <summary>Why it failed or ended; empty if the other side just closed it.</summary>
    public string Fault { get; protected set; } = "";

    public abstract LineState State { get; }

    /// <summary>Comes before all else in each frame.</summary>
    public virtual void Step() { }

    /// <returns>How many bytes came; 0 if there are none now.</returns>
    public abstract int Receive(Span<byte> room);

    /// <returns>How many bytes were taken.</returns>
    public abstract int Send(ReadOnlySpan<byte> bytes);

    /// <summary>Brings the last bytes to the other side and ends the line. Returns at once.</summary>
    public abstract void Close(ReadOnlySpan<byte> last);

    public virtual void SetNoDelay(bool noDelay) { }
}
