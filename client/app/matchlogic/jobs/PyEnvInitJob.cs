/*
 * Starts the logic's runtime on the worker; CreateThread queues it before the worker's other jobs,
 * which need that runtime.
 */
using Q7B3;

namespace LogicGame;

public class PyEnvInitJob : VThreadJobBase<PyEnvInitJob>
{
    string m_EnvPath = "", m_InitScript = "";

    public PyEnvInitJob Init(string envPath, string initScript)
    {
        (m_EnvPath, m_InitScript) = (envPath, initScript);
        return this;
    }

    public override void Exec() => PyEnv.Init(m_EnvPath, m_InitScript);
}
