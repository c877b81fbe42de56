using Google.Protobuf;
using Google.Protobuf.Reflection;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script classes be protocol-buffer messages.</summary>
public class IMessageAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IMessage);
    public override Type InstanceType => typeof(ILIMessageAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) =>
        instance is IBufferMessage ? new GeneratedMessage(domain, instance) : new ILIMessageAdaptor(domain, instance);

    public class ILIMessageAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IMessage
    {
        ILAdaptorMethod _writeTo = new(nameof(WriteTo), 1);
        ILAdaptorMethod _calculateSize = new(nameof(CalculateSize), 0);
        ILAdaptorMethod _descriptor = new("get_Descriptor", 0, "Google.Protobuf.IMessage.get_Descriptor");

        // Not by name: a message also has a MergeFrom that takes another message.
        public void MergeFrom(CodedInputStream input) => ((IMessage)ILInstance).MergeFrom(input);
        public void WriteTo(CodedOutputStream output) => CallWith(ref _writeTo, output);
        public int CalculateSize() => (int)Call(ref _calculateSize)!;
        public MessageDescriptor Descriptor => (MessageDescriptor)Call(ref _descriptor)!;
    }

    /// <summary>Generated code hands itself back to the library, which then asks for these two.</summary>
    sealed class GeneratedMessage(ScriptDomain appdomain, IScriptObject instance) : ILIMessageAdaptor(appdomain, instance), IBufferMessage
    {
        public void InternalMergeFrom(ref ParseContext ctx) => ((IBufferMessage)ILInstance).InternalMergeFrom(ref ctx);
        public void InternalWriteTo(ref WriteContext ctx) => ((IBufferMessage)ILInstance).InternalWriteTo(ref ctx);
    }
}
