using Q7B3;

namespace LogicGame;

/// <summary>Something that the match logic says. Runs on the main thread; the receiver gets a stream at its end, which is used again as soon as he returns.</summary>
public abstract class PyRecvCmdJob<T> : VThreadJobBase<T> where T : PyRecvCmdJob<T>, new()
{
    private protected MemoryStream? m_Cmd;

    public T Init(MemoryStream cmd)
    {
        m_Cmd = cmd;
        return (T)this;
    }

    public override void Reset()
    {
        B3NetUtil.RecycleMemoryStream(m_Cmd);
        m_Cmd = null;
    }
}

/// <summary>To the client.</summary>
public class PyRecvL2CCmdJob : PyRecvCmdJob<PyRecvL2CCmdJob>
{
    static Action<MemoryStream>? m_L2CCmdFunc;

    public static void SetL2CCmdFunc(Action<MemoryStream> receiver) => m_L2CCmdFunc = receiver;

    public override void Exec() => m_L2CCmdFunc!(m_Cmd!);
}

/// <summary>To the game server.</summary>
public class PyRecvL2SCmdJob : PyRecvCmdJob<PyRecvL2SCmdJob>
{
    static Action<MemoryStream>? m_L2SCmdFunc;

    public static void SetL2SCmdFunc(Action<MemoryStream> receiver) => m_L2SCmdFunc = receiver;

    public override void Exec() => m_L2SCmdFunc!(m_Cmd!);
}
