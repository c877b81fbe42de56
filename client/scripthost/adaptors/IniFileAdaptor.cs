using Interpreter;
using VTPublic;

namespace ScriptHost;

/// <summary>Lets script classes extend the ini document.</summary>
public class IniFileAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IniFile);
    public override Type InstanceType => typeof(ILIniFileAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIniFileAdaptor(instance);

    public class ILIniFileAdaptor(IScriptObject instance) : IniFile, IScriptBacked
    {
        public IScriptObject ILInstance => instance;
    }
}
