using Google.Protobuf;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script classes be protocol-buffer messages. The library casts a message to its own class, so it gets the script object itself.</summary>
public class IMessageAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IMessage);
    public override Type InstanceType => typeof(IMessage);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => instance;
}
