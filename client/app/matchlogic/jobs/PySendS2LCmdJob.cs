/*
 * Carries one game server command to PyEnv.SendS2LCmd, in a stream that the job holds from Init
 * until Reset recycles it.
 */
using Q7B3;

namespace LogicGame;

/// <summary>A command of the game server for the match logic.</summary>
public class PySendS2LCmdJob : VThreadJobBase<PySendS2LCmdJob>
{
    MemoryStream? m_Stream;

    public PySendS2LCmdJob Init(byte[] cmd)
    {
        MemoryStream stream = B3NetUtil.GetMemoryStream();
        // Copies the bytes, so the caller may change its array once Init has returned.
        stream.Write(cmd);
        return Init(stream);
    }

    /// <summary>Takes the stream over.</summary>
    public PySendS2LCmdJob Init(MemoryStream stream)
    {
        m_Stream = B3NetUtil.TakeOver(stream);
        return this;
    }

    public override void Exec() => PyEnv.SendS2LCmd(m_Stream!.GetBuffer(), (int)m_Stream.Length);

    public override void Reset()
    {
        B3NetUtil.RecycleMemoryStream(m_Stream);
        m_Stream = null;
    }
}
