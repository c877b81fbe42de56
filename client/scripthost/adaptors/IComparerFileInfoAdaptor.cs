using Interpreter;

namespace ScriptHost;

/// <summary>Lets the host sort files with a script class, in a domain that registers it.</summary>
public class IComparerFileInfoAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IComparer<FileInfo>);
    public override Type InstanceType => typeof(ILIComparerFileInfoAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIComparerFileInfoAdaptor(domain, instance);

    public class ILIComparerFileInfoAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IComparer<FileInfo>
    {
        ILAdaptorMethod _compare = new(nameof(Compare), 2);

        public int Compare(FileInfo? x, FileInfo? y) => (int)CallWith(ref _compare, x, y)!;
    }
}
