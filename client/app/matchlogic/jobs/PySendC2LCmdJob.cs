/*
 * Carries one client command to PyEnv.SendC2LCmd: Init copies the bytes into a stream or takes one
 * over, Exec hands its buffer on, and Reset gives the stream back to B3NetUtil.
 */
using Q7B3;

namespace LogicGame;

/// <summary>A command of the client for the match logic.</summary>
public class PySendC2LCmdJob : VThreadJobBase<PySendC2LCmdJob>
{
    int m_CmdId, m_MsgId;
    MemoryStream? m_Stream;

    public PySendC2LCmdJob Init(int cmdId, int msgId, byte[] cmd, int length)
    {
        MemoryStream stream = B3NetUtil.GetMemoryStream();
        stream.Write(cmd, 0, length);
        return Init(cmdId, msgId, stream);
    }

    /// <summary>Takes the stream over.</summary>
    public PySendC2LCmdJob Init(int cmdId, int msgId, MemoryStream stream)
    {
        (m_CmdId, m_MsgId, m_Stream) = (cmdId, msgId, B3NetUtil.TakeOver(stream));
        return this;
    }

    /// <summary>
    /// GetBuffer returns the whole backing array, which may be longer than the command, so the
    /// length goes along.
    /// </summary>
    public override void Exec() => PyEnv.SendC2LCmd(m_CmdId, m_MsgId, m_Stream!.GetBuffer(), (int)m_Stream.Length);

    public override void Reset()
    {
        B3NetUtil.RecycleMemoryStream(m_Stream);
        m_Stream = null;
    }
}
