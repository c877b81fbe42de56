using Google.Protobuf;
using Google.Protobuf.Reflection;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script classes be protocol-buffer messages.</summary>
public class IMessageAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IMessage);
    public override Type InstanceType => typeof(ILIMessageAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIMessageAdaptor(domain, instance);

    public class ILIMessageAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IMessage
    {
        ILAdaptorMethod _mergeFrom = new(nameof(MergeFrom), 1);
        ILAdaptorMethod _writeTo = new(nameof(WriteTo), 1);
        ILAdaptorMethod _calculateSize = new(nameof(CalculateSize), 0);
        ILAdaptorMethod _descriptor = new("get_Descriptor", 0, "Google.Protobuf.IMessage.get_Descriptor");

        public void MergeFrom(CodedInputStream input) => CallWith(ref _mergeFrom, input);
        public void WriteTo(CodedOutputStream output) => CallWith(ref _writeTo, output);
        public int CalculateSize() => (int)Call(ref _calculateSize)!;
        public MessageDescriptor Descriptor => (MessageDescriptor)Call(ref _descriptor)!;
    }
}
