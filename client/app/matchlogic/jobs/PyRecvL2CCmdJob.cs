using Q7B3;

namespace LogicGame;

/// <summary>What the match logic says to the client. Runs on the main thread.</summary>
public class PyRecvL2CCmdJob : VThreadJobBase<PyRecvL2CCmdJob>
{
    static Action<MemoryStream>? m_L2CCmdFunc;

    MemoryStream? m_Cmd;

    /// <param name="receiver">Gets a stream at its end, which is used again as soon as it returns.</param>
    public static void SetL2CCmdFunc(Action<MemoryStream> receiver) => m_L2CCmdFunc = receiver;

    public PyRecvL2CCmdJob Init(MemoryStream cmd)
    {
        m_Cmd = cmd;
        return this;
    }

    public override void Exec() => m_L2CCmdFunc!(m_Cmd!);

    public override void Reset()
    {
        B3NetUtil.RecycleMemoryStream(m_Cmd);
        m_Cmd = null;
    }
}
