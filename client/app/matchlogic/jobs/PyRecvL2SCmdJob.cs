using Q7B3;

namespace LogicGame;

/// <summary>What the match logic says to the game server. Runs on the main thread.</summary>
public class PyRecvL2SCmdJob : VThreadJobBase<PyRecvL2SCmdJob>
{
    static Action<MemoryStream>? m_L2SCmdFunc;

    MemoryStream? m_Cmd;

    /// <param name="receiver">Gets a stream at its end, which is used again as soon as it returns.</param>
    public static void SetL2SCmdFunc(Action<MemoryStream> receiver) => m_L2SCmdFunc = receiver;

    public PyRecvL2SCmdJob Init(MemoryStream cmd)
    {
        m_Cmd = cmd;
        return this;
    }

    public override void Exec() => m_L2SCmdFunc!(m_Cmd!);

    public override void Reset()
    {
        B3NetUtil.RecycleMemoryStream(m_Cmd);
        m_Cmd = null;
    }
}
