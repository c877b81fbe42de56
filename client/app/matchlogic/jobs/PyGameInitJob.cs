/*
 * Begins the match on the worker. The buffer is held by reference, not copied, so it must stay
 * unchanged until Exec has run.
 */
using Q7B3;

namespace LogicGame;

public class PyGameInitJob : VThreadJobBase<PyGameInitJob>
{
    int m_HeroID, m_ClientLogicMode;
    byte[] m_InitBuffer = [];

    public PyGameInitJob Init(int heroID, byte[] initBuffer, int clientLogicMode)
    {
        (m_HeroID, m_InitBuffer, m_ClientLogicMode) = (heroID, initBuffer, clientLogicMode);
        return this;
    }

    public override void Exec() => PyEnv.DoGameInit(m_HeroID, m_InitBuffer, m_InitBuffer.Length, m_ClientLogicMode);
}
