/*
 * Hands a script to the logic; CreateGame queues it ahead of PyGameInitJob, so it runs first.
 */
using Q7B3;

namespace LogicGame;

public class PyHotFixJob : VThreadJobBase<PyHotFixJob>
{
    byte[] m_hotFixBuffer = [];

    public PyHotFixJob Init(byte[] hotFixBuffer)
    {
        m_hotFixBuffer = hotFixBuffer;
        return this;
    }

    public override void Exec() => PyEnv.HotFix(m_hotFixBuffer, m_hotFixBuffer.Length);
}
