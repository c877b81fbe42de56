using Engine;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script classes extend the certificate check of web requests. They can't accept one: all are refused.</summary>
public class CertificateHandlerAdaptor : HostAdaptor
{
    public override Type HostType => typeof(CertificateCheck);
    public override Type InstanceType => typeof(ILComparerFileInfoAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILComparerFileInfoAdaptor(instance);

    public class ILComparerFileInfoAdaptor(IScriptObject instance) : CertificateCheck, IScriptBacked
    {
        public IScriptObject ILInstance => instance;

        public override bool Accept(byte[] certificate, bool trusted) => false;
    }
}
