/*
 * Passes replay frame data to PyEnv.SetFrameDatas; the array is held by reference and must stay
 * unchanged until Exec.
 */
using Q7B3;

namespace LogicGame;

public class PySetGameAIReplayFrameDatasJob : VThreadJobBase<PySetGameAIReplayFrameDatasJob>
{
    byte[] m_frameDatas = [];

    public PySetGameAIReplayFrameDatasJob Init(byte[] frameDatas)
    {
        m_frameDatas = frameDatas;
        return this;
    }

    public override void Exec() => PyEnv.SetFrameDatas(m_frameDatas, m_frameDatas.Length);
}
