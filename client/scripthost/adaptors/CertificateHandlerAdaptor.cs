using Engine;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script classes extend the certificate check of web requests. They can't accept one: all are refused.</summary>
public class CertificateHandlerAdaptor : HostAdaptor
{
    public override Type HostType => typeof(CertificateCheck);
    public override Type InstanceType => typeof(ILComparerFileInfoAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILComparerFileInfoAdaptor(domain, instance);

    public class ILComparerFileInfoAdaptor(ScriptDomain appdomain, IScriptObject instance) : CertificateCheck, IScriptBacked
    {
        ILAdaptorMethod _validate = new(nameof(ValidateCertificate), 1);

        public IScriptObject ILInstance => instance;

        public override bool Equals(object? other) => ILAdaptorHelper.AreEqual(instance, other);
        public override int GetHashCode() => instance.GetHashCode();

        /// <summary>What the script thinks of it. Requests don't ask this.</summary>
        public bool ValidateCertificate(byte[] certificateData) => (bool)ILAdaptorHelper.Invoke(appdomain, instance, ref _validate, [certificateData])!;

        public override bool Accept(byte[] certificate, bool trusted) => false;
    }
}
